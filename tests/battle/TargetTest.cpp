/*
 * Checks who is chosen as a target and whom a hitbox hurts, with puppets that act only as a test
 * tells them. The fixture puts one ally at the origin, tests add opponents around it, and steps or
 * frames let the registry, the reach of the ally and the hitboxes catch up. Expected health
 * follows from a blow of 100 that doubles against a lone target, taken from puppets that begin
 * with 1000.
 */
#include "battle/AtkColl.h"
#include "battle/BattleTest.h"
#include "battle/ColliderAttack.h"
#include "core/enums/StageType.h"

namespace game {
namespace {

class TargetTest : public BattleTest {
protected:
    ColliderAttack& Hitbox(AreaAttack attack) {
        HitInfo hit = Blow(Ally, 100);
        hit._soloAddDamageMultiply = 2;
        attack.Radius = 1;
        return *ColliderAttack::CreateCollider(&Ally, hit, {10, 0, 0}, std::move(attack));
    }

    KxEntity& Registry = *KxEntity::ins;
    Puppet& Ally = Add(eTeamType::My);
};

TEST_F(TargetTest, TheNearestInRangeWinsAndOfEqualsTheEarlier) {
    Puppet& first = AddEnemy({5, 0});
    Puppet& second = AddEnemy({0, 5});
    // This one is nearest but switched off, and the clone below stands at the very origin; neither
    // may be chosen.
    AddEnemy({1, 0}).GetGameObject().SetActive(false);
    Puppet& far = Add(eTeamType::Pvp2, {7, 0});
    Add(eTeamType::Enemy, {}, eUnitType::Clone);
    // The range includes its edge: both foes are exactly 5 away, and 4.9 finds none.
    EXPECT_EQ(Registry.GetNearTarget(&Ally, {}, 5), &first);
    EXPECT_EQ(Registry.GetNearTarget(&Ally, {}, 4.9F), nullptr);
    EXPECT_EQ(Registry.GetNearTarget(&Ally, {}, 9, EntityList{&first}), &second);
    EXPECT_EQ(Registry.GetNearTargets({}, 5, &Ally), (EntityList{&first, &second}));
    // All three foes are within 99 of (8, 0), yet the one at distance 1 is expected.
    EXPECT_EQ(Registry.GetRandomTarget(&Ally, {8, 0, 0}, 99), &far);
    EXPECT_EQ(Registry.GetTarget(&Ally, {}, eTargetFindType::Near, 5), &first);
    EXPECT_EQ(Registry.GetTarget(&far), &Ally);
    Ally.SetPosition({-10000, 0, 0});
    EXPECT_EQ(Registry.GetTarget(&Ally), nullptr);

    Run(2.125);
    EXPECT_EQ(KxEntity::GetEnemyList().size(), 3U);
    Registry.EnemyAllKill();
    EXPECT_TRUE(first.IsDeath() && second.IsDeath() && far.IsDeath());
    EXPECT_TRUE(Registry.IsEnemyEmpty());
}

TEST_F(TargetTest, InTheArenaHeroesAimAtEachOther) {
    gameState.StageType = eStageType::Pvp;
    Puppet& mine = Add(eTeamType::My, {}, eUnitType::Hero);
    EXPECT_TRUE(Registry.IsEnemyEmpty());
    Puppet& rival = Add(eTeamType::Pvp1, {3, 0}, eUnitType::Hero);
    // This opponent is nearer than the rival but no hero, so it is passed over, as is the
    // fixture's ally on the other side.
    Add(eTeamType::Pvp1, {1, 0});
    EXPECT_EQ(Registry.GetAllTarget(&rival), EntityList{&mine});
    EXPECT_EQ(Registry.GetTarget(&mine), &rival);
}

TEST_F(TargetTest, WhoFollowsOneThatDiesInItsStepWaitsAPass) {
    Puppet& first = AddEnemy();
    // The death takes the first out while the pass is under way, so the one right behind it loses
    // its turn. It acts again in the second pass.
    first.OnStep = [&] { first.ForceDeath(); };
    AddEnemy().OnStep = [&] { Log.push_back("second"); };
    AddEnemy().OnStep = [&] { Log.push_back("third"); };
    Ally.OnStep = [&] { Log.push_back("ally"); };
    Step(2);
    EXPECT_EQ(Log, (Lines{"third", "ally", "second", "third", "ally"}));
}

TEST_F(TargetTest, AReachFollowsLivingOpponents) {
    Puppet& first = AddEnemy({1, 0});
    Puppet& second = AddEnemy({-1, 0});
    Add(eTeamType::My, {0.5F, 0});
    Step();
    EXPECT_EQ(Ally.GetTargetAtkColl(), &first);
    first.ForceDeath();
    // No step lies between the death and this query, so the dead must drop out at once.
    EXPECT_EQ(Ally.GetTargetAtkColl(), &second);
    second.SetPosition({-3, 0, 0});
    Step();
    EXPECT_FALSE(Ally.IsContainsEntity(&first) || Ally.IsContainsEntity(&second));
}

TEST_F(TargetTest, ABlowHitsOnceAndALoneTargetHarder) {
    Puppet& first = AddEnemy({10, 0});
    Hitbox({});
    Scene::RunFrame(0.2);
    EXPECT_EQ(first.GetHp(), 800);
    EXPECT_EQ(CountShown("ColliderAttack"), 0);

    // Two foes are now in the radius of 1, so the blow is not doubled: the first goes from 800 to
    // 700 and the second, with 100, dies. For that one the kill is told before the hit.
    AddEnemy({10.5F, 0}).SetHp(100);
    Hitbox({.OnKill = [&] { Log.push_back("kill"); },
            .OnHit = [&](Entity*) { Log.push_back("hit"); }});
    Run(1);
    EXPECT_EQ(first.GetHp(), 700);
    EXPECT_EQ(Log, (Lines{"hit", "kill", "hit"}));
}

TEST_F(TargetTest, ALastingHitboxRepeatsForThoseWhoStay) {
    Puppet& foe = AddEnemy({10, 0});
    Hitbox({.Repeats = true, .Interval = 1});
    Step(75);
    // Two hits of 200 have landed: one at once and one after the interval.
    EXPECT_EQ(foe.GetHp(), 600);
    foe.SetPosition({20, 0, 0});
    Step(10);
    foe.SetPosition({10, 0, 0});
    Step(45);
    EXPECT_EQ(foe.GetHp(), 400) << "the interval begins anew";
    foe.SetPosition({20, 0, 0});
    Run(17);
    EXPECT_EQ(foe.GetHp(), 400);
    EXPECT_EQ(CountShown("ColliderAttack"), 1);
    Run(1);
    EXPECT_EQ(CountShown("ColliderAttack"), 0);
}

TEST_F(TargetTest, ANewAttackForgetsTheTimersOfTheLast) {
    Puppet& foe = AddEnemy({10, 0});
    ColliderAttack& hitbox = Hitbox({.Repeats = true, .Interval = 0.1F});
    Step(2);
    // The foe was hit a moment ago, but a new attack strikes without waiting: 1000 - 200 - 10 - 1
    // = 789. These blows carry no bonus for a lone target.
    hitbox.Attack(&Ally, Blow(Ally, 10), {});
    Step(2);
    hitbox.Attack(&Ally, Blow(Ally, 1), {.IsKept = true});
    Run(1);
    EXPECT_EQ(foe.GetHp(), 789);
    EXPECT_EQ(CountShown("ColliderAttack"), 1);
}

}  // namespace
}  // namespace game
