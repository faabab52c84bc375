#pragma once

#include "engine/data/Enum.h"

namespace game {

// The battle modes.
ENUM(eStageType, None, Stage, StageBoss, DungeonCrystal, DungeonGold, DungeonEq, DungeonCard,
     DungeonTower, Pvp, GuildDungeonEnhance, GuildDungeonActive, GuildDungeonBuff, PvpPet,
     DungeonSkill, DungeonTranscend);

}  // namespace game
