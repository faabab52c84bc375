#pragma once

#include "engine/app/Options.h"

namespace game::Worth {

// The script of `--worth`: gives the players of some days each thing that they can buy, or its next
// step, and prints what that changed beside what its text promises. Things that change less than a
// tenth of that, at an age in which they are bought, are faults, and with faults the run fails. Its
// last line is JSON: for each thing and day what was promised, what came, and the fault if any.
void Run(const engine::Options& options);

}  // namespace game::Worth
