#pragma once

namespace game {

// About how hard the hero strikes a boss by his lasting stats. By this the stand-in compares what
// he wears.
double GetStrikingPower();

}  // namespace game
