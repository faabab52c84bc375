/*
 * Turns a reward into what a cell shows of it: picture, small label, caption and count.
 * RewardLook::Of tries a pet first, then the things that have a row or picture of their own, and
 * last a general icon for the kind. CountOf is called apart from it and words the amount, or
 * leaves it blank where a number would say nothing. Suspense::Of sets the wait, sound and light
 * for a graded find.
 */
#include "shell/cells/RewardLook.h"

#include "core/enums/Grade.h"
#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "shell/cells/CellCard.h"
#include "shell/cells/CellEquipment.h"
#include "shell/cells/CellPet.h"
#include "shell/cells/CellSSSItem.h"
#include "shell/cells/CellSkill.h"
#include "shell/cells/CellWingEssence.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/PetTables.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

using Kind = eItemType;

// These show every digit, such as "x1,200"; kinds not listed here are shortened with a unit.
constexpr Kind CountedExactly[] = {Kind::gem,
                                   Kind::vipPoint,
                                   Kind::pvp_exchange,
                                   Kind::guild_dungeon_exchange,
                                   Kind::guild_buff_core_rune_piece,
                                   Kind::guild_exp,
                                   Kind::event_draw,
                                   Kind::event_exchange,
                                   Kind::event_special_exchange,
                                   Kind::pet_summon_ticket};
constexpr Kind Uncounted[] = {Kind::ads_remove, Kind::infinity_pvp_item,
                              Kind::infinity_pvp_pet_item, Kind::pack_transcend_dungeon,
                              Kind::pack_guild_dungeon_reward_add_per};
constexpr Kind PercentPacks[] = {Kind::pack_training_discount_per,
                                 Kind::pack_crystal_dungeon_add_per,
                                 Kind::pack_offline_reward_add_per};
constexpr Kind AltarMaterials[] = {Kind::altar_eqMat_dagger, Kind::altar_eqMat_bow,
                                   Kind::altar_eqMat_armor, Kind::altar_eqMat_boots};
constexpr std::pair<Kind, std::string_view> BuffTexts[] = {
    {Kind::add_exp_buff, "cell_reward_add_exp_desc"},
    {Kind::add_gold_buff, "cell_reward_add_gold_desc"},
    {Kind::add_essence_drop_buff, "cell_reward_add_essence_desc"},
    {Kind::pack_eqMatSSS_drop_buff, "cell_reward_add_eq_mat_sss_desc"}};

constexpr Color PlainLight{0.62F, 0.6F, 0.9F, 0.7F};

bool IsAmong(Kind kind, std::span<const Kind> kinds) { return std::ranges::count(kinds, kind) > 0; }

// What a lasting bonus does; "" for all other kinds.
std::string BonusTextOf(Kind kind) {
    // Buffs have a fixed text each. Percent packs put the number from their shop row into the
    // text, or 0 when there is no such row. CountOf also uses the result, and shows no count
    // wherever this text is not empty.
    for (const auto& [buff, key] : BuffTexts) {
        if (buff == kind) return ToLocalizedString(key);
    }
    if (!IsAmong(kind, PercentPacks)) return "";
    const ShopSpecData* pack = KxSpecData::GetShop(ToName(kind));
    return ToLocalizedStringFormat(std::string(ToName(kind)) + "_desc",
                                   pack ? pack->reward_count_01 : 0);
}

std::string ProductName(const std::string& key) {
    const std::vector<std::string_view> parts = Split(key, '_');
    // A key such as "pass_x_3" becomes the title under "pass_title_x" followed by "3". Keys with
    // fewer than three parts are looked up whole.
    if (!Contains(key, "pass") || parts.size() < 3) return ToLocalizedString(key);
    return Format("{0} {1}", ToLocalizedString(Format("pass_title_{0}", parts[1])), parts[2]);
}

// A random pet names its grade where others have a caption.
std::optional<RewardLook> LookOfPet(const RewardData& reward) {
    if (reward._isRandom == 1) {
        // The sub text must name a grade here; if it does not, the caller goes on to the other
        // looks instead of drawing a pet of an unknown grade.
        if (!NamesOf<eGrade>().Find(reward._subText)) return std::nullopt;
        return RewardLook{CellPet::LookOfRandom(reward._subText)};
    }
    const PetSpecData* pet = KxSpecData::GetPet(reward._id);
    if (!pet) return std::nullopt;
    return RewardLook{CellPet::LookOf(*pet), "", reward._subText};
}

