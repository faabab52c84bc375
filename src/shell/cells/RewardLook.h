#pragma once

#include "core/rewards/RewardData.h"
#include "shell/cells/ItemTile.h"

namespace game {

// How a reward shows in a cell.
struct RewardLook {
    ItemLook Item;
    std::string Upper{};    // a small label that tells tickets and materials apart
    std::string Caption{};  // below the picture

    static RewardLook Of(const RewardData& reward);
    // "x1,200" or "x3.4A"; for some kinds words in its place, or nothing. A narrow cell has room
    // for fewer fractions.
    static std::string CountOf(const RewardData& reward, bool isNarrow = false);
};

// How a rare find is kept back: the better it is, the longer the wait and the larger its light.
struct Suspense {
    double Seconds;
    const char* Sound;  // builds up for that long
    std::string Flash;
    float FlashSize;

    static Suspense Of(std::string_view grade);  // those below A count as A
};

}  // namespace game
