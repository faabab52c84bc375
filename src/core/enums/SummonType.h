#pragma once

#include "engine/data/Enum.h"

namespace game {

// The names are parts of option keys, log tags and red-dot paths.
ENUM(eSummonType, equipment, skill, card, altar, pet_char);

}  // namespace game
