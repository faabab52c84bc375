#pragma once

#include "engine/data/Enum.h"

namespace game {

ENUM(eWeaponType, dagger, bow);

ENUM(eEquipmentType, dagger, bow, ring, necklace);

// The tabs under which skills are kept.
ENUM(eSkillType, dagger, bow, passive);

}  // namespace game
