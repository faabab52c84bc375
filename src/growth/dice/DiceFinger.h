#pragma once

#include "growth/dice/DiceSource.h"

// How the stand-in plays a dice panel: he locks what is good, and rolls the rest while the dice
// last.
namespace game::DiceFinger {

bool WantsToRoll(const DiceSource& dice);
void Roll(const DiceSource& dice);  // a script, on a panel that shows this source

}  // namespace game::DiceFinger
