/*
 * Turns reward texts into item kinds, settles rewards that still hold a random choice, and draws
 * indexes by weight. ReplaceItemType tries an exact kind name first and falls back on words inside
 * the text. RandomRewardDataConvert sends a record's text and count through ReplaceRewardData,
 * then swaps a placeholder material kind for a concrete one. The grade lookups rest on
 * GetGradeToIdx, and the remaining helpers map a kind or a pet id to an index or a text.
 */
#include "core/rewards/Rewards.h"

#include <numeric>

#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

namespace game::Utils {

using namespace engine;
using enum eItemType;

namespace {

// The kind that a text stands for when it holds a word.
struct KindWord {
    std::string_view Word;
    eItemType Kind;
};

// In each list the first that fits counts.
constexpr KindWord ItemWords[] = {{"card", card},
                                  {"skill", skill},
                                  {"equip", equipment},
                                  {"light_essence", light_essence},
                                  {"colorful_essence", colorful_essence},
                                  {"essence", essence},
                                  {"pet_char", pet_char}};
// "_special_exchange" also contains "_exchange", so the longer word has to come first, just as
// "light_essence" stands before "essence" above.
constexpr KindWord EventWords[] = {{"_draw", event_draw},
                                   {"_special_exchange", event_special_exchange},
                                   {"_exchange", event_exchange}};
constexpr KindWord SpecialWords[] = {
    {"_draw", special_draw}, {"_ticket", special_ticket}, {"_exchange", special_exchange}};

eItemType KindByWord(std::string_view text, std::span<const KindWord> words) {
    for (const auto& [word, kind] : words) {
        if (Contains(text, word)) return kind;
    }
    return none;
}

// These keep their numbers for old saves, but no text gives them any more.
bool IsRetired(eItemType kind) {
    // The range test needs the kinds from eqOverD to eqOverSSS to stay next to each other in
    // eItemType, with no live kind between them.
    return (kind >= eqOverD && kind <= eqOverSSS) || kind == event_100_draw ||
           kind == event_100_exchange;
}

// GetSSSIdx returns a kind's position in this list, so another order would point at other
// counters.
constexpr eItemType SSSMaterials[] = {eqMatSSS_1, eqMatSSS_2, eqMatSSS_3, eqMatSSS_4};
constexpr eItemType AltarMaterials[] = {altar_eqMat_dagger, altar_eqMat_bow, altar_eqMat_armor,
                                        altar_eqMat_boots};

// Sets kind and text together, so that a record never names the placeholder in one field and the
// drawn material in the other.
void DrawKind(RewardData& reward, std::span<const eItemType> kinds) {
    reward._eItemType = Random::Pick(kinds);
    reward._itemType = ToName(reward._eItemType);
}

}  // namespace

// The item words are tried before the "event_" and "special_" prefixes, so a text such as
// "event_card_draw" gives card unless it is itself the name of a kind.
eItemType ReplaceItemType(std::string_view itemType) {
    if (itemType == "vip") return vipPoint;
    const bool ignoresCase = Contains(itemType, "altar");
    if (const auto named = NamesOf<eItemType>().Find(itemType, ignoresCase)) {
        // A retired name does not end the search: "event_100_draw" goes on to the event words and
        // comes out as event_draw.
        if (const eItemType kind{*named}; !IsRetired(kind)) return kind;
    }
    if (const eItemType kind = KindByWord(itemType, ItemWords); kind != none) return kind;
    if (Contains(itemType, "event_")) return KindByWord(itemType, EventWords);
    if (Contains(itemType, "special_")) return KindByWord(itemType, SpecialWords);
    return none;
}

RewardData RandomRewardDataConvert(const RewardData& reward) {
    if (reward._isRandom != 1) return reward;
    // Only the text and the count go in, so a random text is drawn again here. A text that yields
    // nothing leaves the record's own values in place.
    RewardData drawn = ReplaceRewardData(reward._itemType, reward._cnt).value_or(reward);
    if (drawn._eItemType == eqMatSSS_random) DrawKind(drawn, SSSMaterials);
    if (drawn._eItemType == altar_eqMat_random) DrawKind(drawn, AltarMaterials);
    // Marks the choice as made; passing the result in again returns it unchanged.
    drawn._isRandom = 0;
    // The chance is no part of the text or the count, so it has to be carried over by hand.
    drawn._dungeonRewardRandPer = reward._dungeonRewardRandPer;
    return drawn;
}

int GetRandomIdx(std::span<const int> weights) {
    // Starting at 1 puts the end one past the sum, because the draw leaves out its upper end; the
    // start's type keeps the sum in 64 bits. Weights 1 and 3 give an end of 5 and a draw from 1 to
    // 4: 1 picks index 0, and 2 to 4 pick index 1.
    const std::int64_t end = std::accumulate(weights.begin(), weights.end(), std::int64_t{1});
    std::int64_t left = Random::Range(1, Saturate<int>(end));
    for (int index = 0; index < std::ssize(weights); ++index) {
        left -= weights[index];
        // The draw is at least 1, so a weight of 0 cannot bring it down to 0 and is passed over.
        if (left <= 0) return index;
    }
    return 0;
}

int GetGradeToInt(std::string_view grade) {
    // Grades ranked after sss also become 0 here, while GetGradeToIdx gives them their own number.
    return GetStringToGrade(grade) <= eGrade::sss ? GetGradeToIdx(grade) : 0;
}

eGrade GetStringToGrade(std::string_view grade) { return eGrade{GetGradeToIdx(grade)}; }

int GetGradeToIdx(std::string_view grade) { return NamesOf<eGrade>().Find(grade).value_or(0); }

// A kind outside the list gives 0, the same answer as eqMatSSS_1, so the caller must already know
// that it holds an SSS material.
int GetSSSIdx(eItemType type) {
    for (int index = 0; index < std::ssize(SSSMaterials); ++index) {
        if (SSSMaterials[index] == type) return index;
    }
    return 0;
}

std::string GetRewardUpperText(eItemType type) {
    switch (type) {
        case ticket_gold:
            return ToLocalizedString("dungeon_title_1");
        case ticket_crystal:
            return ToLocalizedString("dungeon_title_2");
        case ticket_eq:
            return ToLocalizedString("dungeon_title_3");
        case ticket_card:
            return ToLocalizedString("dungeon_title_4");
        case ticket_skill:
            return ToLocalizedString("skill_dungeon_title");
        case ticketSpin:
            return ToLocalizedString("spin_1");
        case boost_ticket_1:
        case boost_ticket_2:
        case boost_ticket_3:
        case pvp_pet_exchange:
        case ticket_pvp_pet:
        case card_upgrade_mat:
        case trans_exchange:
        case trans_upgrade_mat:
        case ticket_trans:
        case pack_transcend_dungeon:
        case costume_transcend_mat:
            // The key comes from the kind's name, so a kind added to this group needs a localized
            // text under that name plus "_upper".
            return ToLocalizedString(Format("{0}_upper", ToName(type)));
        default:
            return "";
    }
}

// Id 7 gives "pet_char_7", which the item words above read back as pet_char.
std::string GetPetCharItemTypeToString(int petId) { return Format("pet_char_{0}", petId); }

}  // namespace game::Utils
