#pragma once

#include "engine/app/Options.h"

namespace game::Worth {

// The script of `--worth`: gives the players of some days each thing that they can buy, or its next
// step, and prints what that changed beside what its text promises. Things that change less than a
// tenth of that, at an age in which they are bought, are faults, and with faults the run fails. Of
// "other" things, which he does not buy then, only the formulas tell. The last line is JSON: for
// each thing and day what was promised, what came and in what, and whether that is a fault.
//
// `--only rune/16/154` tells all that one thing changes.
void Run(const engine::Options& options);

}  // namespace game::Worth
