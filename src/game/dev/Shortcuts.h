#pragma once

#include "Prelude.h"

// Quick ways to a point of the game, for commands, benches and tests.
namespace game::Shortcuts {

void SkipTutorials();
void SkipOffers();  // neither the limited packages nor the two-day pack will come

// Signs in if need be, without a word from Nodkin, and ends when the mode has started.
Routine ReachFight();
// The same from the title screen; in the game it changes nothing.
Routine EnsureGame();

}  // namespace game::Shortcuts
