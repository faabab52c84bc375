#pragma once

#include "Prelude.h"

// Quick ways to a point of the game, for commands, benches and tests.
namespace game::Shortcuts {

void SkipTutorials();

// Signs in if need be, without a word from Nodkin, and ends when the mode has started.
Routine ReachFight();

}  // namespace game::Shortcuts
