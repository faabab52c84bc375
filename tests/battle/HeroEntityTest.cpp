/*
 * Tests the hero as a whole: whom he goes for, how each weapon strikes, how he looks, what his
 * stats and masteries do, and the skills that work in the arena. Blows are read from Hits, and the
 * index in a hit tells which attack it came from. Tests that need exact counts pause him and call
 * Attack themselves; the others let him fight by himself. Arena tests first enter with a list of
 * skills and then put in a second hero, who fights with a record of his own.
 */
#include "battle/AtkColl.h"
#include "battle/HeroTest.h"
#include "engine/device/Application.h"
#include "engine/figure/Figure.h"
#include "engine/ui/widgets/Joystick.h"
#include "playerdata/arena/PVPUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/growth/WingUserData.h"

namespace game {
namespace {

class HeroEntityTest : public HeroTest {
protected:
    void TakeBow() { Hero->SetWeapon(static_cast<int>(eWeaponType::bow), true); }

    static void Steer(Vector2 way) {
        Joystick& stick = *Scene::Root().GetComponentInChildren<Joystick>();
        stick.OnPress({});
        // The stick stays pressed: a later call with no direction brings it back to the middle,
        // which lets him fight again.
        stick.OnDrag(way * 100);
    }

    // He stands still.
    HeroEntity& Opponent(Vector3 place) {
        // Created inactive, so that he is already a copy with his own team and record when he
        // wakes. The order matters, as he must not start out as the real hero.
        HeroEntity& copy = *Templates::Create("Hero", nullptr, false).GetComponent<HeroEntity>();
        copy._isRealHero = false;
        copy.SetTeamType(eTeamType::Pvp1);
        copy.SetUserData(&_opponent);
        copy.SetPosition(place);
        copy.GetGameObject().SetActive(true);
        copy.SetPause(true);
        _copy = &copy;
        return copy;
    }

