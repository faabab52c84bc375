#pragma once

#include "game/dev/worth/Yields.h"

namespace game {

// The same yields as the mean of a real fight, with all that it sets off: against a crowd, then a
// boss. Their health does not depend on the blows, or a harder one would change the whole fight.
// Beside them stand yields that no formula tells, such as what each kind of blow has dealt.
Yields MeasureFight(int seed);

}  // namespace game
