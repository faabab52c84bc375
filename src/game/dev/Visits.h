#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Prelude.h"
#include "engine/base/DateTime.h"
#include "engine/data/JsonValue.h"
#include "engine/dev/Ignored.h"

// The days of a player who comes four times a day: at 07:00, 12:00, 18:00 and 22:00 server time.
namespace game::Visits {

constexpr double OrdinarySeconds = 600;

// A script that begins with a visit at once, unless it is late in the evening. It prints a line of
// JSON for each day, then the sum. In each visit he does his errands and stays for `seconds`. With
// a folder, some players are kept there as `Days::Keep` does.
void Live(int days, double seconds = OrdinarySeconds, const std::string& keep = "");

// One more figure for each of these lines or for the sum alone, from beside what it is about:
//   const bool hasFigure = Visits::AddFigure("guild_level", [] { return GuildLevel(); });
#ifdef RELEASE
constexpr bool AddFigure(Ignored, Ignored) { return true; }
constexpr bool AddToSum(Ignored, Ignored) { return true; }
#else
bool AddFigure(std::string name, std::function<JsonValue()> read);
bool AddToSum(std::string name, std::function<JsonValue()> read);
#endif

// What figures are made of. The median of nothing is null.
double Rounded(double value);
JsonValue Median(std::vector<double> values);

DateTime Arrival();  // when the player made his account; days count from 1 on that date

inline Event<> CallBegun;        // the hero stands on the field; figures begin to watch
inline Event<int> CallDayLived;  // after a day's last visit, with its number

}  // namespace game::Visits
