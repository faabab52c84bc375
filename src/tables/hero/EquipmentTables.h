#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/GearEnums.h"
#include "core/enums/Grade.h"
#include "engine/data/RowList.h"

namespace game {

struct Stat;

// A row of the table "Equipment". Row N is item N, and merging turns N into N + 1.
struct EquipmentSpecData {
    DESCRIBE(EquipmentSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, equipment_type);
    FIELD(std::string, grade);
    FIELD(int, star) = 0;
    FIELD(int, img_no) = 0;
    FIELD(int, need_upgrade_count) = 0;
    FIELD(int, max_level) = 0;
    FIELD(int, dice_slot_count) = 0;
    FIELD(int, dice_option_id) = 0;
    FIELD(int, enhanced_attack_group_id) = 0;

    eEquipmentType GetEquipmentType() const;
};

// A row of the table "EquipmentStat": the stat of the item with the same number.
struct EquipmentStatSpecData {
    DESCRIBE(EquipmentStatSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, equip_stat_type_01);
    FIELD(double, equip_stat_value_01) = 0;
    FIELD(double, equip_stat_up_value_01) = 0;

    double GetStatValue(int level) const;
    Stat GetEquipStats(int level, double multiply) const;  // a factor of 0 counts as 1
    std::string ToStringEquipStats(int level,
                                   std::string_view equipType) const;  // with the wings' bonus
};

// A row of the table "EquipmentLevelUp". The N-th row of a star is the step from level N.
struct EquipmentLevelUpSpecData {
    DESCRIBE(EquipmentLevelUpSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, star) = 0;
    FIELD(int, level) = 0;
    FIELD(double, need_eq_stone_D) = 0;
    FIELD(double, need_eq_stone_C) = 0;
    FIELD(double, need_eq_stone_B) = 0;
    FIELD(double, need_eq_stone_A) = 0;
    FIELD(double, need_eq_stone_S) = 0;
    FIELD(double, need_eq_stone_SS) = 0;
    FIELD(double, need_eq_stone_SSS) = 0;

    double GetNeedEquipStone(std::string_view grade) const;  // 0 for an unknown grade
};

// A row of the table "EquipmentOverLevel": a level at which an item must break through.
struct EquipmentOverLevelSpecData {
    DESCRIBE(EquipmentOverLevelSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, grade);
    FIELD(int, equip_current_level) = 0;
    FIELD(int, need_star) = 0;
    FIELD(double, need_overlevel_stone_count) = 0;
    FIELD(int, success_prob) = 0;  // in percent
};

// A row of the table "EquipmentMaterialSSS": what merging an item takes besides its copies.
struct EquipmentMaterialSSSSpecData {
    DESCRIBE(EquipmentMaterialSSSSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, equipment_id) = 0;
    FIELD(int, need_item_type) = 0;
    FIELD(int, need_item_count) = 0;
};

// A row of the table "EquipmentUniqueOption". It serves the four stars from `equipment_id` on.
struct EquipmentUniqueOptionSpecData {
    DESCRIBE(EquipmentUniqueOptionSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, equipment_id) = 0;
    FIELD(int, unique_option_type) = 0;
    FIELD(double, unique_option_vlaue_up) = 0;
    FIELD(double, unique_option_vlaue) = 0;

    // `heroStats` are the total stats of the wearer.
    double GetStatValue(int star, const Stat& heroStats, bool isBasicValue = false) const;
    std::string ToStringInfo(int star, const Stat& heroStats) const;
};

// A row of the table "DiceOption": an option that equipment or a pet can roll. Row N is option N.
struct DiceOptionSpecData {
    DESCRIBE(DiceOptionSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, dice_option_id) = 0;  // the group
    FIELD(std::string, grade);
    FIELD(std::string, stat);
    FIELD(float, stat_min) = 0;
    FIELD(float, stat_max) = 0;
    FIELD(float, stat_unit) = 0;
    FIELD(float, prob) = 0;  // the weight within the group
};

namespace KxSpecData {

const EquipmentSpecData* GetEquipment(int id);
const std::vector<EquipmentSpecData>& GetEquipments();
const RowList<EquipmentSpecData>& GetEquipments(eEquipmentType equipmentType);
const RowList<EquipmentSpecData>& GetEquipments(eGrade grade, int star);
const RowList<EquipmentSpecData>& GetEquipments(std::string_view grade, int star);

const EquipmentStatSpecData* GetEquipmentStat(int id);
const EquipmentUniqueOptionSpecData* GetEquipmentUniqueOption(int id);
const EquipmentMaterialSSSSpecData* GetEquipmentMaterialSSS(int equipId);

// The stones for the step from `level`; -1 at the end of levelling.
double GetEquipmentLevelUpNeedCnt(int star, int level, std::string_view grade);

// The break-through at this level, and the first one above it.
const EquipmentOverLevelSpecData* GetEquipmentOverLevel(std::string_view grade, int level,
                                                        int star);
const EquipmentOverLevelSpecData* GetEquipmentOverLevelNextLevel(std::string_view grade, int level,
                                                                 int star);

const DiceOptionSpecData* GetDiceOption(int diceId);
const DiceOptionSpecData* GetDiceOption(int diceOptionId, std::string_view grade,
                                        std::string_view statKey);
const RowList<DiceOptionSpecData>& GetDiceOptions(int diceOptionId);

}  // namespace KxSpecData
}  // namespace game
