#pragma once

namespace game {

class Enemy;
struct StageTally;

// Counts a kill for titles, quests and missions. On the stage it also pays experience and drops.
void RewardKill(const Enemy& enemy, StageTally& tally);

double GetDropPercent();  // the hero's chance of a drop, with all bonuses

// How many things a monster drops: one for each full 100 percent, and by chance one for the rest.
int RollDropCount(double addedPercent = 0);

}  // namespace game
