#pragma once

#include <string>
#include <string_view>

#include "engine/base/DateTime.h"

namespace game::Utils {

// The two largest units in the player's language: "2d 0h", "3m 20s", "5s". Never below zero.
std::string ReplaceTimeLocalizedType1(engine::TimeSpan span);
// The same, but a negative span shows its signs.
std::string ReplaceTimeLocalizedType1_Dot2(engine::TimeSpan span);
// "26:03:04"
std::string ReplaceTimeLocalizedType2(engine::TimeSpan span);

// "3 hours ago" for a stored date; "" for none.
std::string DateAgoToString(std::string_view date);

}  // namespace game::Utils
