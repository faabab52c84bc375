#include "core/clock/GameDay.h"

#include "core/clock/KxTimer.h"
#include "core/online/Rankings.h"
#include "core/rules/Country.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserData.h"
#include "tables/OptionSpecData.h"

namespace game::Utils {
namespace {

using namespace std::chrono_literals;
using std::chrono::days;

constexpr int Monday = 1;
constexpr TimeSpan ResetHour = 5h;

// Both ends of a closed time still count as open.
constexpr TimeSpan DungeonsClose = 3h + 59min + 30s;
constexpr TimeSpan ArenasClose = 3h + 55min;
constexpr TimeSpan AllOpen = 5h + 1min;

std::string& LastReset() { return KxUserData::Mine().Data()._lastBackendResetDate; }

// Never `time` itself.
DateTime NextWeekday(DateTime time, int dayOfWeek, TimeSpan hour) {
    const DateTime candidate =
        DateOf(time) + days(FloorModulo(dayOfWeek - DayOfWeek(time), 7)) + hour;
    return candidate > time ? candidate : candidate + days(7);
}

bool IsClosedFrom(TimeSpan start) {
    const TimeSpan now = TimeOfDay(KxTimer::GetTime());
    return !HasCountryGroup() || (start < now && now < AllOpen);
}

}  // namespace

DateTime GetNext5HourDay() {
    return DateOf(ToDateTime(LastReset()) - ResetHour) + days(1) + ResetHour;
}

DateTime GetNext5HourWeek() {
    if (LastReset().empty() && KxTimer::IsKnown()) {
        LastReset() = KxTimer::ToStringTime();
        UpdateUserScore();
        UpdatePvpPetUserScore();
    }
    return NextWeekday(ToDateTime(LastReset()), Monday, ResetHour);
}

DateTime GetGuildDungeonEndDateTime() { return GetNext5HourWeek() - days(1) - 1h; }

TimeSpan NextWeekTimeSpan(int dayOfWeek, int addHour) {
    const DateTime now = KxTimer::GetTime();
    return NextWeekday(now, dayOfWeek, std::chrono::hours(addHour)) - now;
}

TimeSpan GetCristalRankRemainTime() { return NextWeekTimeSpan(Monday, 4); }

bool IsBetween4And5Hour() { return IsClosedFrom(DungeonsClose); }

bool CanEnterPVPBattle() {
    const OptionSpecData* option = KxSpecData::GetOption("pvp_can_not_enter");
    return !IsClosedFrom(option ? ParseTimeOfDay(option->desc2).value_or(ArenasClose)
                                : ArenasClose);
}

}  // namespace game::Utils
