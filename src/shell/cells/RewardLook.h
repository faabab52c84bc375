#pragma once

#include "core/rewards/RewardData.h"
#include "shell/cells/ItemTile.h"

namespace game {

// How a reward shows in a cell.
struct RewardLook {
    ItemLook Item;
    std::string Upper{};    // a small label that tells tickets and materials apart
    std::string Caption{};  // below the picture

    static double SuspenseOf(std::string_view grade);  // seconds for which a rare find is kept back
    static RewardLook Of(const RewardData& reward);
    // "x1,200" or "x3.4A"; for some kinds words in its place, or nothing.
    static std::string CountOf(const RewardData& reward);
};

}  // namespace game
