#pragma once

#include "core/enums/StageType.h"

namespace game::Utils {

// How often a day an advert lets the player in.
int GetDungeonAdsMaxCnt(eStageType dungeon);

// Which guild dungeon is open in a week; `None` when the options do not say.
eStageType GetGuildDungeonWeekType(int weekNumber);

// Both are 0 for a player without a guild.
double GetGuildDungeonTotalWeakDamageBonusMul();
double GetGuildDungeonTotalWeakAtkDownBonusMul();

// The wave, from 1, that so many kills reach.
int ToTranscendDungeonWave(int score);

}  // namespace game::Utils
