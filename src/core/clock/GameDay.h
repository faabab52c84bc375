#pragma once

#include <functional>

#include "engine/base/DateTime.h"

// The calendar of the game, in server time.
namespace game::Utils {

// The first 05:00, and the first Monday 05:00, after the player's last reset. Ask for the week
// first: it gives a new player a last reset.
engine::DateTime GetNext5HourDay();
engine::DateTime GetNext5HourWeek();

// Sunday 04:00 before the next weekly reset.
engine::DateTime GetGuildDungeonEndDateTime();

// From now to the next such weekday (Sunday is 0) at that hour.
engine::TimeSpan NextWeekTimeSpan(int dayOfWeek, int addHour);
// From now to Monday 04:00.
engine::TimeSpan GetCristalRankRemainTime();

// Whether rankings are being settled, from 03:59:30 to 05:01:00. The arenas close earlier. Both are
// closed for a player without a country group.
bool IsBetween4And5Hour();
bool CanEnterPVPBattle();

}  // namespace game::Utils
