#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/GearEnums.h"
#include "core/enums/ItemType.h"
#include "engine/base/Color.h"
#include "engine/base/DateTime.h"
#include "engine/data/RowList.h"
#include "tables/OptionLists.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

// A row of the table "Costume": an outfit that the hero wears with one of the two weapons.
struct CostumeSpecData {
    DESCRIBE(CostumeSpecData);
    FIELD(int, rNo) = 0;  // a row with 0 is left out
    FIELD(int, costume_id) = 0;
    FIELD(int, sorting_idx) = 0;
    FIELD(eWeaponType, weapon_type){};
    FIELD(eItemType, level_item_type){};
    FIELD(int, special_stat_type) = 0;  // the arena skill; 0 for none
    FIELD(std::string, name_key);
    FIELD(Color, ingame_char_color);
    FIELD(Color, ui_bg_color);
    FIELD(int, ui_frame_idx) = 0;
    FIELD(std::string, purchase_type);  // "gem", or else it comes from a shop or an event
    FIELD(double, purchase_amount) = 0;
    FIELD(int, event_id) = 0;
    FIELD(int,
          new_special_stat_type) = 0;  // what it gives from transcend grade 2 on; 0 for nothing
    FIELD(double, new_special_stat_value) = 0;
    FIELD(double, new_special_stat_value2) = 0;
    FIELD(std::string, event_guide_key);
    FIELD(int, default_transcend_grade) = 0;
    FIELD(DateTime, open_date, eRule::Lenient){};
    FIELD(DateTime, end_new_date, eRule::Lenient){};
    FIELD(eButtonUnlockType, contents_unlock_type){};

    static constexpr int FirstBowId = 1000;  // the ids below are dagger costumes

    bool IsShow() const;  // it has been released
    std::string GetCostumeSkillName(bool isAddText) const;
    std::string GetGradeText(bool isColor) const;
    std::string GetSpecialStatInfo() const;
};

// A row of the table "CostumeLevel": what a costume gives at one level, and what the next costs.
struct CostumeLevelSpecData {
    DESCRIBE(CostumeLevelSpecData);
    FIELD(int, costume_id) = 0;
    FIELD(int, level) = 0;
    FIELD(std::string, basic_stat_type);  // given for owning the costume; empty for nothing
    FIELD(int, special_stat_type) = 0;
    FIELD(double, basic_stat_value) = 0;
    FIELD(double, need_item_amount) = 0;
    FIELD(double, need_transcend_amount) = 0;
    FIELD(double, special_stat_value_01) = 0;
    FIELD(double, special_stat_value_02) = 0;

    std::string GetBasicOptionToString() const;
    std::string GetSkillOptionToString() const;  // "" without an arena skill
    double GetNeedMatCountForSale() const;       // after the player's discounts
};

namespace KxSpecData {

const CostumeSpecData* GetCostume(int costumeId);
const std::vector<CostumeSpecData>& GetCostumeList();       // released or not
RowList<CostumeSpecData> GetCostumeList(eWeaponType type);  // those released by now

// A level outside the rows gives the nearest one; null only when there are no rows.
const CostumeLevelSpecData* GetCostumeLevelInfo(int costumeId, int level);
const CostumeLevelSpecData* GetCostumeLevelInfoSpecialStat(int specialStatType, int level);
int GetCostumeLevelSpecCount(int costumeId);

CostumeTranscendPrice GetNeedCostumeTranscendPriceInfo(int transcendGrade);  // zeros without a step

}  // namespace KxSpecData
}  // namespace game
