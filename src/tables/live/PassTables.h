#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/ShopEnums.h"
#include "engine/data/RowList.h"

namespace game {

// A row of the table "Pass": one step of a pass, or one day of an attendance calendar.
struct PassSpecData {
    DESCRIBE(PassSpecData);
    FIELD(int, rNo) = 0;
    FIELD(ePassType, pass_type, eRule::Exact){};
    FIELD(int, pass_id) = 0;          // within its family, from 1 and without gaps
    FIELD(int, pass_idx) = 0;         // the step; 1 in the first row of a calendar makes it repeat
    FIELD(double, condtion_cnt) = 0;  // the progress that it needs, or the day
    FIELD(std::string, free_reward_type);
    FIELD(int, free_reward_count) = 0;
    FIELD(std::string, paid_reward_type);
    FIELD(int, paid_reward_count) = 0;
};

using PassSteps = RowList<PassSpecData>;  // never empty inside a family

struct PassFamily {
    ePassType Type{};
    std::vector<PassSteps> Passes;  // pass N stands at N - 1
};

namespace KxSpecData {

const std::vector<PassFamily>& GetPassDic();  // in the order of the table
const std::vector<PassSteps>& GetPassList(ePassType passType);

const std::vector<PassSteps>& GetAttendanceCheckAllList();
const PassSteps& GetAttendanceCheckList(ePassType type, int passId);  // empty without such a pass
const PassSpecData* GetAttendanceCheckData(ePassType type, int passId, int day);
bool IsAttendanceCheckLoop(ePassType type, int passId);
int GetAttendanceCheckMaxDay(ePassType type, int passId);

}  // namespace KxSpecData
}  // namespace game
