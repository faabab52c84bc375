#pragma once

namespace game {

struct AttendanceCheckUserData;

// What a calendar's payment and its screen must agree on.
namespace KxUserData {

int LastDayDue(const AttendanceCheckUserData& track);
double RewardFactor(const AttendanceCheckUserData& track);

}  // namespace KxUserData
}  // namespace game
