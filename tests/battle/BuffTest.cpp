/*
 * Puts buffs on one enemy puppet with 1000 hp and checks how they stack, renew, tick and end. Each
 * test lets time run between the buffs, and the effects shown on the puppet must come and go with
 * its state.
 */
#include "battle/BattleTest.h"

namespace game {
namespace {

class BuffTest : public BattleTest {
protected:
    Puppet& Foe = AddEnemy();
};

TEST_F(BuffTest, StacksToItsLimitAndEndsAfterTheLastStack) {
    for (const double value : {5, 5, 7}) {
        Run(0.5);
        Buff(Foe, "rage", "attack_speed", value, 1, 2);
    }
    Buff(Foe, "rage", "evasion", 1, 9, 9);
    Run(0.875);
    // Two stacks count, each at the latest value: 2 * 7 = 14. The later buff of the same name with
    // another key changed nothing, neither the evasion nor the end.
    EXPECT_EQ(Foe.Stats.attack_speed, 14);
    EXPECT_EQ(Foe.Stats.evasion, 0);
    EXPECT_TRUE(Foe.FindBuff("rage")->IsMaxCount());
    Run(0.25);
    EXPECT_EQ(Foe.Stats.attack_speed, 0);
    EXPECT_EQ(Foe.FindBuff("rage"), nullptr);
}

TEST_F(BuffTest, OnlyAForcedStunHoldsABoss) {
    Foe.Become(eUnitType::Boss);
    Buff(Foe, "a", "stun", 1, 1);
    // Zero seconds is no stun, forced or not.
    Buff(Foe, "b", "force_stun", 1, 0);
    EXPECT_FALSE(Foe.IsStun());
    Buff(Foe, "c", "force_stun", 1, 1);
    EXPECT_TRUE(Foe.IsStun());
    EXPECT_EQ(CountShown("FX_Stun"), 1);
    KxEventHandler::CallRemoveBuffNesting(&Foe, "c");
    EXPECT_EQ(CountShown("FX_Stun"), 0);
}

TEST_F(BuffTest, AnotherOfItsNameStartsItsTimeAnew) {
    Buff(Foe, "stun", "stun", 1, 1);
    Run(0.5);
    Buff(Foe, "stun", "stun", 1, 1);
    Run(0.75);
    // 1.25 s after the first stun, which alone would have ended at 1 s.
    EXPECT_TRUE(Foe.IsStun());
    Buff(Foe, "stun", "stun", 1, 0.25);
    Run(0.5);
    EXPECT_FALSE(Foe.IsStun());
}

TEST_F(BuffTest, AnAilmentLeavesNoCrumbs) {
    // In doubles 0.1 + 0.2 - 0.1 - 0.2 is not quite zero, and such a rest must not keep the
    // blindness on.
    Buff(Foe, "a", "blind", 0.1, 0.5);
    Buff(Foe, "b", "blind", 0.2, 1);
    EXPECT_EQ(CountShown("FX_Blind"), 1);
    Run(1.25);
    EXPECT_FALSE(Foe.IsCCState());
    EXPECT_EQ(CountShown("FX_Blind"), 0);
}

TEST_F(BuffTest, BurnsOnceASecondUntilTheEndOrDeath) {
    const HitInfo tick = Blow(Add(eTeamType::My), 300);
    Buff(Foe, "fire", "dot", 1, 2.5, 1, &tick);
    Run(4);
    // 2.5 s hold two ticks: 1000 - 2 * 300 = 400.
    EXPECT_EQ(Foe.GetHp(), 400);
    Buff(Foe, "fire", "dot", 1, 9, 1, &tick);
    Buff(Foe, "weak", "weakening", 50, 9);
    // Time for one tick. Its plain 300 would leave 100, so the weakening has to make it deadly.
    Run(1.125);
    EXPECT_TRUE(Foe.IsDeath());
    EXPECT_FALSE(Foe.IsCCState());
    EXPECT_EQ(CountShown("FX_Weakening"), 0);
}

TEST_F(BuffTest, ABurnTicksForEachOfItsSeconds) {
    const HitInfo tick = Blow(Add(eTeamType::My), 100);
    Buff(Foe, "fire", "dot", 1, 5, 1, &tick);
    // Frames of 1/60 s do not add up to whole seconds exactly, and the fifth tick falls on the
    // very end of the burn. It must not be lost.
    for (int frame = 0; frame < 6 * 60; ++frame) Scene::RunFrame(1 / 60.0);
    EXPECT_EQ(Foe.GetHp(), 500);
}

TEST_F(BuffTest, MoreHpKeepsTheRateAndNeverKills) {
    Foe.SetHp(535);
    Buff(Foe, "big", "hp_per", 100, 1);
    // The rate is kept in whole percents: 53.5 becomes 54, and 54 percent of 2000 is 1080.
    EXPECT_EQ(Foe.GetHp(), 1080);
    Foe.SetHp(5);
    Run(1.25);
    // 5 of 2000 rounds to no percent at all, so the hp is held at 1 when the maximum shrinks.
    EXPECT_EQ(Foe.GetHp(), 1);
}

TEST_F(BuffTest, FrostLastsFromItsLatestStart) {
    Foe.SetFreeze(true, 1);
    Run(0.75);
    Foe.SetFreeze(true, 1);
    // 1.5 s after the first start but 0.75 s after the second, which alone counts.
    Run(0.75);
    EXPECT_TRUE(Foe.IsFreeze());
    EXPECT_EQ(CountShown("FX_Freeze"), 1);
    Run(0.5);
    EXPECT_FALSE(Foe.IsFreeze());
    EXPECT_EQ(CountShown("FX_Freeze"), 0);
}

}  // namespace
}  // namespace game
