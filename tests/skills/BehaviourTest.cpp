/*
 * Casts the hero's skills and enhanced attacks at placed enemies and checks what came of it: the
 * recorded hits, the positions afterwards and the pooled objects still out. Target puts up an
 * enemy that stays where it is, Dummy one that can be dragged. Time passes through Play, so the
 * seconds between two checks belong to what is tested. Rune values are set before the cast, and
 * loops that reuse the field kill its enemies between passes so that their hits don't mix.
 */
#include "skills/SkillCast.h"
#include "skills/SkillTest.h"
#include "skills/SkillTools.h"
#include "skills/effects/FX_Slash.h"
#include "skills/effects/Forks.h"
#include "skills/effects/ProcEffects.h"

namespace game {
namespace {

class SkillBehaviours : public SkillTest {
protected:
    // Nothing of an attack may stay on the field.
    static void ExpectAllReturned() {
        // Pooled effects go back when they end, so call this after enough Play. Names without a
        // pool item are passed over.
        for (const std::string& name : Templates::NamesWith("Pooled")) {
            if (!KxObjectPool::instance->GetPoolItem(name)) continue;
            EXPECT_EQ(CountOut(name), 0) << name;
        }
    }

    // Types 1 to 6 are for the dagger and 7 to 12 for the bow. A dagger type is its own row; bow
    // rows start at 43, so type 8 gives 43 + 8 - 7 = 44.
    void Enhance(int type) {
        const bool isBow = type > 6;
        const eWeaponType weapon = isBow ? eWeaponType::bow : eWeaponType::dagger;
        constexpr int FirstBow = 37, FirstBowRow = 43;
        KxUserData::AddEquipment(FirstBow, 1);
        KxUserData::SetEquipmentUserData(eEquipmentType::bow, FirstBow);
        Record().GetEquippedWeapon(weapon)->GetEquipEnhancePreset()._enhanceSkillId =
            isBow ? FirstBowRow + type - 7 : type;
        KxEventHandler::CallEquipStatsRefresh(true);
        isBow ? Skills.OnBowEnhanceSkill() : Skills.OnDaggerEnhanceSkill();
    }
};

TEST_F(SkillBehaviours, EachSkillHitsAsOftenAsItShouldAndCleansUp) {
    struct Case {
        int Id;
        float Distance;
        int LeastHits, MostHits;
    };
    // {13, 9, 3, 5} means skill 13 against a target 9 away with 3 to 5 hits; equal bounds ask for
    // an exact count.
    const Case cases[] = {{2, 2.9F, 5, 5}, {3, 2.9F, 6, 6}, {13, 9, 3, 5}, {14, 9, 7, 9},
                          {15, 3, 5, 5},   {16, 9, 7, 8},   {17, 3, 3, 5}, {18, 9.9F, 2, 3}};
    for (const auto& [id, distance, least, most] : cases) {
        SCOPED_TRACE(id);
        for (const float side : {1.0F, -1.0F}) {
            Hits.clear();
            Hero->ForceMoveEnd(false);
            Target({distance * side, 0});
            ASSERT_TRUE(Cast(id));
            Play(4);
            EXPECT_GE(CountHits(id), least);
            EXPECT_LE(CountHits(id), most);
            EXPECT_FALSE(Hero->IsUpdateLock() || Skills.GetSkillData(id)->IsPlaying());
            ExpectAllReturned();
            KxEntity::ins->EnemyAllKill();
        }
    }
}

// Asking for a rune of another skill is an error, which fails the test.
TEST_F(SkillBehaviours, EachSkillRunsWithAllOfItsRunes) {
    Hero->SetPause(false);
    for (const SkillSpecData& row : KxSpecData::GetSkills()) {
        if (!HasBehaviour(row.rNo) || row.skill_type != "active" || row.rNo == 5) continue;
        SCOPED_TRACE(row.rNo);
        for (const SkillRuneSpecData* rune : KxSpecData::GetSkillRunes(row.rNo)) {
            Rune(rune->rNo, rune->grade_ss);
        }
        KxEntity::ins->EnemyAllKill();
        Dummy(Hero->GetPosition() + Vector3{1, 0});
        // With 1 HP these three die at a hit, so what runes do on a kill runs as well.
        for (int i = 0; i < 3; ++i) Dummy(Hero->GetPosition() + Vector3{2, 0}).SetHp(1);
        Play(0.02);
        EXPECT_TRUE(Cast(row.rNo));
        Play(3);
        EXPECT_GT(CountHits(row.rNo), 0);
    }
}

TEST_F(SkillBehaviours, RunesGiveTheirFullPercents) {
    Rune(133, 20);
    Rune(138, 50);
    Buff("attack_damage", 975);
    Buff("critical_rate", -10);
    const SkillCast cast(Ready(14));
    Entity& target = Target({5, 0});
    target.SetProtected(false);
    // The rune of 20 turns a plain 1000 into 1200, and the dot with its rune of 50 ticks for 500,
    // once within the 1.1 seconds.
    target.BeHit(cast.HitWithFactor(1, {.Monster = 133}));
    cast.Dot(138)(&target);
    Play(1.1);
    const BigInt plain = cast.HitWithFactor(1, {})._damage;
    ASSERT_EQ(Hits.size(), 2U);
    EXPECT_EQ(Hits[0]._damage, plain * 120 / 100);
    EXPECT_EQ(Hits[1]._damage, plain / 2);
}

TEST_F(SkillBehaviours, AVolleyReportsOneHit) {
    int reports = 0;
    KxEventHandler::CallHitEnemy.Add(Hero, [&](Entity*, const HitInfo*, Entity*) { ++reports; });
    Target({3, 0});
    for (const int id : {15, 17}) {
        // Each cast lands several hits, yet the listener may be told once, so the count starts
        // again for each skill.
        reports = 0;
        ASSERT_TRUE(Cast(id));
        Play(2);
        EXPECT_GT(CountHits(id), 1) << id;
        EXPECT_EQ(reports, 1) << id;
    }
}

TEST_F(SkillBehaviours, ASplashCutsAllInFrontAndHarderAtOne) {
    Rune(78, 2);
    Rune(80, 100);
    Hero->SetSplashAttack(SkillCast(Ready(8)).Hit({}));
    const Entity& behind = Target({-2.5F, 0});
    Target({1.5F, 0});
    Hero->NormalAttack(true);
    Play(0.5);
    ASSERT_EQ(Hits.size(), 1U);
    // A single enemy in front takes the bonus of 2; with a second one it falls to 0. The total of
    // 3 below is 1 hit from the first swing and 2 from the next.
    EXPECT_EQ(Hits[0]._addDamageMultiply, 2);

    Target({2, 0.5F});
    Hero->NormalAttack(true);
    Play(0.5);
    EXPECT_EQ(CountHits(8), 3);
    EXPECT_EQ(CountHits(8, &behind), 0);
    EXPECT_EQ(Hits.back()._addDamageMultiply, 0);
    ExpectAllReturned();
}

TEST_F(SkillBehaviours, TheThrustAndTheSweepHitOnceAndOnlyAtFirst) {
    Rune(40, 3);
    const auto shared = std::make_shared<HitInfo>(SkillCast(Ready(4)).Hit({}));
    Target({0, 1.5F});
    CreateEffect<FX_Skill4>("FX_Skill4", Hero->GetCenterPos())->OnAttack(*Hero, shared);
    Play(0.2);
    // Placed after the first 0.2 seconds, so the thrust must pass it by. It is left for the sweep,
    // which kills it and so sets off the kill callback.
    Target({0, 2}).SetHp(1);
    Play(1.2);
    ASSERT_EQ(Hits.size(), 1U);
    EXPECT_EQ(Hits[0]._addDamageMultiply, 3);
    EXPECT_EQ(shared->_addDamageMultiply, 0);

    const HitCallbacks callbacks{[&] { Log.push_back("kill"); },
                                 [&](Entity*) { Log.push_back("hit"); }};
    CreateEffect<FX_Slash9>("FX_Slash9", Hero->GetCenterPos())
        ->OnAttack(*Hero, *shared, -1, callbacks);
    Play(2);
    std::ranges::sort(Log);
    // Two enemies stand there, but each callback may come once; their order does not matter, hence
    // the sort.
    EXPECT_EQ(Log, (Lines{"hit", "kill"}));
    ExpectAllReturned();
}

TEST_F(SkillBehaviours, TheDashDragsAlongWhomItCutsAndStopsShortOfWalls) {
    // The wall is 1 wide around 5.5, so its face is at 5 and the hero has to stop at about 4.2.
    Wall({5.5F, 0}, 1, 20);
    Entity& dragged = Dummy({1, 0});
    const Entity& rooted = Target({2, 0});
    Hero->SetPause(false);
    ASSERT_TRUE(Cast(1));
    Play(0.4);
    EXPECT_NEAR(Hero->GetPosition().X, 4.2F, 0.05F);
    EXPECT_EQ(CountHits(1), 2);
    EXPECT_NEAR(dragged.GetPosition().X, 2.35F, 0.2F);
    EXPECT_EQ(rooted.GetPosition().X, 2);
    EXPECT_EQ(Hero->GetDirection(), -1);
    Play(0.1);
    EXPECT_FALSE(Hero->IsUpdateLock());
    EXPECT_TRUE(Hero->GetCircleColl()->IsEnabled());
}

TEST_F(SkillBehaviours, ADashThatNeverArrivesLeavesTheHeroSolid) {
    // Unlike in the test before, the hero is not released with SetPause, so the dash gets nowhere.
    // His collider is off during it and must come back anyway.
    Target({3, 0});
    Cast(1);
    Play(0.2);
    EXPECT_FALSE(Hero->GetCircleColl()->IsEnabled());
    Play(0.3);
    EXPECT_TRUE(Hero->GetCircleColl()->IsEnabled());
    EXPECT_EQ(CountOut("ColliderAttack"), 0);

    Cast(1);
    Play(0.2);
    Hero->Init();
    EXPECT_TRUE(Hero->GetCircleColl()->IsEnabled());
}

TEST_F(SkillBehaviours, TheMultiSlashCutsOnlyInFrontAndHarderAtOne) {
    Rune(12, 101);
    Rune(19, 2);
    const Entity& behind = Target({-2, 0});
    Target({2, 0});
    Cast(2);
    Play(1.4);
    EXPECT_EQ(CountHits(2), 7);
    EXPECT_EQ(CountHits(2, &behind), 0);
    EXPECT_EQ(Hits.back()._addDamageMultiply, 2);
    EXPECT_TRUE(Hero->IsUpdateLock());
    Play(0.2);

    Target({2, 1});
    Cast(2);
    Play(0.2);
    EXPECT_EQ(Hits.back()._addDamageMultiply, 0);
}

TEST_F(SkillBehaviours, TheThunderSlashRepeatsOnceAndEachStrikeStartsOneChain) {
    Rune(22, 101);
    const Entity& far = Target({6, 0});
    Target({2, 0});
    Target({-2, 0});
    Cast(3);
    Play(3);
    // The two enemies nearby must not start a chain each, or the far one would be hit more often.
    EXPECT_EQ(CountHits(3, &far), 6);
}

TEST_F(SkillBehaviours, CountsBeyondTheTablesDoNoHarm) {
    Design(15, 100, 14, 0);
    Rune(137, 1.25F);
    Target({2, 0});
    Cast(15);
    Play(1.5);
    EXPECT_EQ(CountHits(15), 14);
    Cast(14);
    Play(1);
    EXPECT_GT(CountHits(14), 40);
}

TEST_F(SkillBehaviours, AFireStarHitsEvenWithoutItsPicture) {
    while (KxObjectPool::instance->PopFromPool("FX_ArrowSkill1_Hit")) continue;
    // The loop above has emptied the pool of hit pictures, and the damage must not depend on
    // getting one.
    Target({5, 0});
    Cast(13);
    Play(1.5);
    EXPECT_GT(CountHits(13), 0);
    EXPECT_EQ(CountOut("FX_ArrowSkill1"), 0);
}

TEST_F(SkillBehaviours, TheBlackHolePullsWhomItCanAndEndsWithTheMode) {
    Wall({7, 0}, 0.2F, 10);
    Target({5, 0});
    const Entity& pulled = Dummy({5, 2.5F});
    // The wall is 0.2 wide around 7, so 7.1 is its far face and this dummy must stay behind it.
    const Entity& walledOff = Dummy({7.6F, 0});
    const Entity& rooted = Target({5, -1.5F});

    KxEventHandler::CallStageChange(eStageType::Stage);  // while the hole waits in its pool
    Cast(16);
    Play(1);
    EXPECT_LT(Distance(pulled.GetPosition(), {5, 0.8F}), 0.01F);
    EXPECT_GT(walledOff.GetPosition().X, 7.1F);
    EXPECT_EQ(rooted.GetPosition().Y, -1.5F);
    EXPECT_GT(CountHits(16, &rooted), 1);

    KxEventHandler::CallStageChange(eStageType::Stage);
    Play(0.3);
    EXPECT_EQ(CountOut("FX_ArrowSkill4") + CountOut("FX_ArrowSkill4Ball"), 0);
}

TEST_F(SkillBehaviours, TheRollLeadsAwayOrStaysBetweenWalls) {
    Target({8, 0});
    EXPECT_TRUE(Ready(17).IsAvailable()) << "a boss whom the bow reaches";
    Target({2, 0});
    Hero->SetPause(false);
    EXPECT_TRUE(Cast(17));
    Play(0.3);
    EXPECT_LT(Hero->GetPosition().X, -2);
    EXPECT_TRUE(Hero->_mpBar->IsMaxMp());

    const Vector3 place = Hero->GetPosition();
    // Four walls 1.5 away and 1 thick leave the hero a space of 1 to each side. Cast then answers
    // false, although the skill counts as playing.
    for (const float side : {-1.5F, 1.5F}) {
        Wall(place + Vector3{side, 0}, 1, 4);
        Wall(place + Vector3{0, side}, 4, 1);
    }
    EXPECT_FALSE(Cast(17));
    EXPECT_TRUE(Skills.GetSkillData(17)->IsPlaying());
}

TEST_F(SkillBehaviours, EachEnhancedAttackHitsAsOftenAsItShouldAndCleansUp) {
    struct Case {
        int Type;
        float Distance;
        int LeastHits, MostHits;
    };
    const Case cases[] = {{1, 2, 1, 1}, {2, 2, 3, 40}, {3, 2, 1, 1},  {4, 2, 6, 6},
                          {5, 2, 1, 1}, {6, 2, 4, 7},  {7, 6, 1, 1},  {8, 6, 3, 5},
                          {9, 6, 5, 5}, {10, 6, 7, 7}, {11, 6, 8, 8}, {12, 6, 4, 4}};
    for (const auto& [type, distance, least, most] : cases) {
        SCOPED_TRACE(type);
        Target({-distance, 0});
        Enhance(type);
        Play(7);
        // Enhanced attacks record their hits under 100 plus the type, so type 12 is looked up as
        // 112.
        EXPECT_GE(CountHits(100 + type), least);
        EXPECT_LE(CountHits(100 + type), most);
        ExpectAllReturned();
        KxEntity::ins->EnemyAllKill();
    }
}

TEST_F(SkillBehaviours, EnhancedAttacksKeepToTheirLimits) {
    Equip({1}, {13});
    const Entity* targets[] = {&Target({2, 0}), &Target({3, 0}), &Target({4, 0})};
    const double cool = Skills.GetSkillData(1)->_curCool;
    Enhance(3);
    // The attack moves the cooldown value of skill 1 up, while that of skill 13 must stand at
    // _maxCool and not beyond.
    EXPECT_GT(Skills.GetSkillData(1)->_curCool, cool);
    EXPECT_EQ(Skills.GetSkillData(13)->_curCool, Skills.GetSkillData(13)->_maxCool);

    Enhance(8);
    EXPECT_EQ(CountOut("Arrow"), 11);

    Enhance(10);
    Play(0.4);
    EXPECT_EQ(std::ranges::count_if(targets, &Entity::IsDemon), 2);

    Enhance(12);
    Play(0.45);
    // Changed in the middle of the attack; 3 hits remain of the 4 that type 12 lands in the table
    // above.
    gameState.StageType = eStageType::DungeonGold;
    Play(2);
    EXPECT_EQ(CountHits(112), 3);
}

TEST_F(SkillBehaviours, TheMoonBladeHitsOnBothWaysAndPullsHome) {
    const Entity& pulled = Dummy({4, 0});
    const HitInfo hit = Hero->GetHitInfo(12, eWeaponType::dagger, eAttackType::Skill);
    CreateEffect<FX_Skill9>("FX_Skill12", Hero->GetCenterPos())->Init(hit, *Hero, {6, 0.8F}, 10);
    Play(2);
    // One hit on the way out and one on the way back, which also draws the dummy from 4 to the
    // hero.
    EXPECT_EQ(CountHits(12), 2);
    EXPECT_LT(pulled.GetPosition().X, 0.1F);
    EXPECT_TRUE(pulled.FindBuff("runeValue118"));
    EXPECT_EQ(CountOut("FX_Skill12") + CountOut("ColliderAttack"), 0);
}

TEST_F(SkillBehaviours, FourMoonArchersShootTwiceEach) {
    const HitInfo hit = Hero->GetHitInfo(24, eWeaponType::bow, eAttackType::Skill);
    CreateEffect<FX_BowSkill12>("FX_BowSkill12", {})->Init({5, 0}, hit, true);
    Play(0.7);
    // 4 archers with 2 arrows each make 8, counted while the arrows are still out of their pool.
    EXPECT_EQ(CountOut("Arrow_Big"), 8);
    Play(2);
    ExpectAllReturned();
}

}  // namespace
}  // namespace game
