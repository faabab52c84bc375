#pragma once

#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

#include "core/rewards/RewardData.h"
#include "core/rewards/Rewards.h"

namespace game {

// The two cells in which a row names a reward.
struct RewardColumns {
    RewardColumns(std::string_view type, double count) : Type(type), Count(count) {}
    RewardColumns(std::string_view type, int count) : Type(type), Count(count) {}

    std::string_view Type;
    double Count;
};

// New rewards in the order of the columns, without those that name nothing. They are the caller's
// own, and random ones are drawn anew each time.
inline std::vector<RewardData> MakeRewards(std::initializer_list<RewardColumns> columns) {
    std::vector<RewardData> rewards;
    for (const auto& [type, count] : columns) {
        if (auto reward = Utils::ReplaceRewardData(type, count))
            rewards.push_back(std::move(*reward));
    }
    return rewards;
}

}  // namespace game
