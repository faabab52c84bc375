#pragma once

#include <functional>
#include <string>

#include "engine/base/DateTime.h"

// The server's clock, which every reset, cool-down and countdown reads: the device's own is never
// trusted. Its time is UTC plus nine hours. It lives across scenes.
namespace game::KxTimer {

// Asks the backend for the time, as soon as no loading overlay is in the way. With `isAppPause`
// (at the start and on a return from the background) the game waits behind the overlay until an
// answer comes. `done` runs after the next success. From its first call on, the clock does this by
// itself on every return from the background.
void TimeCheck(bool isAppPause, std::function<void()> done = {});

// The minimum date until the first answer.
engine::DateTime GetTime();
// At once, or when the request that is under way has succeeded.
void GetTime(std::function<void(engine::DateTime)> receiver);

bool IsKnown();
bool IsWakingUp();    // the check after a start or a return has not succeeded yet
bool IsNetworking();  // a request is under way, or waits for the player to try again

std::string ToStringTime();         // "2024-05-01 10:00:00"
std::string ToStringDayFromYear();  // "2024-05-01"

// Weeks begin on Monday at 05:00; week 0 began on 2 October 2023.
int GetNowWeekNumber();

// Takes this as the server's time, as an answer would, but starts no ticks.
void SetTime(engine::DateTime now);
// Forgets the time, the ticks and all who wait.
void Reset();

}  // namespace game::KxTimer
