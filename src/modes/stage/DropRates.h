#pragma once

#include <string>
#include <vector>

#include "core/rewards/RewardData.h"

namespace game {

// The item of a list of `CellDropRate`.
struct DropRate {
    RewardData Reward;
    std::string Chance{};  // and on a second line what the hero's stats add
};

std::vector<DropRate> GetDropRates(int stage);  // its experience, then its drops

}  // namespace game
