/*
 * Runs the same wave of three monsters again and again until a whole wave, from spawning to the
 * last death, allocates nothing.
 */
#include "Allocations.h"
#include "battle/HeroTest.h"

namespace game {

using SpawnCostTest = HeroTest;

TEST_F(SpawnCostTest, MonstersComeFightAndFallWithoutAllocatingOnceThePoolsAreWarm) {
    StageMonsterSpecData row;
    row.monster_hp = 60;
    const auto wave = [&] {
        for (const float x : {-4.0F, 3.0F, 6.0F}) Enemy::Spawn("EnemyDewSlime", row, {x, 1, 0});
        for (int step = 0; step < 120; ++step) Scene::RunFrame(0.1);
        EXPECT_TRUE(KxEntity::GetEnemyList().empty());
    };
    std::size_t allocations = AllocationsOf(wave);
    EXPECT_GT(allocations, 0U);
    // Pools may grow over several waves, so up to 100 are allowed before the count must be zero.
    for (int round = 0; round < 100 && allocations > 0; ++round) allocations = AllocationsOf(wave);
    EXPECT_EQ(allocations, 0U);
}

}  // namespace game
