#pragma once

#include "growth/dice/DiceSource.h"

// How the stand-in plays a dice panel: he locks what is good, and rolls the rest while the dice
// last. If the panel has several sets, he then looks for the best lines in a second one.
namespace game::DiceFinger {

bool WantsToRoll(const DiceSource& dice);
bool WantsToGamble(const DiceSource& dice);  // for sources with several sets
int CountGood(const DiceSource& dice);
void Roll(const DiceSource& dice);  // a script, on a panel that shows this source

}  // namespace game::DiceFinger
