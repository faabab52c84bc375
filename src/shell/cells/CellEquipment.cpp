/*
 * Shows a piece of equipment by joining its table row with the player's record of the same rNo.
 * Init settles which row is shown and hands over to RefreshUI, which draws the tile, the count,
 * the level and the red dots. RefreshUI ends with RefreshViewUi, which can also be called alone
 * when only the worn item has changed. Both return at once while no row is set.
 */
#include "shell/cells/CellEquipment.h"

#include "core/enums/GearEnums.h"
#include "core/looks/KxRes.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "shell/widgets/UIRedDot.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

COMPONENT(CellEquipment);

int CellEquipment::BonusLevelsOf(const EquipmentSpecData& row, int level) {
    const Stat& stats = HeroView::GetStats();
    const eEquipmentType type = row.GetEquipmentType();
    // Only daggers and bows have a stat that adds levels; the other types get 0 percent and so no
    // bonus.
    const double percent = type == eEquipmentType::dagger ? stats.add_dagger_equipment_level
                           : type == eEquipmentType::bow  ? stats.add_bow_equipment_level
                                                          : 0;
    // The fraction is dropped: 10 percent on level 25 gives 27.5 - 25 = 2.5, so 2 levels. A low
    // level can therefore get no bonus at all.
    return Truncate<int>((percent * 0.01 + 1) * level - level);
}

static std::string LevelText(const EquipmentSpecData& row, int level) {
    if (level == 0) return "";
    const int bonus = CellEquipment::BonusLevelsOf(row, level);
    return Format(bonus > 0 ? "Lv.{0}<color=yellow>(+{1})" : "Lv.{0}", level, bonus);
}

ItemLook CellEquipment::LookOf(const EquipmentSpecData& row, bool isRandom) {
    return {.Icon = isRandom ? KxRes::GetUnknownEqSprite() : KxRes::GetEqSprite(row.img_no),
            .Grade = row.grade,
            .Stars = row.star,
            .IsRandom = isRandom};
}

void CellEquipment::Init(const EquipmentSpecData* row, bool isRandom, bool isSssRealStar) {
    // The swap comes before the row is stored, so Row() and all that is drawn follow the best
    // star, which may be another row than the caller passed.
    if (row && isSssRealStar && row->grade == "sss") {
        row = KxUserData::Mine().GetEquipmentSssBestStar(row->rNo).GetEquipmentSpecData();
    }
    _eqSpecData = row;
    _isRandom = isRandom;
    GetGameObject().SetActive(row != nullptr);
    RefreshUI();
}

void CellEquipment::RefreshUI() {
    if (!_eqSpecData) return;
    const EquipmentSpecData& row = *_eqSpecData;
    const EquipmentUserData* owned = KxUserData::Mine().Equipments()._list.Find(row.rNo);
    const bool isSss = row.grade == "sss";
    const std::string tab = "tab_equip/subtab_" + row.equipment_type;
    if (_redDotNew) _redDotNew->SetPath(tab + "/cell_new" + ToText(row.rNo));
    if (_redDotDice) _redDotDice->SetPath(tab + "/cell_dice" + ToText(row.rNo));
    if (_redDotSSS) _redDotSSS->SetPath(isSss ? "tab_equip/equipment_sss_icon" : "");

    const int level = owned ? owned->_level : 0;
    // SSS items take their count from a function of their own, not from the record. Without a
    // record, level is 0, and so is the count of other grades.
    const int count = isSss ? KxUserData::GetEquipmentSssCnt(row.rNo) : owned ? owned->_cnt : 0;
    _tile->Show(LookOf(row, _isRandom));
    // The first test keeps out rows with a need of 0, which any count would satisfy.
    const bool canMerge = row.need_upgrade_count > 0 && count >= row.need_upgrade_count;
    if (_goLevelUp) _goLevelUp->SetActive(!_isRandom && canMerge);
    if (!_isRandom) {
        _tile->SetCopies(count, row.need_upgrade_count, _isNeedCntColorCheck);
        _tile->SetLevel(LevelText(row, level));
        // Each flag adds a condition: _showsOwned asks for a level, _showsSpare for a copy. Level
        // 3 with no copies counts as owned by default, but not once _showsSpare is set.
        _tile->SetOwned((level > 0 || !_showsOwned) && (count > 0 || !_showsSpare));
    }
    RefreshViewUi();
}

void CellEquipment::RefreshViewUi() {
    if (!_eqSpecData) return;
    const int worn = KxUserData::Mine().GetEquippedID(_eqSpecData->GetEquipmentType());
    _tile->SetEquipped(worn == _eqSpecData->rNo);
}

}  // namespace game
