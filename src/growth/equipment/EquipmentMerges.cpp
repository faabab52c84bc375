/*
 * Turns spare copies of equipment into better pieces. MergeEquipment trades copies of one row for
 * the row with the next rNo, and MergeAllEquipment runs it over the whole table. MergeSssEquipment
 * handles the rows for which MergesWithMaterial holds: it either draws a random SSS piece or moves
 * the player's record on to the next star. In each class Obstacle and Prices describe the action,
 * and Do carries out the change without checking again.
 */
#include "growth/equipment/EquipmentMerges.h"

#include "core/Constants.h"
#include "core/enums/ShopEnums.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Screen.h"
#include "stats/HeroView.h"
#include "tables/RandomRow.h"
#include "tables/hero/SkillTables.h"

namespace game {

// Kind 1 is index 0. A kind outside 1 to 4 makes at() throw.
eItemType SssMaterialOf(int kind) {
    using enum eItemType;
    return std::array{eqMatSSS_1, eqMatSSS_2, eqMatSSS_3, eqMatSSS_4}.at(kind - 1);
}

// Whole merges only: 17 copies at 5 each give 3 and leave 2 over. The test for need_upgrade_count
// also keeps the division from dividing by zero.
int MergeEquipment::MostMerges(const EquipmentSpecData& row) {
    if (MergesWithMaterial(row) || row.need_upgrade_count <= 0) return 0;
    return static_cast<int>(Wallet::Count(eItemType::equipment, row.rNo)) / row.need_upgrade_count;
}

std::string_view MergeEquipment::Obstacle() const {
    return _count > 0 && _count <= MostMerges(_row) ? "" : Silent;
}

// The leading 1.0 makes the product a double, so a large count cannot overflow int.
std::vector<Price> MergeEquipment::Prices() const {
    return {SpareCopiesOf(_row, 1.0 * _row.need_upgrade_count * _count)};
}

std::string_view MergeAllEquipment::Obstacle() const {
    const bool hasAny =
        std::ranges::any_of(KxSpecData::GetEquipments(), MergeEquipment::MostMerges);
    return hasAny ? "" : "popupequip_desc3";
}

// The count is taken anew at each row, after the rows before it have merged. With 5 copies per
// merge, 25 copies give 5 of the next row, which then give 1 of the row after. This needs a table
// that lists a row before its rNo + 1.
void MergeAllEquipment::Do() {
    Highest.clear();
    for (const EquipmentSpecData& row : KxSpecData::GetEquipments()) {
        const int count = MergeEquipment::MostMerges(row);
        if (!MergeEquipment(row, count).Run()) continue;
        KxUserData::AddQuestValue(eQuestCondiType::MergeEq, count);
        // A later step of the same type replaces the earlier one, so the list holds at most one
        // reward per type.
        std::erase_if(Highest, [&](const RewardData& earlier) {
            return earlier._eqSpecData->equipment_type == row.equipment_type;
        });
        Highest.push_back(RewardOf(*KxSpecData::GetEquipment(row.rNo + 1), count));
    }
}

// One that the player lacks, else one that can still gain a star, else any.
static const EquipmentSpecData* DrawSssPiece(const EquipmentSpecData& from) {
    RowList<EquipmentSpecData> kinds = KxSpecData::GetEquipments(eGrade::sss, 1);
    std::erase_if(kinds, [&](auto* kind) { return kind->equipment_type != from.equipment_type; });
    const EquipmentSpecData* drawn = RandomRow(kinds, std::not_fn(IsOwned));
    // The candidates are all star 1 rows, so the star that the player has reached must come from
    // BestStarOf.
    if (!drawn) drawn = RandomRow(kinds, [](auto& it) { return BestStarOf(it).star != TopStar; });
    return drawn ? drawn : RandomRow(kinds, [](auto&) { return true; });
}

// The same ability among those of the piece; 0 for none.
static int EnhanceSkillFor(const EquipmentSpecData& row, int skillId) {
    // Skill id 0 leaves old null; then nothing matches and the result is 0.
    const EnhanceSkillSpecData* old = skillId != 0 ? KxSpecData::GetEnhanceSkill(skillId) : nullptr;
    const EnhanceSkillSpecData* same =
        FirstRow(KxSpecData::GetEnhanceSkills(row.enhanced_attack_group_id),
                 [&](const auto& it) { return old && it.ability_type == old->ability_type; });
    return same ? same->rNo : 0;
}

// Copies level and breakthrough to the next star and translates each skill into that star's own
// id. The old record keeps its level, so it still counts as owned.
static void HandDownToNextStar(const EquipmentSpecData& row, const EquipmentSpecData& nextRow) {
    EquipmentUserData& item = RecordOf(row);
    EquipmentUserData& next = RecordOf(nextRow);
    next._level = item._level;
    next._overLevelUp = item._overLevelUp;
    next._enhanceSkills.clear();
    for (const int skillId : item._enhanceSkills) {
        if (const int same = EnhanceSkillFor(nextRow, skillId)) next._enhanceSkills.push_back(same);
    }
    next._enhanceSkillId = EnhanceSkillFor(nextRow, item._enhanceSkillId);
    KxUserData::AddEquipList(next);

    const eEquipmentType type = row.GetEquipmentType();
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        next.GetEquipEnhancePreset(preset)._enhanceSkillId =
            EnhanceSkillFor(nextRow, item.GetEquipEnhancePreset(preset)._enhanceSkillId);
        // Each preset is looked at by itself, since the old star may be worn in some and not in
        // others.
        if (KxUserData::Mine().GetEquippedID(type, preset) == row.rNo)
            KxUserData::SetEquipmentUserData(type, nextRow.rNo, preset);
    }
}

std::string_view MergeSssEquipment::Obstacle() const {
    if (!MergesWithMaterial(_row) || !IsOwned(_row) || _row.need_upgrade_count <= 0) return Silent;
    // Lower stars stay owned after a merge, so ownership alone would let an old star merge again.
    // Only the best star may, and not from TopStar.
    return IsSss(_row) && (_row.star == TopStar || BestStarOf(_row).rNo != _row.rNo) ? Silent : "";
}

std::vector<Price> MergeSssEquipment::Prices() const {
    std::vector<Price> prices{SpareCopiesOf(_row, _row.need_upgrade_count)};
    if (const auto* material = KxSpecData::GetEquipmentMaterialSSS(_row.rNo))
        prices.push_back(
            {SssMaterialOf(material->need_item_type), 1.0 * material->need_item_count});
    return prices;
}

// A top SS piece ends in the early return with one copy of the drawn piece; only an SSS piece
// hands its record down.
void MergeSssEquipment::Do() {
    if (!IsSss(_row)) {
        Result = DrawSssPiece(_row);
        return KxUserData::AddEquipment(Result->rNo, 1);
    }
    Result = KxSpecData::GetEquipment(_row.rNo + 1);
    HandDownToNextStar(_row, *Result);
    TitleUserData::RegisterHaveEquipmentCount(_row.grade);
    KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::equipment));
    HeroView::RefreshWeapon();
}

}  // namespace game
