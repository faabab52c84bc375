#pragma once

#include "engine/data/Enum.h"

namespace game {

// `min` and `max` only bound the three elements.
ENUM(eElemental, min, fire, water, grass, max);

// How an attack or a skill of a pet picks its targets.
ENUM(ePetTarget, none, my_team, other_team, near, far, many_hp, low_hp, weak_near, weak_far,
     weak_low_hp, weak_many_hp, self);

ENUM(ePetSkill, none, attack, buff, debuff);
ENUM(ePetSynergy, none, stat);

}  // namespace game
