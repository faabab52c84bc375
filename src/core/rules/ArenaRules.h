#pragma once

#include <span>
#include <string>
#include <vector>

#include "core/enums/Tier.h"
#include "core/rewards/RewardData.h"

namespace game {

struct RankItemData;

namespace Utils {

eTier GetPVPTier(double score);
ePvpPetTier GetPvpPetTier(double score);

// The lowest score of a tier.
double GetNeedTierScore(eTier tier);
double GetNeedTierScore(ePvpPetTier tier);

std::vector<RewardData> GetPVPTierRewards(eTier tier);
std::vector<RewardData> GetPvpPetTierRewards(ePvpPetTier tier);

std::string GetPVPTierName(eTier tier);
std::string GetPvpPetTierName(ePvpPetTier tier);

// The weight of an opponent who is so many levels below the player; -1 when the options end first.
int GetPvpLevelPoint(int levelDifference);
// Draws an opponent by `levelPoint`; null of none.
const RankItemData* GetPvpLevelPointToTarget(std::span<const RankItemData> candidates);

}  // namespace Utils
}  // namespace game
