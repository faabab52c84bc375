#pragma once

#include <limits>

#include "Prelude.h"

namespace game {

// Plays in place of a person: twice a second it does one thing that a finger could do, and the same
// with and without a window.
namespace StandIn {

Routine Play(double seconds = std::numeric_limits<double>::infinity());

// Signs in and taps until the hero stands on the field; does nothing if he does.
Routine EnterGame();

}  // namespace StandIn

}  // namespace game
