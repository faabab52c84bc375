#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/ItemType.h"
#include "engine/data/RowList.h"

namespace game {

// A row of the table "WingEssence": a kind of essence in one grade.
struct WingEssenceSpecData {
    DESCRIBE(WingEssenceSpecData);
    FIELD(int, rNo) = 0;
    FIELD(eItemType, group_item_type){};  // the family, which has its own ladder of levels
    FIELD(int, essence_id) = 0;
    FIELD(std::string, essence_type);
    FIELD(std::string, grade);
    FIELD(int, max_level) = 0;
    FIELD(std::uint8_t, sub_option_slot_count) = 0;
    FIELD(std::uint8_t, change_option_count) = 0;
    FIELD(std::string, basic_option_type);
    FIELD(double, basic_option_value) = 0;
    FIELD(int, dice_option_id) = 0;
};

// A row of the table "WingEssenceLevel". The levels of a family run on through all its grades.
struct WingEssenceLevelSpecData {
    DESCRIBE(WingEssenceLevelSpecData);
    FIELD(int, rNo) = 0;
    FIELD(eItemType, group_item_type){};
    FIELD(std::string, grade);
    FIELD(std::int16_t, level) = 0;
    FIELD(double, need_essence_piece) = 0;
    FIELD(double, disassemble_essence_piece) = 0;
};

// A row of the table "WingEssenceDiceOption": an option that an essence can roll.
struct WingEssenceDiceOptionSpecData {
    DESCRIBE(WingEssenceDiceOptionSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, dice_option_id) = 0;
    FIELD(std::string, grade);
    FIELD(int, show_line) = 0;  // the only line on which it appears, from 1; 0 for all
    FIELD(std::string, stat);
    FIELD(double, stat_min) = 0;
    FIELD(double, stat_unit) = 0;
    FIELD(int, prob) = 0;
    FIELD(std::int16_t, unit_step) = 0;  // a roll gives a step from 0 to one below this

    double GetValue(int step) const { return stat_min + stat_unit * step; }
};

namespace KxSpecData {

const WingEssenceSpecData* GetEssence(int essenceId);
const std::vector<WingEssenceSpecData>& GetEssences();
const RowList<WingEssenceSpecData>& GetGradeEssenceList(std::string_view grade);
std::string GetWingEssenceNameToString(std::string_view essenceType);

// An item kind that is no family stands for the plain one.
const WingEssenceLevelSpecData* GetEssenceLevel(eItemType family,
                                                int level);                 // null beyond the top
int GetEssenceGradeToFirstLevel(eItemType family, std::string_view grade);  // -1 without rows

const WingEssenceDiceOptionSpecData* GetWingEssenceDiceOption(int rNo);
const WingEssenceDiceOptionSpecData* GetWingEssenceDiceOption(std::string_view grade,
                                                              std::string_view statName);
const RowList<WingEssenceDiceOptionSpecData>& GetWingEssenceDiceOptions(std::string_view grade,
                                                                        int diceOptionId,
                                                                        int showLine);

}  // namespace KxSpecData
}  // namespace game
