/*
 * Turns a reward text and a count into a RewardData, or into nothing when the text leads to no
 * item. ReplaceRewardData settles the kind, the text and the count, then ReadItem hands the reward
 * to the reader for its kind, which splits the text at each "_" and attaches the row or card it
 * finds. The rows and cards are only pointed to, so they must outlive the reward. Random
 * equipment, cards and skills get a drawn row at once, while random essences and pets carry just
 * the grade for a later draw.
 */
#include "core/online/GameLogs.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "playerdata/collection/CardUserData.h"
#include "tables/RandomRow.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/EssenceTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/WingTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

// How a reward text picks its item. Mails and coupons bring such texts from outside, so each reader
// answers whether it has found one.
namespace game::Utils {
namespace {

constexpr int BadRewardTextBug = 60;

// The pieces of a reward text between its "_".
class Parts {
public:
    // The pieces are views into the text, so it must stay alive and unchanged while they are used.
    // ReadItem passes the reward's own _itemType, which the readers therefore leave alone.
    explicit Parts(std::string_view text) : _parts(Split(text, '_')) {}

    std::string_view operator[](std::size_t index) const {  // "" beyond the last
        return index < _parts.size() ? _parts[index] : "";
    }
    // A missing piece or one that is not a number becomes -1, which leaves it to the table lookup
    // to find nothing.
    int Number(std::size_t index) const { return ParseInt((*this)[index]).value_or(-1); }
    std::string_view Last() const { return _parts.back(); }

private:
    std::vector<std::string_view> _parts;
};

// One of the fitting rows by chance, which marks the reward as random; null when none fits.
template <class Row, class Predicate>
const Row* Draw(RewardData& reward, const RowList<Row>& rows, Predicate fits) {
    // Set even when no row fits. That does no harm, as the reader then fails and the reward is
    // dropped.
    reward._isRandom = 1;
    return RandomRow(rows, fits);
}

// "equipment_12_select", "equipment_a_3_all" or "equipment_a_3_bow"
bool ReadEquipment(RewardData& reward, const Parts& parts, std::string_view productKey) {
    if (parts[2] == "select") {
        reward._eqSpecData = KxSpecData::GetEquipment(parts.Number(1));
        // For a chosen equipment the product key carries the number of its enhance skill. An empty
        // or unreadable key gives 0, so the skill is drawn.
        reward._etc = ParseInt(productKey).value_or(0);
    } else if (const auto& rows = KxSpecData::GetEquipments(parts[1], parts.Number(2));
               parts[3] == "all") {
        reward._eqSpecData = Draw(reward, rows, [](const auto&) { return true; });
    } else {
        // `rows` from the condition above is still in scope. "equipment_a_3_bow" takes the first
        // row of type "bow" among those for "a" and 3, and since nothing is drawn, _isRandom stays
        // 0.
        const auto row = std::ranges::find(rows, parts[3], &EquipmentSpecData::equipment_type);
        if (row != rows.end()) reward._eqSpecData = *row;
    }
    if (reward._eqSpecData) reward._id = reward._eqSpecData->rNo;
    return reward._eqSpecData;
}

// "card_random_a_1" or "card_select_12"
bool ReadCard(RewardData& reward, const Parts& parts) {
    // In "card_random_a_1" piece 2 is "a", which picks the list, and piece 3 is the star 1.
    const auto hasStar = [&](const CardSpecData& row) { return row.star == parts.Number(3); };
    const CardSpecData* card = parts[1] == "random"
                                   ? Draw(reward, KxSpecData::GetCards(parts[2]), hasStar)
                                   : KxSpecData::GetCard(parts.Number(2));
    // Points to the player's own card and not to the table row; _id stays 0.
    if (card) reward._cardUserData = &KxUserData::GetCard(card->rNo);
    return card;
}

// "skill_12_select", "skill_a_random" or "skill_a_bow"
bool ReadSkill(RewardData& reward, const Parts& parts) {
    // A weapon type also goes through Draw, so "skill_a_bow" is marked as random too, with the
    // choice narrowed to bows.
    const auto fits = [&](const SkillSpecData& row) {
        return parts[2] == "random" || row.weapon_type == parts[2];
    };
    reward._skillSpecData = parts[2] == "select"
                                ? KxSpecData::GetSkill(parts.Number(1))
                                : Draw(reward, KxSpecData::GetSkills(parts[1]), fits);
    if (reward._skillSpecData) reward._id = reward._skillSpecData->rNo;
    return reward._skillSpecData;
}

// Stands for any essence of a family and grade. Like a row of a table it lasts for ever.
const WingEssenceSpecData& AnyEssence(eItemType family, const std::string& grade) {
    // Rewards keep pointers to these rows. A std::map leaves its entries in place when others are
    // added, so the pointers hold.
    static std::map<std::pair<eItemType, std::string>, WingEssenceSpecData> rows;
    WingEssenceSpecData& row = rows[{family, grade}];
    row.group_item_type = family;
    row.grade = grade;
    row.essence_type = "random";
    return row;
}

// "essence_id_12" or "light_essence_random_a"
bool ReadEssence(RewardData& reward, const Parts& parts) {
    // The family name may itself contain a "_". "essence_id_12" has its key at piece 1, but
    // "light_essence_random_a" splits into four pieces and has it at piece 2.
    const std::size_t at = reward._eItemType == eItemType::essence ? 1 : 2;
    const std::string_view key = parts[at], value = parts[at + 1];
    if (key == "id" && ParseInt(value)) {
        reward._wingEssenceSpecData = KxSpecData::GetEssence(*ParseInt(value));
        return reward._wingEssenceSpecData;
    }
    if (key == "random") {
        if (!NamesOf<eGrade>().Find(value)) return false;
        reward._isRandom = 1;
        // In upper case "a" and "A" share one row.
        reward._wingEssenceSpecData = &AnyEssence(reward._eItemType, ToUpper(value));
    }
    // Any other text passes if a piece follows the key, and no row is attached.
    return !value.empty();
}

// "pet_char_12" or "pet_char_random_a"
bool ReadPet(RewardData& reward, const Parts& parts) {
    if (!Contains(reward._itemType, "pet_char_random")) {
        reward._id = ParseInt(parts.Last()).value_or(0);
        return KxSpecData::GetPet(reward._id);
    }
    reward._isRandom = 1;
    reward._subText = parts.Last();
    const std::optional<int> grade = NamesOf<eGrade>().Find(reward._subText);
    // An empty grade is refused here, so that the later draw has a pet to choose from.
    return grade && !KxSpecData::GetPets(eGrade{*grade}).empty();
}

// The count of a wing or costume is its id.
int TakeIdFromCount(RewardData& reward, double cnt) {
    // A costume with a count of 12 becomes one piece of costume 12. This replaces the count that
    // ReplaceRewardData has set, its sign included.
    reward._cnt = 1;
    return reward._id = Truncate<int>(cnt);
}

bool ReadItem(RewardData& reward, double cnt, std::string_view productKey) {
    // A lambda, so that only the kinds whose text has to be taken apart pay for the split.
    const auto parts = [&] { return Parts(reward._itemType); };
    switch (reward._eItemType) {
        using enum eItemType;
        case equipment:
            return ReadEquipment(reward, parts(), productKey);
        case card:
            return ReadCard(reward, parts());
        case skill:
            return ReadSkill(reward, parts());
        case essence:
        case light_essence:
        case colorful_essence:
            return ReadEssence(reward, parts());
        case pet_char:
            return ReadPet(reward, parts());
        case equip_remove:
            reward._etc = ParseInt(productKey).value_or(0);
            // An empty key is accepted and leaves 0 in _etc, but a key that is not a number fails.
            return productKey.empty() || ParseInt(productKey);
        case shop:
            reward._productKey = productKey;
            return true;
        case wing:
            return KxSpecData::GetWing(TakeIdFromCount(reward, cnt));
        case costume:
            return KxSpecData::GetCostume(TakeIdFromCount(reward, cnt));
        case eqMatSSS_random:
        case altar_eqMat_random:
            reward._isRandom = 1;
            return true;
        default:
            // For the other kinds the type alone says what is given, so there is no row to look
            // up.
            return true;
    }
}

}  // namespace

std::optional<RewardData> ReplaceRewardData(std::string_view itemType, double cnt,
                                            std::string_view productKey) {
    RewardData reward;
    reward._eItemType = ReplaceItemType(itemType);
    // An unknown kind is answered without a log entry; only a known kind whose item cannot be
    // found is logged.
    if (reward._eItemType == eItemType::none) return std::nullopt;
    reward._itemType = itemType;
    // Here the product key serves as a flag: with "minusCnt" a count of 5 becomes -5.
    reward._cnt = productKey == "minusCnt" ? -cnt : cnt;
    if (ReadItem(reward, cnt, productKey)) return reward;
    BugLog(Format("ReplaceRewardData >> no such item: {0}", itemType), BadRewardTextBug);
    return std::nullopt;
}

}  // namespace game::Utils