    ~HeroEntityTest() override {
        if (!_copy) return;
        // The copy was given the address of _opponent, and the members go right after this body.
        // So he is destroyed first, and the Run lets that take effect.
        _copy->GetGameObject().Destroy();
        Run();
    }

private:
    UserDataEntity _opponent;
    Ref<HeroEntity> _copy;
};

TEST_F(HeroEntityTest, HeWalksToTheNearestMonsterAndStrikesAtHisAttackSpeed) {
    Run(0.5);
    EXPECT_EQ(Hero->GetState(), eState::Idle);
    // Further away than the other, so it must not be chosen.
    Dummy({-9, 0});
    Entity& near = Dummy({6, 0});
    Run(0.25);
    EXPECT_EQ(Hero->GetState(), eState::Move);
    Run(0.5);
    EXPECT_EQ(Hero->GetState(), eState::Attack);
    EXPECT_EQ(Hero->GetTarget(), &near);

    // Drops the blows struck on arrival, so that the 4 s are counted from here.
    Hits.clear();
    Run(4);
    EXPECT_EQ(Hits.size(), 4U) << "a new hero strikes once a second";
    EXPECT_EQ(Hits.front()._idx, HitInfo::NormalAttackIdx);
}

TEST_F(HeroEntityTest, AFullBarOfManaTurnsOneAttackIntoTheEnhancedOne) {
    Hero->SetTarget(&Dummy({1, 0}));
    const int count = Hero->_mpBar->GetMaxMp();
    // Each plain attack adds one mana, so as many as the bar holds fill it.
    for (int i = 0; i < count; ++i) Hero->Attack();
    EXPECT_TRUE(Hero->_mpBar->IsMaxMp());

    Hero->Attack();
    EXPECT_EQ(Hero->_mpBar->GetMpCnt(), 0);
    // The attack that emptied the bar is not among the plain ones, so their count has not grown.
    EXPECT_EQ(std::ranges::count(Hits, HitInfo::NormalAttackIdx, &HitInfo::_idx), count);
}

TEST_F(HeroEntityTest, WithoutAnEnhancedAttackEveryShotIsAPlainOne) {
    TakeBow();
    Hero->SetPause(true);
    Hero->SetTarget(&Dummy({5, 0}));
    for (int i = 0; i < 4; ++i) Hero->Attack();
    Run(0.5);
    EXPECT_EQ(Hits.size(), 4U);
}

TEST_F(HeroEntityTest, TheArcherShootsFromAfarAndHitsOnlyTheFirstInLine) {
    // Changes to the weapon he does not hold. The record has to follow, not just the figure.
    Hero->SetWeapon(HeroEntity::OtherWeapon, true);
    EXPECT_EQ(Record().GetWeaponType(), eWeaponType::bow);
    EXPECT_EQ(Find<Figure>(*Hero, "Figure").ModelName, "costume_1000");
    Entity& first = Dummy({5, 0});
    Dummy({7, 0});
    Run(1);
    ASSERT_EQ(Hits.size(), 1U);
    EXPECT_EQ(Hits[0]._idx, HitInfo::BowAttackIdx);
    EXPECT_EQ(Hits[0]._target.Get(), &first);
    EXPECT_EQ(Hero->GetPosition(), Vector3()) << "he reaches both from where he stands";
}

TEST_F(HeroEntityTest, HeIsSeenToTurnForALastingLookOrABlow) {
    // A figure with a negative scale is drawn mirrored, so the side he seems to face is his
    // direction turned round.
    const auto seenSide = [&] {
        return Hero->GetAnimationTransform().Scale->X < 0 ? -Hero->GetDirection()
                                                          : Hero->GetDirection();
    };
    Entity& target = Dummy({5, 0});
    Hero->SetPause(true);
    // Keeps him from choosing a direction himself while the test sets it.
    Hero->SetUpdateLock(true);
    Hero->SetAnimation(eState::Attack);
    Application::IsHeadless = false;
    Run();
    Hero->SetDirection(-1);
    // A new direction has to last before it is shown: not after 0.05 s, but after 0.2 s.
    Run(0.05);
    EXPECT_EQ(seenSide(), 1);
    Run(0.15);
    EXPECT_EQ(seenSide(), -1);
    Hero->SetDirection(1);
    // A blow does not wait; he is seen to face the target in the very next frame.
    KxEventHandler::CallHeroAttack(Hero, &target, eWeaponType::dagger);
    Run();
    EXPECT_EQ(seenSide(), 1);
    Application::IsHeadless = true;
}

TEST_F(HeroEntityTest, NoArrowFliesOverWhoeverStandsAtHisFeet) {
    TakeBow();
    Hero->SetPause(true);
    // The smallest gaps lie nearer than an arrow may start from, so it could begin its flight
    // behind the target.
    for (const float gap : {0.05F, 0.2F, 0.6F, 1.1F, 5.0F}) {
        Entity& target = Dummy({gap, 0});
        Hero->SetTarget(&target);
        Hero->Attack();
        Run(0.5);
        EXPECT_EQ(Hits.size(), 1U) << gap;
        Hits.clear();
        // Clears the line, else the next arrow would stop at this one.
        target.ForceDeath();
    }
}

TEST_F(HeroEntityTest, TheArcherShootsThroughAWallOnlyFromCloseBy) {
    TakeBow();
    Wall({1, 0}, 0.2F, 4);
    // The wall stands between x = 0.9 and 1.1 and crosses the line to the target, which is not
    // quite 2 units away. That is near enough to shoot all the same.
    Entity& target = Dummy({1.8F, 0.8F});
    Run(0.75);
    EXPECT_EQ(Hero->GetState(), eState::Attack);
    EXPECT_FALSE(Hits.empty());

    target.SetPosition({5, 0});
    Run();
    // The same wall now makes him walk, although 5 units are within the reach of the bow.
    EXPECT_EQ(Hero->GetState(), eState::Move);
}

TEST_F(HeroEntityTest, TheStickOverridesTheFightButNotTheWalls) {
    Wall({0, 3}, 20, 1);
    Dummy({1, 0});
    Steer({0, 1});
    Run(1);
    // A monster stood beside him all the time, but the stick comes first.
    EXPECT_TRUE(Hits.empty());
    // The wall's face is at 2.5, and he stops short of it by about his own girth.
    EXPECT_NEAR(Hero->GetPosition().Y, 2.2, 0.3);

    Steer({});
    Run(1);
    EXPECT_FALSE(Hits.empty());
}

TEST_F(HeroEntityTest, TheShadowStrikesAfterHimUnlessTheTargetIsGone) {
    // The index 7 marks the blows of the shadow among his own.
    Hero->SetActiveShadow(Hero->GetHitInfo(7, eWeaponType::dagger, eAttackType::Skill));
    Entity& target = Dummy({1, 0});
    Hero->SetTarget(&target);
    Hero->SetPause(true);
    Hero->Attack();
    Run(0.25);
    // One blow of his own and, a little later, one of the shadow.
    ASSERT_EQ(Hits.size(), 2U);
    EXPECT_EQ(Hits[1]._idx, 7);

    Hero->Attack();
    // His own second blow has landed, but the shadow's is still to come and finds no target: 2 + 1
    // = 3.
    target.GetGameObject().Destroy();
    Run(0.25);
    EXPECT_EQ(Hits.size(), 3U);
}

TEST_F(HeroEntityTest, AnEnhancedVolleyFansOutAndPierces) {
    TakeBow();
    Hero->SetPause(true);
    Hero->SetEnhanceArrow(Hero->GetHitInfo(19, eWeaponType::bow, eAttackType::Skill), 101);
    Hero->SetTarget(&Dummy({8, 0}));
    // One stands behind the target for the arrow that pierces and two at the sides for the fan.
    // The last, at 3.7, is too far out, so four of the five are hit.
    for (const Vector3 place : {Vector3{10, 0}, {10, 1.8F}, {10, -1.8F}, {10, 3.7F}}) Dummy(place);
    Hero->Attack();
    Run(0.5);
    EXPECT_EQ(Hits.size(), 4U);
}

TEST_F(HeroEntityTest, TheLayersOfDamageIncreaseNeedThePlainStat) {
    const auto increase = [&] {
        return Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack)._damageIncrease;
    };
    // This layer multiplies the plain stat and is nothing alone. With 10 below it, 100 percent
    // more makes 20.
    Buff("hyper_damage_increase", 100);
    EXPECT_EQ(increase(), 0);
    Buff("damage_increase", 10);
    EXPECT_EQ(increase(), 20);
}

TEST_F(HeroEntityTest, HeRisesOnceInALifeAndIsSafeWithoutOpponents) {
    Buff("mastery_resurrection_prob", 101);
    Buff("mastery_resurrection_hp_rate", 0.5);
    // Made while the attacker still lives. Once all enemies are killed the same hit must not hurt
    // him.
    const HitInfo late = DeadlyHit(Dummy({9, 0}));
    KxEntity::ins->EnemyAllKill();
    Hero->BeHit(late);
    EXPECT_EQ(Hero->GetHp(), Hero->GetMaxHp());

    const HitInfo blow = DeadlyHit(Dummy({9, 0}));
    Hero->BeHit(blow);
    // He rises with the share of hp set above, and the second blow finds the rising used up.
    EXPECT_EQ(Hero->GetHp(), Hero->GetMaxHp() / 2);
    Hero->BeHit(blow);
    EXPECT_TRUE(Hero->IsDeath());
    Hero->Init();
    EXPECT_EQ(Hero->GetHp(), Hero->GetMaxHp());
}

TEST_F(HeroEntityTest, TheBattleBuffGrowsAndIsCrownedWhenFull) {
    Record().GetMastery(92)._level = Record().GetMastery(94)._level = 1;
    const double stack = Record().GetMastery(92).GetStatValue();
    const OptionSpecData& option = *KxSpecData::GetOption("mastery_92_option");
    // The levels were changed in the record, and Init starts the buff anew with them.
    Hero->Init();
    Run(1.25);
    EXPECT_EQ(Hero->GetStats().mastery92_attack_damage_per, stack);
    EXPECT_EQ(Hero->GetStats().mastery94_boss_damage_per, 0);
    // One stack comes every value_0 seconds up to value_1 of them, so this is time enough for all.
    // The other mastery counts only when they are complete.
    Run(option.value_0 * option.value_1);
    EXPECT_EQ(Hero->GetStats().mastery92_attack_damage_per, stack * option.value_1);
    EXPECT_GT(Hero->GetStats().mastery94_boss_damage_per, 0);

    // Now the table has no such option. Init must get along without it, and no stack may grow.
    LoadTable<OptionSpecData>("Option", {{"rNo", "data_type"}, {"1", "nothing"}});
    Hero->Init();
    Run(2);
    EXPECT_EQ(Hero->GetStats().mastery92_attack_damage_per, 0);
}

TEST_F(HeroEntityTest, TheCountOfKillsOutlastsItsWindow) {
    Hero->AddNormalMonsterKillCnt(2, 1);
    Run(1.25);
    EXPECT_EQ(Hero->GetNormalMonsterKillCnt(), 0);
    Hero->AddNormalMonsterKillCnt(1, 1);
    // The window hides the count but does not clear it: 2 from before and 1 new make 3.
    EXPECT_EQ(Hero->GetNormalMonsterKillCnt(), 3);
}

TEST_F(HeroEntityTest, HeWearsTheWingsOfHisPreset) {
    const Figure& wings = Find<Figure>(*Hero, "_wings");
    KxUserData::AddWing(3);
    KxUserData::SetWingEquip(3);
    EXPECT_TRUE(wings.IsActiveAndEnabled());
    EXPECT_EQ(wings.ModelName, "wing_3");
    // Zero takes the wings off. The figure follows both changes without a frame in between.
    KxUserData::SetWingEquip(0);
    EXPECT_FALSE(wings.IsActiveAndEnabled());
}

TEST_F(HeroEntityTest, InTheArenaTheArcherSlipsAwayFromACopy) {
    EnterArenaWith({{8, 3, 40}});
    TakeBow();
    const HeroEntity& copy = Opponent({2, 0});
    // The view must go on showing the real hero although a second one is in the field.
    EXPECT_EQ(&HeroView::GetStats(), &Hero->GetStats());

    // Takes the force out of his shots, so that the copy lives long enough to be slowed.
    Buff("attack_damage_per", -100);
    // The moment is not fixed, so it waits for the slow, but for no more than 1000 runs.
    for (int i = 0; i < 1000 && copy.GetStats().slow == 0; ++i) Run();
    EXPECT_GT(copy.GetStats().slow, 0);
    EXPECT_GT(Distance(Hero->GetPosition(), copy.GetPosition()), 4);
}

TEST_F(HeroEntityTest, InTheArenaHeSlowsLeapsStunsAndHitsTheStunnedHarder) {
    EnterArenaWith({{9, 2}, {13, 30}, {34, 1.5}});
    HeroEntity& copy = Opponent({8, 0});
    // Protection keeps off neither the slow nor the stun expected below.
    copy.SetProtected(true);
    Hero->PvpSkill13Check();
    EXPECT_EQ(copy.GetStats().slow, 30);

    // Taking up the dagger is what sets off the leap: from 8 units away he lands beside the copy
    // and stuns him.
    Hero->SetWeapon(static_cast<int>(eWeaponType::dagger), true);
    EXPECT_LT(Distance(Hero->GetPosition(), copy.GetPosition()), 1.5F);
    EXPECT_TRUE(copy.IsStun());

    HitInfo hit = Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack);
    hit._damage = 100;
    hit._attackDamagePerEnd = 100;
    copy.BeHitDamage(hit);
    // BeHitDamage writes the result back into the hit. The 1.5 of skill 34 adds 150 to the 100, as
    // the copy is still stunned.
    EXPECT_EQ(hit._damage.ToInt(), 250);
}

