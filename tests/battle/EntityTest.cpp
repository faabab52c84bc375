/*
 * Tests what actors of different kinds share: states, blows, speed, healing, death, a new life,
 * pushes and mana. A puppet does nothing by itself, so the hooks OnStep and OnAttack play its will
 * and count its blows. Where exact numbers are expected, Step moves the field on by physics steps
 * of 0.02 s.
 */
#include "battle/AnimationModul.h"
#include "battle/BattleTest.h"
#include "battle/MpBar.h"
#include "engine/figure/Figure.h"
#include "playerdata/KeyValueUserData.h"

namespace game {
namespace {

class EntityTest : public BattleTest {
protected:
    static Figure& FigureOf(const Entity& actor) { return actor.GetAnimationModul()->GetFigure(); }

    Puppet& Foe = AddEnemy();
};

TEST_F(EntityTest, ChangesItsStateOnlyWhenItMay) {
    Foe.SetAnimation(eState::Move);
    Run();
    // Asking for the state it is already in does not start it again, so the time goes on.
    Foe.SetAnimation(eState::Move);
    EXPECT_GT(FigureOf(Foe).StateTime(), 0);
    gameState.IsAllEntityStop = true;
    // While everything is stopped a plain change is refused and a forced one goes through.
    Foe.SetAnimation(eState::Attack);
    EXPECT_EQ(Foe.GetState(), eState::Move);
    Foe.SetAnimation(eState::WheelWind, true);
    gameState.IsAllEntityStop = false;
    // An ordinary request does not break off this state, even with the stop lifted.
    Foe.SetAnimation(eState::Idle);
    EXPECT_EQ(Foe.GetState(), eState::WheelWind);
    Foe.SetAnimation(eState::HeroOpening);
    EXPECT_EQ(FigureOf(Foe).StateName(), "Attack");
}

TEST_F(EntityTest, AMonsterStrikesOnceASecondAndAHeroAtItsAttackSpeed) {
    int blows = 0;
    Foe.OnStep = [&] { Foe.SetAnimation(eState::Attack); };
    Foe.OnAttack = [&] { ++blows, Foe.SetAnimation(eState::Idle); };
    // 500 steps are 10 s. The hook asks for an attack in each of them, yet a blow comes once a
    // second.
    Step(500);
    EXPECT_EQ(blows, 10);

    Foe.Become(eUnitType::Hero);
    Foe.Weapon = eWeaponType::bow;
    Foe.Stats.attack_speed = 200;
    // It no longer goes back to Idle, so the attack has to repeat by itself: 40 blows in 10 s,
    // four a second.
    Foe.OnAttack = [&] { ++blows; };
    FigureOf(Foe).StateSet = "hero";
    Foe.SetAnimation(eState::Attack, true);
    EXPECT_EQ(FigureOf(Foe).StateName(), "Attack_bow_0");
    Step(500);
    EXPECT_EQ(blows, 10 + 40);
}

TEST_F(EntityTest, HighSpeedsAreSoftenedAndSlowsNeverReverse) {
    Foe.Stats.move_speed = 18;
    EXPECT_EQ(Foe.GetMoveSpeed(), 11);
    // More than a full slow stops the puppet; without a floor it would walk backwards.
    Foe.Stats.slow = 150;
    EXPECT_EQ(Foe.GetMoveSpeed(), 0);
}

TEST_F(EntityTest, HealsTheLivingUpToTheirMaximum) {
    Foe.Stats.hp = 1005;
    Foe.SetHp(800);
    Foe.HealPer(10, true);
    // A negative heal is ignored. The ten percent before it gave 100, not 100.5, so parts of a
    // point are dropped.
    Foe.Heal(-50, false);
    EXPECT_EQ(Foe.GetHp(), 900);
    Foe.Heal(5000, false);
    EXPECT_EQ(Foe.GetHp(), 1005);
    Foe.SetHp(100);
    Foe.HealShare(0.02F);                 // a little less than two percent
    Foe.HealShare(0.01F + 0.01F * 4.0F);  // and than five
    // The shares round to 2 and 5 percent, which give 20 and 50 of 1005. Cut down to 1 and 4
    // percent they would give 10 and 40, and the hp would be 150.
    EXPECT_EQ(Foe.GetHp(), 170);
    Foe.ForceDeath();
    Foe.Heal(1, false);
    EXPECT_TRUE(Foe.IsDeath());
    // A maximum of zero must not be divided by.
    Foe.Stats.hp = 0;
    EXPECT_EQ(Foe.GetHpRate(), 0);
}

TEST_F(EntityTest, EveryKindOfDeathEndsInThePool) {
    Puppet& forced = AddEnemy();
    Puppet& plain = AddEnemy();
    Puppet& boss = AddEnemy({}, eUnitType::Boss);
    forced.CallBackDeath.Add(nullptr,
                             [](Entity*) { ADD_FAILURE() << "a forced death is no kill"; });
    gameState.IsAllEntityStop = true;
    forced.ForceDeath();
    Foe.Death(false);
    // Without effects a plain monster skips its death state and leaves at once, while a boss still
    // plays it.
    KxUserData::SetKeyValue("ShowFx", 0);
    plain.Death(false);
    boss.Death(false);
    EXPECT_EQ(Foe.GetState(), eState::Death);
    EXPECT_EQ(boss.GetState(), eState::Death);
    EXPECT_EQ(plain.GetState(), eState::Idle);
    EXPECT_EQ(forced.GetState(), eState::Idle);
    Run(0.875);
    // Foe and the boss are left, and their death ends between 0.875 and 1.25 s even though
    // everything is stopped.
    EXPECT_EQ(CountShown("Puppet"), 2);
    Run(0.375);
    EXPECT_EQ(CountShown("Puppet"), 0);
}

TEST_F(EntityTest, ANewLifeOwesNothingToTheLast) {
    // Takes any arguments, so that it fits callbacks of different kinds.
    const auto fail = [](auto...) { ADD_FAILURE() << "of the last life"; };
    Puppet& hero = Add(eTeamType::My, {}, eUnitType::Hero);
    KxEventHandler::CallHeroDeath.Add(nullptr, [&](Entity*) { Log.push_back("fallen"); });
    hero.ForceMove({5, 0, 0}, 1, fail);
    Buff(hero, "slow", "slow", 50, 9);
    hero.ForceDeath();
    // Added after the death, so it is Init that has to clear it before the blow below.
    hero.CallBackBeHit.Add(nullptr, fail);
    EXPECT_FALSE(hero.IsForceMoving());
    hero.Init();
    EXPECT_EQ(hero.GetState(), eState::Idle);
    EXPECT_EQ(hero.GetHp(), 1000);
    EXPECT_FALSE(hero.IsUpdateLock() || hero.IsCCState());
    hero.ForceMove({1, 1, 0}, 1);
    EXPECT_TRUE(hero.BeHit(Blow(Foe, 1000)));
    // Once for each death: this event is global, and its listener is not cleared with the hero's
    // own.
    EXPECT_EQ(Log, (Lines{"fallen", "fallen"}));
}

TEST_F(EntityTest, APushIsEvenAndStopsAtWalls) {
    // A push that gives way to another still calls back, at once.
    Foe.ForceMove({9, 9, 0}, 1, [&] { Log.push_back("replaced"); });
    Foe.ForceMove({5, 0, 0}, 0.1F, [&] {
        Foe.WallAt = 6.5F;
        Foe.ForceMove({9, 0, 0}, 0.1F, [&] { Log.push_back("arrived"); });
    });
    // From 1 it takes four steps to 5, and the fifth ends the push and starts the next from within
    // the callback. That one gets to 6 and is held, as 7 would lie beyond the wall at 6.5. It
    // still calls back in the end.
    for (const float x : {2, 3, 4, 5, 5, 6, 6, 6, 6, 6}) {
        Step();
        EXPECT_NEAR(Foe.GetPosition().X, x, 1e-3);
    }
    EXPECT_EQ(Log, (Lines{"replaced", "arrived"}));
}

TEST_F(EntityTest, ManaFillsUpToAMaximumOfThreeTerms) {
    Templates::Load("Mana.ui", "mp-bar #Mana");
    MpBar& bar = *Templates::Create("Mana").GetComponent<MpBar>();
    EXPECT_EQ(bar.GetMaxMp(), 1);
    bar.SetMaxMp(10);
    bar.SetAddMaxMp(-3);
    bar.SetMultiplyMaxMp(1.5F);
    bar.AddMp(8);
    EXPECT_FALSE(bar.IsMaxMp());
    bar.AddMp(3);
    // The maximum is (10 - 3) * 1.5 = 10.5, cut to 10, so 8 + 3 stops there.
    EXPECT_EQ(bar.GetMpCnt(), 10);
    bar.SetMultiplyMaxMp(0.2F);
    bar.AddMp(1);
    // A smaller maximum takes nothing away from the mana already there, but no more is added.
    EXPECT_EQ(bar.GetMpCnt(), 10);
    EXPECT_TRUE(bar.IsMaxMp());
}

}  // namespace
}  // namespace game
