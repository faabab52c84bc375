#pragma once

#include "Prelude.h"
#include "engine/data/RecordList.h"

namespace game {

enum class eMissionCondition : int;

struct MissionConditionData {
    SAVED(MissionConditionData);
    FIELD(int, _missionCondi) = 0;
    FIELD(int, _cnt) = 0;
};

// The guide mission at hand, and a counter for each condition that was ever counted.
struct MissionUserData {
    using List = RecordList<MissionConditionData, &MissionConditionData::_missionCondi>;

    SAVED(MissionUserData);
    FIELD(int, _missionLv) = 0;
    FIELD(List, _missionConditions);

    void Init();
    MissionConditionData& AddMissionCnt(eMissionCondition condition, int count);  // stops at 0
    int GetMissionCnt(eMissionCondition condition);
    void ClearMissionCnt(eMissionCondition condition);
};

namespace KxUserData {

eMissionCondition GetMissionCondition();  // of the guide mission at hand; `None` after the last

// Reports a deed. Summons always count, most others only while the guide mission asks for them.
void AddMission(eMissionCondition condition, int count);
int GetMissionCnt(eMissionCondition condition, int subIdx);

}  // namespace KxUserData
}  // namespace game
