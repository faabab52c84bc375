#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/ItemType.h"
#include "engine/data/Enum.h"
#include "engine/data/RowList.h"

namespace game {

ENUM(eAltarOfDeity, Equipment);

// A row of the table "Awakening". Row N is step N.
struct AwakeningSpecData {
    DESCRIBE(AwakeningSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, awakening_grade);
    FIELD(int, level_condition) = 0;  // the hero level needed to advance from this step
    FIELD(int, crystal_max_level) = 0;
    FIELD(double, atk_increase) = 0;
    FIELD(double, hp_increase) = 0;
};

// A row of the table "AwakeningCrystal". Row N is crystal N.
struct AwakeningCrystalSpecData {
    DESCRIBE(AwakeningCrystalSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, crystal_stat_type);
    FIELD(double, crystal_stat_value) = 0;
    FIELD(double, crystal_stat_up_value) = 0;

    double GetStatValue(int level) const;
};

// A row of the table "AwakeningCrystalLevel". Row N is the price of reaching level N.
struct AwakeningCrystalLevelSpecData {
    DESCRIBE(AwakeningCrystalLevelSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, level) = 0;
    FIELD(double, need_crystal) = 0;
};

// A row of the table "AltarOfDeity": what reaching a level costs, and the whole stat at it.
struct AltarOfDeitySpecData {
    DESCRIBE(AltarOfDeitySpecData);
    FIELD(int, rNo) = 0;
    FIELD(eAltarOfDeity, altar_type){};
    FIELD(std::string, altar_key);
    FIELD(int, level) = 0;
    FIELD(int, need_equipment_rno_01) = 0;
    FIELD(int, need_equipment_amount_01) = 0;
    FIELD(int, need_equipment_rno_02) = 0;
    FIELD(int, need_equipment_amount_02) = 0;
    FIELD(int, need_equipment_rno_03) = 0;
    FIELD(int, need_equipment_amount_03) = 0;
    FIELD(eItemType, need_item_type_01){};
    FIELD(double, need_item_amount_01) = 0;
    FIELD(eItemType, need_item_type_02){};
    FIELD(double, need_item_amount_02) = 0;
    FIELD(eItemType, need_item_type_03){};
    FIELD(double, need_item_amount_03) = 0;
    FIELD(eItemType, need_item_type_04){};
    FIELD(double, need_item_amount_04) = 0;
    FIELD(std::string, stat_type_01);
    FIELD(double, stat_value_01) = 0;

    std::string GetOptionToString() const;  // with the bonus of our player's costumes
};

namespace KxSpecData {

const AwakeningSpecData* GetAwakening(int id);
const AwakeningSpecData* GetLastAwakening();
const AwakeningCrystalSpecData* GetAwakeningCrystal(int id);
const std::vector<AwakeningCrystalSpecData>& GetAwakeningCrystals();
const AwakeningCrystalLevelSpecData* GetAwakeningCrystalLevel(int level);

const AltarOfDeitySpecData* GetAltar(std::string_view key, int level);
int GetAltarMaxLevel(std::string_view altarKey);
const RowList<AltarOfDeitySpecData>& GetAltarList(std::string_view key);  // by level
std::vector<std::string> GetAltarKeyList(eAltarOfDeity type);             // in the table's order

}  // namespace KxSpecData
}  // namespace game
