#pragma once

#include <vector>

#include "core/rewards/RewardData.h"
#include "engine/object/Event.h"

namespace game {

// What the hero has earned at the best stage while the player was away.
struct OfflineReward {
    int Seconds = 0;  // that were counted
    int MaxSeconds = 0;
    int BatchSeconds = 0;
    int BatchKills = 0;
    double Kills = 0;
    double PackageKills = 0;  // on top of these
    std::vector<RewardData> Rewards;

    // Pays for the time since the last save, if it was long enough, and shows what was paid.
    static void Check();

    static inline engine::Event<const OfflineReward*> CallEarned;  // when it has been paid

    // The item that is worth some hours away; the advert's bonus is included.
    static void PayHours(double hours);

    // The share that an advert adds, and what that makes of a count.
    static double BonusFactor();
    static double BonusOf(double count);
};

}  // namespace game
