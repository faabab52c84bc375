#pragma once

#include "game/dev/worth/Yields.h"

namespace game {

// The same yields as the mean of a real fight, with all that it sets off: against the stage's
// monsters, then a crowd and a boss that no blow can end. Beside them stand those that no formula
// tells, such as what each kind of blow has dealt.
Yields MeasureFight(int seed);

}  // namespace game
