/*
 * Holds the rules for owning, wearing, levelling and breaking through equipment, and the actions
 * that apply them. Table rows say what a piece can be, and RecordOf gives the player's side of it;
 * level 0 there means not owned. Levelling and breakthrough take turns: GetDueOverLevel decides
 * which of LevelUpEquipment and OverLevelEquipment has no obstacle. The wear actions set the
 * equipped ids first and then share TellOfWearing to pass the news on.
 */
#include "growth/equipment/EquipmentRules.h"

#include "core/Constants.h"
#include "core/enums/ShopEnums.h"
#include "core/looks/GradeText.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/Screen.h"
#include "stats/HeroView.h"
#include "tables/guide/GuideTables.h"

namespace game {

// This is a reference to the record itself, so the actions write through it.
EquipmentUserData& RecordOf(const EquipmentSpecData& row) {
    return KxUserData::Mine().Equipments().GetEquipmentUserData(row.rNo);
}

bool IsWorn(const EquipmentSpecData& row) {
    return KxUserData::Mine().GetEquippedID(row.GetEquipmentType()) == row.rNo;
}

// The stars of an SSS piece have consecutive ids: rNo 27 at star 3 gives 27 - 3 + 1 = 25. Best
// star and spare copies are both looked up by this id.
static int FirstStarId(const EquipmentSpecData& row) {
    return IsSss(row) ? row.rNo - row.star + 1 : row.rNo;
}

const EquipmentSpecData& BestStarOf(const EquipmentSpecData& row) {
    if (!IsSss(row)) return row;
    return *KxUserData::Mine().GetEquipmentSssBestStar(FirstStarId(row)).GetEquipmentSpecData();
}

std::vector<const EquipmentSpecData*> GetShownEquipment(eEquipmentType type) {
    std::vector<const EquipmentSpecData*> shown;
    for (const EquipmentSpecData* row : KxSpecData::GetEquipments(type)) {
        // Star 1 stands for the whole SSS piece and is swapped for the best star; higher stars are
        // skipped, or the piece would appear more than once.
        if (!IsSss(*row) || row->star == 1) shown.push_back(&BestStarOf(*row));
    }
    return shown;
}

// Looking at star 1 is enough, because a star merge leaves the lower record at its level.
bool OwnsAllSss(eEquipmentType type) {
    return std::ranges::all_of(Utils::EQUIPMENT_SSS_STAR_1_ARRAY.at(static_cast<int>(type)),
                               [](int id) { return IsOwned(*KxSpecData::GetEquipment(id)); });
}

std::string EquipmentName(const EquipmentSpecData& row) {
    return Utils::GetColoredGrade(row.grade) + " " +
           ToLocalizedString("equipment_type_" + row.equipment_type);
}

// A piece at level 0 shows its stat for level 1.
std::string MainStatText(const EquipmentSpecData& row, int level) {
    const EquipmentStatSpecData* stat = KxSpecData::GetEquipmentStat(row.rNo);
    return stat ? stat->ToStringEquipStats(std::max(level, 1), row.equipment_type) : "";
}

RewardData RewardOf(const EquipmentSpecData& row, int count) {
    RewardData reward;
    reward._eItemType = eItemType::equipment;
    reward._id = row.rNo;
    reward._cnt = count;
    reward._eqSpecData = &row;
    return reward;
}

// Copies of an SSS piece are counted under its first star, whichever star asks for them.
Price SpareCopiesOf(const EquipmentSpecData& row, double count) {
    return {eItemType::equipment, count, FirstStarId(row)};
}

static void TellOfWearing() {
    KxUserData::AddMission(eMissionCondition::eq_equip, 1);
    HeroView::RefreshWeapon();
    KxEventHandler::CallEquipStatsRefresh(true);
}

std::string_view WearEquipment::Obstacle() const {
    return IsOwned(_row) && !IsWorn(_row) ? "" : Silent;
}

void WearEquipment::Do() {
    KxUserData::SetEquipmentUserData(_row.GetEquipmentType(), _row.rNo);
    TellOfWearing();
}

// Uses the piece's own level, without the bonus levels that the info panel adds.
double MainStatOf(int equipId) {
    const EquipmentUserData* item = KxUserData::GetEquipmentUserDatas().Find(equipId);
    if (!item || item->_level == 0) return 0;
    const EquipmentStatSpecData* stat = KxSpecData::GetEquipmentStat(equipId);
    return stat ? stat->GetStatValue(item->_level) : 0;
}

// Of equals the one that is worn, else the one that came first.
int BestEquipmentId(eEquipmentType type) {
    // Starting from the worn piece and replacing it only on a strictly higher stat keeps equals
    // from causing a change.
    int best = KxUserData::Mine().GetEquippedID(type);
    for (const EquipmentUserData& item : KxUserData::GetEquipmentUserDatas()) {
        const EquipmentSpecData* row = item.GetEquipmentSpecData();
        if (row && row->GetEquipmentType() == type && MainStatOf(row->rNo) > MainStatOf(best))
            best = row->rNo;
    }
    return best;
}

bool WearsBestEquipment() {
    return std::ranges::all_of(EquipmentTypes, [](eEquipmentType type) {
        return BestEquipmentId(type) == KxUserData::Mine().GetEquippedID(type);
    });
}

bool IsAskedToWear() {
    constexpr auto Wearing = eMissionCondition::eq_equip;
    return KxUserData::GetMissionCondition() == Wearing &&
           KxUserData::GetMissionCnt(Wearing, 0) == 0;
}

// While the mission still waits for its first wearing, the action is open even if nothing would
// change, so that it can be counted.
std::string_view WearBestEquipment::Obstacle() const {
    return WearsBestEquipment() && !IsAskedToWear() ? "popupequip_desc1" : "";
}

void WearBestEquipment::Do() {
    for (const eEquipmentType type : EquipmentTypes) {
        KxUserData::SetEquipmentUserData(type, BestEquipmentId(type));
        // The path has to match the one in LightNewEquipmentDot, which adds the id of the piece.
        KxNoti::ClearAll(Format("tab_equip/subtab_{0}/cell_new", ToName(type)));
    }
    TellOfWearing();
}

// Level 0 is looked up as level 1. A negative result means that there is no further level, as
// IsAtTopLevel reads it.
static double StonesForNextLevel(const EquipmentSpecData& row) {
    return KxSpecData::GetEquipmentLevelUpNeedCnt(row.star, std::max(RecordOf(row)._level, 1),
                                                  row.grade);
}

bool IsAtTopLevel(const EquipmentSpecData& row) {
    return RecordOf(row)._level >= row.max_level || StonesForNextLevel(row) < 0;
}

// At level 50 with _overLevelUp 0 the gate at 50 is due. Success sets _overLevelUp to the next
// cap, say 60; now 50 >= 60 fails and levelling goes on until the gate at 60. At the top level no
// gate is due.
const EquipmentOverLevelSpecData* GetDueOverLevel(const EquipmentSpecData& row) {
    const EquipmentUserData& item = RecordOf(row);
    const auto* gate = KxSpecData::GetEquipmentOverLevel(row.grade, item._level, row.star);
    const bool isDue = gate && gate->equip_current_level >= item._overLevelUp;
    return isDue && !IsAtTopLevel(row) ? gate : nullptr;
}

// Without a further gate the cap is max_level.
int GetNextLevelCap(const EquipmentSpecData& row) {
    const auto* next =
        KxSpecData::GetEquipmentOverLevelNextLevel(row.grade, RecordOf(row)._level, row.star);
    return next ? next->equip_current_level : row.max_level;
}

// The top level is tested first because it alone has a message; a piece not owned or held by a
// gate is refused silently.
std::string_view LevelUpEquipment::Obstacle() const {
    if (IsAtTopLevel(_row)) return "popupequip_desc4";
    return IsOwned(_row) && !GetDueOverLevel(_row) ? "" : Silent;
}

std::vector<Price> LevelUpEquipment::Prices() const {
    // At the top the count may be negative, so the price becomes 0 instead.
    return {{eItemType::eqStone, IsAtTopLevel(_row) ? 0 : StonesForNextLevel(_row)}};
}

void LevelUpEquipment::Do() {
    ++RecordOf(_row)._level;
    KxUserData::AddQuestValue(eQuestCondiType::LevelUpEq, 1);
    KxUserData::AddMission(eMissionCondition::eq_level_up, 1);
}

std::string_view OverLevelEquipment::Obstacle() const {
    return IsOwned(_row) && GetDueOverLevel(_row) ? "" : Silent;
}

// After a success the gate is no longer due, so price and chance must both cope with null and give
// 0.
std::vector<Price> OverLevelEquipment::Prices() const {
    const EquipmentOverLevelSpecData* gate = GetDueOverLevel(_row);
    return {{eItemType::eqOverStone, gate ? gate->need_overlevel_stone_count : 0}};
}

double OverLevelEquipment::Percent() const {
    const EquipmentOverLevelSpecData* gate = GetDueOverLevel(_row);
    return gate ? gate->success_prob : 0;
}

static void LightNewEquipmentDot(int equipId) {
    const EquipmentSpecData* row = KxSpecData::GetEquipment(equipId);
    if (!row || IsSss(*row) || IsTopOfSs(*row)) return;
    // Ids serve as rank here: with 12 worn, a new 15 lights its dot and a new 9 does not.
    if (KxUserData::Mine().GetEquippedID(row->GetEquipmentType()) < equipId)
        KxNoti::SetNoti(Format("tab_equip/subtab_{0}/cell_new{1}", row->equipment_type, equipId));
}

// The constant is there for its initialiser, which registers the rule.
static const bool hasNewEquipmentRule =
    KxNoti::AddRule(eNoti::EquipAddNoti, &LightNewEquipmentDot, {.TellsNew = true});

}  // namespace game
