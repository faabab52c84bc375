#pragma once

#include "game/dev/worth/Yields.h"

namespace game {

// How many monsters a use of the skill hushes where they come as on any day: from afar, and each
// falls at a blow. So it shows what reaches farther; in a fight all soon crowd about him.
Yields MeasureHunt(int skill, int seed);

// How many of those it hushes whom no blow can finish: at less than half of their health, or at a
// little more than he hushes without it.
Yields MeasureMercy(int skill, int seed, bool isAtHalf);

}  // namespace game
