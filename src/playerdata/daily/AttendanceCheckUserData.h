#pragma once

#include <list>

#include "Prelude.h"

namespace game {

enum class ePassType : int;

// One calendar of rewards for coming back.
struct AttendanceCheckUserData {
    SAVED(AttendanceCheckUserData);
    FIELD(ePassType, _passType) = {};
    FIELD(std::string, _lastDate);
    FIELD(int, _passId) = 0;
    FIELD(int, _recivedDay) = 0;
    FIELD(int, _day) = 0;
    FIELD(int, _curContinuousDay) = 0;
    FIELD(int, _maxContinuousDay) = 0;
    FIELD(bool, _isAds) = false;
};

using AttendanceList = std::list<AttendanceCheckUserData>;

namespace KxUserData {

// Gives every calendar of the tables its record.
void ReloadAttendanceCheck();
AttendanceList& GetAttendanceCheckList();
AttendanceCheckUserData* GetAttendanceCheckData(ePassType type, int passId);

// Pays all days that are counted and not yet taken, shows them and saves.
void ReceiveAttendanceCheckReward(ePassType type, int passId);

}  // namespace KxUserData
}  // namespace game
