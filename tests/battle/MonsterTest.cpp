/*
 * Lets real monsters and bosses live on a small field and watches how they walk, strike, enter,
 * die and return to their pools. Their opponent is a Scarecrow that counts the blows it takes. The
 * constructor builds the field and collects reported deaths by name; tests then spawn from the
 * shared Row and let time run. Many waits are chosen to end just before or just after an expected
 * moment, so changing a speed or a duration can shift several of them.
 */
#include "MonsterTest.h"

#include "battle/AnimationModul.h"
#include "core/pools/KxPool.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Figure.h"
#include "game/stage/MapStage.h"

namespace game {

// The template text below names Scarecrow as a component of the hero.
COMPONENT(Scarecrow);

MonsterTest::MonsterTest() {
    // The camp stands at (8, 0) and its members are placed relative to it, so they appear at (9,
    // 1) and (9, -1).
    Templates::Load("MonsterTest.ui", R"(
object #MonsterField
  Pathfinder
  actor #Hero model=hero weight=1000 Scarecrow _unitType=Hero

object #CampMap MapStage _camColor=ffffff
  object #_tsHeroPos
  object #_tsBossPos
  object #SummonPos at=4,0
  object #SummonPos at=-4,0
  object EnemySummonGroup _isHitWakeUp Collider isarea radius=2 at=8,0
    EnemyDewSlime at=1,1
    EnemyAcornGuard at=1,-1
)");
    Hero = Templates::Create("MonsterField").GetComponentInChildren<Scarecrow>();
    KxEntity::ins->SetHero(Hero.Get());
    Hero->Init();
    Row.monster_hp = 1000;
    Row.monster_atk = 10;
    Row.boss_monster_hp = 5000;
    // A forced death is marked with "!", so a single comparison checks names, order and manner.
    KxEventHandler::CallEnemyDeath.Add(Hero.Get(), [this](Enemy* enemy, bool isForced) {
        Deaths.push_back(enemy->GetGameObject().Name + (isForced ? "!" : ""));
    });
}

TEST_F(MonsterTest, WalksUpAndStrikesOnceASecond) {
    Enemy& slime = Spawn("EnemyDewSlime", {5, 0.25F});
    Run(2);
    EXPECT_NEAR(slime.GetPosition().X, 5 - 2 * 1.05, 0.05);
    EXPECT_EQ(slime.GetDirection(), -1);
    EXPECT_EQ(Hero->Hits, 0);
    // At 1.05 a second the slime is at 2.9 after two seconds and needs about 1.1 more to reach
    // 1.73. The five seconds after that hold one blow each.
    Run(1.125 + 5);
    EXPECT_NEAR(slime.GetPosition().X, 1.73, 0.03);
    EXPECT_EQ(Hero->Hits, 5);
}

TEST_F(MonsterTest, MissesWhoeverIsOutOfReachWhenTheSwingLands) {
    Enemy& slime = Spawn("EnemyDewSlime", {1.75F, 0});
    EXPECT_FALSE(slime.IsAttack());
    Run(0.125);
    EXPECT_EQ(slime.GetState(), eState::Attack);
    // He leaves after the swing has begun, so a blow decided at its start would still hit him.
    Hero->SetPosition({-5, 0, 0});
    Run(1.25);
    EXPECT_EQ(Hero->Hits, 0);
    EXPECT_EQ(slime.GetState(), eState::Move);
}

TEST_F(MonsterTest, StandsStillWhileHeldButCanBePushed) {
    Enemy& sleeper = Spawn("EnemyDewSlime", {5, 2});
    Enemy& stunned = Spawn("EnemyDewSlime", {5, -2});
    sleeper.SetSleep(true);
    stunned.SetAddValueByKey("stun", 1);
    // Doubling the position pushes each from x = 5 to x = 10. A monster that walked during the
    // rest of the second would be well outside the tolerance of 0.01.
    for (Enemy* held : {&sleeper, &stunned}) held->ForceMove(held->GetPosition() * 2, 0.1F);
    Run(1);
    EXPECT_NEAR(sleeper.GetPosition().X, 10, 0.01);
    EXPECT_NEAR(stunned.GetPosition().X, 10, 0.01);
}

TEST_F(MonsterTest, EveryMonsterAndBossFightsDiesAndReturnsToItsPool) {
    int fighters = 0;
    for (const std::string& name : Templates::NamesWith("Pooled")) {
        if (!name.starts_with("Enemy") && !name.starts_with("Boss")) continue;
        if (name == "BossCrystal") continue;  // it is only a target
        if (Contains(name, "_")) continue;    // an effect of a boss
        SCOPED_TRACE(name);
        ++fighters;
        Hero->Hits = 0;
        Hero->SetPosition({});
        // Bosses begin with the field stopped, because their entrance is what releases it.
        gameState.IsAllEntityStop = name.starts_with("Boss");
        const Ref<Enemy> enemy = &Spawn(name, {3, 0});
        EXPECT_EQ(enemy->GetHp(), name.starts_with("Boss") ? 5000 : 1000);
        // Long enough for the slower entrances, which take more than three seconds, and for a
        // first blow after them.
        Run(7);
        EXPECT_GT(Hero->Hits, 0);
        // A monster may already be gone by now, so only one that is still active is killed here.
        if (enemy->GetGameObject().IsActive()) enemy->Death(false);
        Run(2);
        EXPECT_EQ(CountShown(name), 0);
        EXPECT_TRUE(KxEntity::ins->IsEnemyEmpty());
    }
    // Keeps the test from passing without having tried anything, should the name filters stop
    // matching.
    EXPECT_GE(fighters, 80);
}

TEST_F(MonsterTest, OnlyTheEnemyTeamReportsItsDeaths) {
    Spawn("EnemyDewSlime", {5, 0}).Death(false);
    Spawn("EnemyWheelSnail", {5, 0}).ForceDeath();
    Enemy& ally = Spawn("EnemyTulipMouse", {5, 0});
    ally.SetTeamType(eTeamType::My);
    ally.Death(false);
    EXPECT_EQ(Deaths, (Lines{"EnemyDewSlime", "EnemyWheelSnail!"}));
}

TEST_F(MonsterTest, AKilledBomberHurtsAllAroundIsNoKillAndCanComeBack) {
    Enemy& near = Spawn("EnemyDewSlime", {4, 0});
    Enemy& far = Spawn("EnemyDewSlime", {8, 0});
    for (int life = 1; life <= 2; ++life) {
        // Both are put back for the second life, since the slime walks towards the hero in the
        // meantime.
        Hero->SetPosition({});
        near.SetPosition({4, 0, 0});
        Enemy& bomber = Spawn("EnemyPuffClock", {2.4F, 0});
        // Checked in both lives, so a size left over from the first blast would be noticed in the
        // second.
        EXPECT_LT(bomber.GetCircleCollSize(), 1);
        HitInfo blow = Hero->GetHitInfo(0, NoWeapon, eAttackType::NormalAttack);
        blow._damage = 5000;
        EXPECT_TRUE(bomber.BeHit(blow));
        EXPECT_FALSE(bomber.BeHit(blow));  // one death a life
        Run(0.5);
        EXPECT_EQ(Hero->Hits, life);
        EXPECT_EQ(CountShown("EnemyPuffClock"), 0);
    }
    EXPECT_LT(near.GetHp(), 1000);
    EXPECT_EQ(far.GetHp(), 1000);
    // The bomber's own deaths are not reported, and the slime nearby was hurt but not killed.
    EXPECT_EQ(Deaths, Lines());
}

TEST_F(MonsterTest, ABomberGoesQuietlyWhenItsMapCloses) {
    Spawn("EnemyPuffClock", {2, 1});
    // One bomber is idle and the other has already begun its attack; neither may go off when all
    // are removed.
    Spawn("EnemyPuffClock", {2, -1}).Attack();
    KxEntity::ins->EnemyAllKill();
    Run(2);
    EXPECT_EQ(Hero->Hits, 0);
    EXPECT_EQ(CountShown("EnemyPuffClock"), 0);
}

TEST_F(MonsterTest, ADasherRushesOnceAndThenRests) {
    Enemy& snail = Spawn("EnemyWheelSnail", {4.4F, 0.25F});
    Run(0.375);
    EXPECT_TRUE(snail.IsAttack());
    // The hero is moved to the other side during the rush. Afterwards the speed must be back at
    // its normal 1.05 and no second rush under way.
    Hero->SetPosition({-2.5F, 0, 0});
    Run(1.5);
    EXPECT_FLOAT_EQ(snail.GetMoveSpeed(), 1.05F);
    EXPECT_FALSE(snail.IsAttack());
}

TEST_F(MonsterTest, AThrowerKeepsThrowingFromAfarAndHitsItsFellowsToo) {
    Enemy& mouse = Spawn("EnemyTulipMouse", {1, 0});
    Run(1);
    EXPECT_EQ(Hero->Hits, 1);
    // Seven units from the mouse, which still has to hit him from where it stands.
    Hero->SetPosition({-6, 0, 0});
    Enemy& bystander = Spawn("EnemyDewSlime", {-6, 1.2F});
    // Asleep, it stays beside the hero, where the bomb lands.
    bystander.SetSleep(true);
    Run(1.75);
    EXPECT_EQ(Hero->Hits, 2);
    EXPECT_LT(bystander.GetHp(), 1000);
    EXPECT_EQ(mouse.GetHp(), 1000);

    // Without a target it must stop throwing, and the bombs already thrown must be gone after
    // three seconds.
    mouse.SetTarget(nullptr);
    Run(3);
    EXPECT_EQ(CountShown("ProjectileBomb"), 0);
}

// Its bomb may still be on the way.
TEST_F(MonsterTest, AMonsterStrikesAsHardWhenItIsBackInItsPool) {
    Enemy& mouse = Spawn("EnemyTulipMouse", {3, 0});
    mouse.ForceDeath();
    Run(3);
    // Makes sure that the mouse really is back in its pool before its attack value is read.
    EXPECT_TRUE(mouse.GetGameObject().GetComponent<Pooled>()->IsIdle());
    EXPECT_EQ(mouse.GetStats().attack_damage, Row.monster_atk);
}

TEST_F(MonsterTest, TheFieldWaitsForTheEntranceOfABoss) {
    // Each boss with the seconds its entrance lasts. The field must still be stopped an eighth of
    // a second earlier and be released on time, together with the hp bar.
    const std::pair<std::string, double> entrances[] = {{"BossGhost", 0.2},
                                                        {"BossSlimeKing", 1.2},
                                                        {"BossSlimeDemon", 3.4},
                                                        {"BossMossStump", 2.2}};
    for (const auto& [name, seconds] : entrances) {
        SCOPED_TRACE(name);
        // Set again for each boss, because the one before has released the field.
        gameState.IsAllEntityStop = true;
        Enemy& boss = Spawn(name, {6, 0});
        Run(seconds - 0.125);
        EXPECT_TRUE(gameState.IsAllEntityStop);
        EXPECT_FALSE(boss.GetHpBarTransform().IsActive());
        Run(0.125);
        EXPECT_FALSE(gameState.IsAllEntityStop);
        EXPECT_TRUE(boss.GetHpBarTransform().IsActive());
        const GameObject* shadow = boss.GetGameObject().Find("Stance")->Find("Shadow");
        EXPECT_EQ(Color(shadow->GetComponent<Sprite>()->Tint).A, 1);
        boss.ForceDeath();
    }
}

TEST_F(MonsterTest, BothBossesThatGrowHaveBothForms) {
    for (const char* name : {"BossSlimeDemon", "BossNightcap"}) {
        const Figure& figure = Spawn(name, {6, 0}).GetAnimationModul()->GetFigure();
        EXPECT_EQ(figure.StateName(), "Small_Idle");
        Run(1.5);
        // Both names lead to the same state, so BossNightcap must have it as well.
        EXPECT_EQ(figure.StateName(), "SlimeDemon_Transform");
    }
}

TEST_F(MonsterTest, ABossThatDiesOnItsWayInLeavesTheStopToTheNextMode) {
    gameState.IsAllEntityStop = true;
    Enemy& boss = Spawn("BossSlimeDemon", {6, 0});
    Run();
    boss.ForceDeath();
    // The entrance would have ended after 3.4 seconds. Four seconds show that the dead boss no
    // longer releases the field.
    Run(4);
    EXPECT_TRUE(gameState.IsAllEntityStop);
    EXPECT_EQ(CountShown("BossSlimeDemon"), 0);
}

TEST_F(MonsterTest, ACampSleepsUntilTheHeroComesAndItsDeadReturnTogether) {
    const auto& map = *Templates::Create("CampMap").GetComponent<MapStage>();
    // A reference to the list of living enemies itself, so every later read shows its current
    // state.
    const EntityList& living = KxEntity::GetEnemyList();
    Run();
    ASSERT_EQ(living.size(), 2U);
    EXPECT_TRUE(living[0]->IsSleep());
    for (int death = 0; death < 2; ++death) {
        living[0]->Death(false);
        Run(1);
    }
    // With the second run of the loop this makes 5.875 seconds since the last death, and nobody is
    // back. At 6.125 both are, although the first died a second earlier.
    Run(4.875);
    EXPECT_TRUE(living.empty());
    Run(0.25);
    ASSERT_EQ(living.size(), 2U);
    EXPECT_EQ(living[1]->GetPosition(), (Vector3{9, -1, 0}));
    EXPECT_TRUE(living[1]->IsSleep());

    // 1.5 from the middle of the camp, inside its radius of 2.
    Hero->SetPosition({6.5F, 0, 0});
    Run();
    EXPECT_FALSE(living[1]->IsSleep());

    KxEventHandler::CallStopEnemySummon(true);
    living[0]->Death(false);
    // Longer than the usual six seconds, so only the stop can be keeping the dead member away.
    Run(8);
    EXPECT_EQ(living.size(), 1U);
    KxEventHandler::CallRestartEnemySummon(1);
    Run(1.125);
    EXPECT_EQ(living.size(), 2U);
    // The point lies left of the middle, so the summon position at -4 is nearer than the one at 4.
    EXPECT_EQ(map.GetBossPos({-0.5F, 3, 0}), (Vector3{-4, 0, 0}));
}

}  // namespace game
