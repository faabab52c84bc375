#pragma once

#include <string>

namespace game {

struct DungeonRewardSpecData;

// The percents that a guild boss takes in addition from the kind of hit to which it is weak.
double GetWeaknessPercent(const DungeonRewardSpecData& level);

// "Weak point: Power Attack Damage +200%", with what the guild adds in brackets.
std::string GetWeaknessText(const DungeonRewardSpecData& level);

}  // namespace game