// The order matters: a row attached to the reward wins over its kind, and the first one set
// decides. No result sends the caller on to the general icon.
std::optional<ItemLook> LookOfItem(const RewardData& reward) {
    const bool isRandom = reward._isRandom == 1;
    const Kind kind = reward._eItemType;
    if (reward._eqSpecData) return CellEquipment::LookOf(*reward._eqSpecData, isRandom);
    if (reward._skillSpecData) return CellSkill::LookOf(*reward._skillSpecData, isRandom);
    if (reward._cardUserData) return CellCard::LookOf(*reward._cardUserData, isRandom);
    if (const WingEssenceSpecData* essence = reward._wingEssenceSpecData) {
        // Whether an essence is random comes from its own row, not from the reward's flag.
        return CellWingEssence::LookOf(*essence, essence->essence_type == "random");
    }
    if (CellSSSItem::IsMaterial(kind)) return CellSSSItem::LookOf(kind);
    if (IsAmong(kind, AltarMaterials)) {
        return ItemLook{.Icon = KxRes::GetAltarEssenceIconSprite(kind),
                        .Light = Utils::GetItemBGColor(kind)};
    }
    if (kind == Kind::costume)
        return ItemLook{.Icon = KxRes::GetCostumeIcon(reward._id), .Light = PlainLight};
    if (kind == Kind::wing)
        return ItemLook{.Icon = KxRes::GetWingIconSprite(reward._id), .Light = PlainLight};
    return std::nullopt;
}

}  // namespace

Suspense Suspense::Of(std::string_view grade) {
    static constexpr std::pair<const char*, float> Steps[] = {
        {"summon3", 0.6F}, {"summon2", 0.75F}, {"summon1", 1}};
    constexpr int GradeA = static_cast<int>(eGrade::a);
    // Grades below A are raised to 0, so that they get the mildest step. Two grades above A give
    // 1.7 seconds, "summon1" and a light of full size. Higher ones still add 0.35 seconds each,
    // but sound and size stay at the last step.
    const int aboveA = std::max(Utils::GetGradeToInt(grade) - GradeA, 0);
    const auto [sound, size] = Steps[std::min(aboveA, 2)];
    return {1 + 0.35 * aboveA, sound, Format("SummonFlash_{0}", ToName(eGrade{GradeA + aboveA})),
            size};
}

RewardLook RewardLook::Of(const RewardData& reward) {
    const Kind kind = reward._eItemType;
    if (const auto pet = kind == Kind::pet_char ? LookOfPet(reward) : std::nullopt) return *pet;
    // With a count, the sub text becomes the small label above; with a count of 0 it moves to the
    // caption.
    if (const auto item = LookOfItem(reward)) {
        // Without a count, such as a skill that has risen, the words stand in its place.
        return reward._cnt == 0 ? RewardLook{*item, "", reward._subText}
                                : RewardLook{*item, reward._subText};
    }
    // The kind's sprite stands in where no newer icon exists. A sub text of the reward takes
    // precedence over the standard bonus text.
    const std::string& icon = Utils::GetNewRewardIcon(kind);
    return {{.Icon = icon.empty() ? KxRes::GetEtcSprite(kind) : icon, .Light = PlainLight},
            Utils::GetRewardUpperText(kind),
            reward._subText.empty() ? BonusTextOf(kind) : reward._subText};
}

// "463.15BX" would not fit, nor would "62.06CA" into a narrow cell.
static std::string WithoutLongFraction(std::string number, bool isNarrow) {
    const std::size_t longest = isNarrow ? 6 : 7;
    const std::size_t point = number.find('.');
    if (number.size() <= longest || point == std::string::npos) return number;
    // Cuts from the point up to the unit: "463.15BX" becomes "463BX". "62.06CA" has 7 characters,
    // so it stays whole in a wide cell and becomes "62CA" in a narrow one. Without a unit
    // everything after the point goes.
    const std::size_t unit = number.find_first_not_of("0123456789", point + 1);
    return number.erase(point, unit - point);
}

std::string RewardLook::CountOf(const RewardData& reward, bool isNarrow) {
    const Kind kind = reward._eItemType;
    if (kind == Kind::shop) return ProductName(reward._productKey);
    if (IsAmong(kind, Uncounted) || !BonusTextOf(kind).empty()) return "";
    // Bonuses leave fractions of gold and experience, which are paid but not worth reading.
    const double exact = std::abs(reward._cnt);
    // 12.7 reads as 12, while 0.5 is kept, since rounding it down would show 0.
    const double count = exact < 1 ? exact : std::floor(exact);
    // The sign was taken off above, so a loss gets its minus back here in place of the "x": -1200
    // gems read "-1,200".
    return (reward._cnt < 0 ? "-" : "x") +
           (IsAmong(kind, CountedExactly)
                ? Utils::GetThousandCommaText(count)
                : WithoutLongFraction(Utils::GetNumberByKMBT(count), isNarrow));
}

}  // namespace game
