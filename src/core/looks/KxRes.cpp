/*
 * Turns ids, item kinds and keys into picture names and colours. The lookups build a name from a
 * folder or prefix and an id, and Find asks the atlas for it, answering with a lasting reference
 * or a shared empty string. Fallbacks therefore test for empty(), and some answers are addressed
 * or stored by reference. Lookups that first need a table row or the running event answer empty
 * when there is none.
 */
#include "core/looks/KxRes.h"

#include <functional>
#include <initializer_list>
#include <set>

#include "core/Constants.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Atlas.h"
#include "tables/collection/CardTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/live/EventData.h"
#include "tables/live/EventTables.h"

namespace game {

using KxRes::PictureName;

// The answer is a reference, so the empty string has to be static and not a temporary.
static PictureName None() {
    static const std::string none;
    return none;
}

// The picture whose name is made of these pieces.
static PictureName Find(std::string_view start, std::string_view middle = {},
                        std::string_view end = {}) {
    // Elements of a std::set stay where they are when it grows, which is what keeps earlier
    // answers valid. Another container must keep that promise too.
    static std::set<std::string, std::less<>> answered;
    // This buffer is overwritten by the next call, so it is never returned itself.
    static std::string name;
    name.assign(start).append(middle).append(end);
    // For a name that is in the set already, insert gives the present element, so repeated lookups
    // answer with the same string.
    return Atlas::FindPicture(name) ? *answered.insert(name).first : None();
}

static PictureName Find(std::string_view start, int number, std::string_view end = {}) {
    return Find(start, ToText(number), end);
}

// Painted pictures come before the plain signs of the same name.
static PictureName FindThing(std::string_view name) {
    // The order is the precedence: "gem" is looked for as "money/gem", then "materials/gem", then
    // "icon/gem".
    for (const std::string_view folder : {"money/", "materials/", "icon/"}) {
        if (PictureName picture = Find(folder, name); !picture.empty()) return picture;
    }
    return None();
}

// Colours

static constexpr Color Rgb(int rgb) {
    // Shifts bind tighter than &, so each channel is one byte: 0x74d67f becomes 116/255, 214/255
    // and 127/255, with full opacity.
    return {(rgb >> 16) / 255.0F, (rgb >> 8 & 255) / 255.0F, (rgb & 255) / 255.0F, 1};
}

Color KxRes::GetGradeColor(int grade) {
    static constexpr Color Colors[] = {Rgb(0xbdb8cc), Rgb(0x74d67f), Rgb(0x5cb0f7), Rgb(0xb983f5),
                                       Rgb(0xffc043), Rgb(0xff6f61), Rgb(0xff7fd0), Rgb(0x8ff3ff)};
    // There are eight colours, so 8 and above take the last one and negative grades the first.
    return Colors[std::clamp<int>(grade, 0, std::size(Colors) - 1)];
}

Color KxRes::GetGradeColor(eGrade grade) { return GetGradeColor(static_cast<int>(grade)); }

Color KxRes::GetGradeColor(std::string_view grade) {
    return GetGradeColor(Utils::GetStringToGrade(grade));
}

Color Utils::GetItemBGColor(eItemType itemType) {
    switch (itemType) {
        case eItemType::altar_eqMat_dagger:
            return {0, 0.26F, 0.65F, 1};
        case eItemType::altar_eqMat_bow:
            return {0.6F, 0, 0.5F, 1};
        case eItemType::altar_eqMat_armor:
            return {0.6F, 0.45F, 0, 1};
        case eItemType::altar_eqMat_boots:
            return {0.67F, 0.3F, 0, 1};
        default:
            return Red;
    }
}

// Items and currencies

namespace {

// Kinds that share the picture of another, known by how their names start and end.
struct SharedPicture {
    std::string_view Start, End, Picture;
};

}  // namespace

// The first match wins. A name ending in "_special_exchange" also ends in "_exchange", so the
// special rows must stay above the plain one. An empty end matches every name.
constexpr SharedPicture SharedPictures[] = {
    {"boost_ticket_", "", "boost_ticket"},
    {"eqOver", "", "eqOverStone"},
    {"equip_", "_remove", "equipment"},
    {"event_", "_draw", "event_draw"},
    {"event_", "_special_exchange", "event_special_exchange"},
    {"event_", "_special_card", "event_special_exchange"},
    {"event_", "_exchange", "event_exchange"},
};

PictureName KxRes::GetEtcSprite(eItemType itemType) {
    const std::string_view name = ToName(itemType);
    for (const auto& [start, end, picture] : SharedPictures) {
        // A kind that matches a row gets the shared picture or none; its own name is not tried
        // afterwards.
        if (name.starts_with(start) && name.ends_with(end)) return FindThing(picture);
    }
    return FindThing(name);
}

// Answers both whether the currency belongs to events and which icon column it uses; null means it
// does not. The comparison is exact.
static std::string_view EventData::*EventCurrency(std::string_view currency) {
    if (currency == "event_draw") return &EventData::DrawIcon;
    if (currency == "event_exchange") return &EventData::ExchangeIcon;
    return currency == "event_special_exchange" ? &EventData::SpecialExchangeIcon : nullptr;
}

PictureName KxRes::GetExchangeIcon(std::string_view currency) {
    if (const auto icon = EventCurrency(currency)) {
        const EventData* event = KxSpecData::GetEventData();
        // The event's column holds the whole picture name, so no folder is put before it.
        return event ? Find(event->*icon) : None();
    }
    const bool isExchanged = currency == "guild_dungeon_exchange" ||
                             currency == "special_exchange" || currency == "special_ticket";
    return isExchanged ? FindThing(currency) : None();
}

PictureName Utils::GetNewRewardIcon(eItemType itemType) {
    const std::string_view name = ToName(itemType);
    // Names that carry more than the plain event currency, such as "event_x_draw", are no exact
    // match and go to GetEtcSprite, which maps them to the shared picture.
    return EventCurrency(name) ? KxRes::GetExchangeIcon(name) : KxRes::GetEtcSprite(itemType);
}

PictureName KxRes::GetAltarEssenceIconSprite(eItemType itemType) {
    // This relies on the order of the enum: the altar materials must stand together, with the
    // dagger first and the boots last.
    const bool isMaterial =
        itemType >= eItemType::altar_eqMat_dagger && itemType <= eItemType::altar_eqMat_boots;
    return isMaterial ? GetEtcSprite(itemType) : None();
}

PictureName KxRes::GetAdsIcon() { return Find("money/ads"); }

// Gear and growth

PictureName KxRes::GetEqSprite(int imgNo) { return Find("equipment/equipment_", imgNo); }

PictureName KxRes::GetUnknownEqSprite() { return Find("equipment/equipment_28"); }

PictureName KxRes::GetSkillSprite(int skillId) { return Find("skills/skill_", skillId); }

PictureName KxRes::GetEnhanceSkillIconSprite(int abilityType) {
    return Find("skills/enhance_", abilityType);
}

PictureName KxRes::GetTrainingIconSprite(int trainingType) {
    // The icon is named after the stat of the training and not its type, so a row has to be read
    // first.
    const TrainingSpecData* training = NthRow(KxSpecData::GetTrainings(trainingType), 1);
    return training ? Find("icon/", training->stat) : None();
}

PictureName KxRes::GetHeroMasteryIconSprite(int masteryId) {
    const MasterySpecData* mastery = KxSpecData::GetMastery(masteryId);
    // Masteries of the same step share one picture.
    return mastery ? Find("icon/mastery_", mastery->step) : None();
}

PictureName KxRes::GetAwakenIconSprite(int crystalId) {
    return Find("materials/awakening_", crystalId);
}

PictureName KxRes::GetStarIcon(bool isTranscend) {
    return Find(isTranscend ? "icon/star_transcend" : "icon/star");
}

PictureName KxRes::GetBuffIcon(eBuffIcon buff) {
    return buff == eBuffIcon::special_buff ? Find("icon/special_event") : None();
}

// Collections

PictureName KxRes::GetCardIconSprite(int cardType) {
    const std::vector<CardSpecData>& cards = KxSpecData::GetCards();
    const auto card = std::ranges::find(cards, cardType, &CardSpecData::card_type);
    return card == cards.end() ? None() : GetPortrait(card->card_title);
}

PictureName KxRes::GetSynergyIconSprite(int synergyType) {
    return Find("icon/synergy_", synergyType);
}

PictureName KxRes::GetWingIconSprite(int wingId) { return Find("wing_", wingId, "/portrait"); }

PictureName KxRes::GetWingEssenceIconSprite(std::string_view essenceType, bool isAppraised) {
    // Only essences named "type_..." have a raw look: "type_2" gives
    // "materials/essence_type_2_raw" before appraisal and "materials/essence_type_2" after it.
    const bool isRaw = !isAppraised && essenceType.starts_with("type_");
    PictureName picture = Find("materials/essence_", essenceType, isRaw ? "_raw" : "");
    return picture.empty() ? Find("materials/essence_type_1_raw") : picture;
}

PictureName KxRes::GetCostumeIcon(int costumeId) {
    return Find("costume_", costumeId, "/portrait");
}

PictureName KxRes::GetCostumeCellBG(int costumeId) {
    // The backdrop is the same for all costumes; the portrait only decides whether there is one.
    return GetCostumeIcon(costumeId).empty() ? None() : Find("backdrops/rays");
}

PictureName KxRes::GetProfileIcon(int costumeId) { return Find("costume_", costumeId, "/profile"); }

std::optional<UICostumeData> KxRes::GetUICostumeData(int costumeId) {
    // The result holds a span over this array, so the array must be static to outlive the call.
    static constexpr std::string_view Clips[] = {"intro",  "run",  "attack",
                                                 "attack", "turn", "Roll"};
    if (GetCostumeIcon(costumeId).empty()) return {};
    return UICostumeData{"costume_" + ToText(costumeId), Clips};
}

// Pets

PictureName KxRes::GetPortrait(std::string_view figure) { return Find(figure, "/portrait"); }

PictureName KxRes::GetElementalSprite(eElemental elemental) {
    return Find("icon/", ToName(elemental));
}

PictureName KxRes::GetElementalBGSprite(eElemental elemental) {
    return Find("backdrops/", ToName(elemental));
}

// Arenas, guilds, dungeons and the shop

constexpr int StepsPerBadge = 5;

PictureName KxRes::GetPVPTierIconSprite(int tier) {
    static constexpr std::string_view Badges[] = {"bronze",   "silver",  "gold",
                                                  "platinum", "diamond", "challenger"};
    const bool isRanked = tier >= 1 && tier <= StepsPerBadge * std::ssize(Badges);
    // Tiers 1 to 5 give index 0, 6 to 10 index 1, and 30 gives (30 - 1) / 5 = 5, the last badge.
    // Tiers outside 1 to 30 take the "none" emblem.
    return Find("emblems/tier_", isRanked ? Badges[(tier - 1) / StepsPerBadge] : "none");
}

// Within a badge the numerals count down from 5 to 1.
PictureName KxRes::GetTierNumIcon(int tier) {
    // Tier 1 has step 0 and shows 5, tier 5 has step 4 and shows 1, and tier 6 starts again at 5.
    const int step = tier < 0 ? 0 : FloorModulo(tier - 1, StepsPerBadge);
    return Find("emblems/numeral_", StepsPerBadge - step);
}

PictureName KxRes::GetPVPSkillIcon(int skillId) { return Find("skills/arena_", skillId); }

PictureName KxRes::GetGuildEmblem(int emblemId) {
    return Find("emblems/emblem_", std::clamp(emblemId, 0, Utils::EMBLEM_MAX_COUNT - 1));
}

PictureName KxRes::GetAugmentationSprite(std::string_view spriteName) {
    return Find("augments/", spriteName);
}

PictureName KxRes::GetAugmentationLevelSprite(int level) { return Find("emblems/numeral_", level); }

std::optional<UICellPackageBGData> KxRes::GetPackageBG(std::string_view key) {
    // A key that names a land takes precedence and always comes with the travel picture.
    if (const std::string& land = Find("lands/", key); !land.empty()) {
        return UICellPackageBGData{land, Find("packs/travel")};
    }
    // All five lookups run before the loop starts, and the first non-empty one in this order wins.
    // Keeping their addresses works because Find answers with lasting strings, even while later
    // lookups add to the set.
    for (const std::string* character :
         {&Find("packs/", key), &Find("draws/", key), &GetPortrait(key), &FindThing(key),
          &Find("props/", key)}) {
        if (!character->empty()) return UICellPackageBGData{Find("posters/wash"), *character};
    }
    return {};
}

}  // namespace game
