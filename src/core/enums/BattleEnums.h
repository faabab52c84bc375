#pragma once

#include "engine/data/Enum.h"

namespace game {

ENUM(eTeamType, My, Enemy, Pvp1, Pvp2, Pvp3);

ENUM(eUnitType, None, Boss, Hero, Clone, Npc, Pet, Doppelganger);

ENUM(eAttackType, None, Skill, NormalAttack, EnhanceAttack);

}  // namespace game
