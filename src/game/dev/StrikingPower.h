#pragma once

namespace game {

// The hero's combat power but for the share of his hp. By this the stand-in compares what he wears.
double GetStrikingPower();

}  // namespace game
