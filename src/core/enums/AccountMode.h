#pragma once

#include "engine/data/Enum.h"

namespace game {

// How the player has signed in; the preference "AccountMode" holds the number.
ENUM(eAccountMode, Guest, Google, Apple);

}  // namespace game