TEST_F(HeroEntityTest, HeNeverLeapsIntoTheStands) {
    EnterArenaWith({{9, 2}, {13, 30}});
    Opponent({8, 0});
    // The two walls leave a lane just 1 high around the copy, from y = -0.5 to 0.5, so many places
    // beside him are blocked.
    Wall({8, 2}, 8, 3);
    Wall({8, -2}, 8, 3);
    Hero->PvpSkill13Check();
    // Where he lands may differ from leap to leap, hence twenty tries. The bow comes first in
    // each, as only a change to the dagger makes him leap.
    for (int i = 0; i < 20; ++i) {
        TakeBow();
        Hero->SetPosition({});
        Hero->SetWeapon(static_cast<int>(eWeaponType::dagger), true);
        // Proves that he did leap; staying at the origin would pass the check below.
        ASSERT_GT(Hero->GetPosition().X, 6);
        ASSERT_TRUE(Hero->IsWalkableTile(Hero->GetPosition()));
    }
}

TEST_F(HeroEntityTest, ReachAndSpeedLimitGrowOnlyInTheArena) {
    EnterArenaWith({{10, 20}, {12, 0, 400}});
    const AtkColl& reach = *Hero->GetGameObject().GetComponentInChildren<AtkColl>();
    Hero->InitPvpSkill12(Hero->FindPvpSkill(12));
    // Far above any limit, so that GetAttackSpeed returns the limit itself.
    Buff("attack_speed", 9999);
    TakeBow();
    // The bow's 7.5 and 20 percent more.
    EXPECT_NEAR(reach.GetCollSize(), 9, 1e-4);
    EXPECT_EQ(Hero->GetAttackSpeed(), 4);

    gameState.StageType = eStageType::Stage;
    // The reach is worked out when a weapon is taken up, so the bow is taken again after the mode
    // has changed.
    TakeBow();
    EXPECT_EQ(reach.GetCollSize(), 7.5F);
    EXPECT_EQ(Hero->GetAttackSpeed(), 2.5);
}

}  // namespace
}  // namespace game
