#pragma once

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "game/PowerCutTest.h"
#include "stats/Stat.h"

namespace game {

// For what the player grows in a screen and then feels in the fight.
class GrowthTest : public PowerCutTest {
protected:
    static void Give(eItemType kind, double count) { Wallet::Receive(kind, count, "", true); }

    // Without what a skill adds for seconds.
    static const Stat& Lasting() { return KxEntity::GetHeroEntity()->GetBaseStats(); }

    static double StatOf(std::string_view key, const Stat& stats = Lasting()) {
        return stats.Get(Stat::FindAddKey(key).value());
    }

    // After the steps the stat that they answer is higher in the fight, and as high after a
    // restart.
    static void ExpectGrowth(const std::function<std::string()>& steps) {
        const Stat before = Lasting();
        const std::string key = steps();
        Finger::BackToField();
        const double after = StatOf(key);
        EXPECT_GT(after, StatOf(key, before)) << key;
        Restart();
        EXPECT_EQ(StatOf(key), after) << key;
    }
};

}  // namespace game
