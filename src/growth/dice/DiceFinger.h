#pragma once

#include "growth/dice/DiceSource.h"

// How the stand-in plays a dice panel: he locks what is good, and rolls the rest while the dice
// last. If the panel has several sets, he rolls in a second one, and goes on with the set that he
// strikes harder with.
namespace game::DiceFinger {

bool WantsToRoll(const DiceSource& dice, double atLeast = 5);  // so many rolls are worth a visit
bool WantsToGamble(const DiceSource& dice);                    // so rich that only the best will do
int CountGood(const DiceSource& dice);

// Scripts, on a panel that shows this source. The first is done as soon as a line has become good.
void RollForOneLine(const DiceSource& dice);
// What is not in use may be rolled away.
void Roll(const DiceSource& dice, bool isInUse = true);

}  // namespace game::DiceFinger
