#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/data/RowList.h"

namespace game {

// A row of the table "Option": one named setting with four numbers and a text.
struct OptionSpecData {
    DESCRIBE(OptionSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, data_type);  // the key
    FIELD(double, value_0) = 0;
    FIELD(double, value_1) = 0;
    FIELD(double, value_2) = 0;
    FIELD(double, value_3) = 0;
    FIELD(std::string, desc2);
};

namespace KxSpecData {

const OptionSpecData* GetOption(std::string_view key);  // letter case counts; null when absent
double GetOptionValue(std::string_view key, double absent = 0);  // its `value_0`
int GetOptionInt(std::string_view key, int absent = 0);          // the same without its fraction
const std::vector<OptionSpecData>& GetOptions();

// The rows whose key is the prefix and a number, from `first` on to the first gap.
RowList<OptionSpecData> GetOptionFamily(std::string_view prefix, int first = 1);

constexpr std::string_view WarmingUpPrefix = "special_event_warming_up_";
constexpr int WarmingUpCount = 5;

// False while the table is not loaded, repeats a key or lacks a ranking or warm-up row.
bool AreOptionsComplete();

}  // namespace KxSpecData
}  // namespace game
