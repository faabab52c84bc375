#pragma once

#include "engine/app/Options.h"

namespace game::Gallery {

// The script of `--gallery` and `--inspect`. It prints each fault and one line of JSON; with faults
// the run fails.
void Run(const engine::Options& options);

}  // namespace game::Gallery
