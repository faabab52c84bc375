#pragma once

#include "game/dev/worth/Yields.h"

namespace game {

// The same yields as the mean of a real fight, with all that it sets off: first against the stage's
// monsters, then against a boss; hale, and then wounded. What no formula tells is counted.
Yields MeasureFight();

}  // namespace game
