#pragma once

#include "engine/data/Enum.h"

namespace game {

// The tiers of the hero arena, from the lowest. The names are parts of option and text keys.
ENUM(eTier, none, bronze5, bronze4, bronze3, bronze2, bronze1, silver5, silver4, silver3, silver2,
     silver1, gold5, gold4, gold3, gold2, gold1, platinum5, platinum4, platinum3, platinum2,
     platinum1, diamond5, diamond4, diamond3, diamond2, diamond1, challenger5, challenger4,
     challenger3, challenger2, challenger1, _max);

// The pet arena has the same tiers, with scores and rewards of its own.
ENUM(ePvpPetTier, none, bronze5, bronze4, bronze3, bronze2, bronze1, silver5, silver4, silver3,
     silver2, silver1, gold5, gold4, gold3, gold2, gold1, platinum5, platinum4, platinum3,
     platinum2, platinum1, diamond5, diamond4, diamond3, diamond2, diamond1, challenger5,
     challenger4, challenger3, challenger2, challenger1, _max);

}  // namespace game
