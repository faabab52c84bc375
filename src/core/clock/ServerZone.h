#pragma once

#include "engine/base/DateTime.h"

namespace game::KxTimer {

// How far the server's clock is ahead of UTC, in which the service writes its dates.
constexpr engine::TimeSpan ServerZone = std::chrono::hours(9);

}  // namespace game::KxTimer
