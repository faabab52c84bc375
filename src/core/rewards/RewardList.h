#pragma once

#include <vector>

#include "core/rewards/Rewards.h"

namespace game::Utils {

// A table's reward as a list, which is empty when the text names none.
inline std::vector<RewardData> RewardsOf(std::string_view itemType, double count) {
    const std::optional<RewardData> reward = ReplaceRewardData(itemType, count);
    return reward ? std::vector{*reward} : std::vector<RewardData>();
}

}  // namespace game::Utils
