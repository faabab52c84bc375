/*
 * Plays buffs, lying daggers, wolves and clones through simulated time and compares stats, hits
 * and pooled objects with worked-out numbers. A typical test fixes a skill's numbers with Design,
 * adds runes, casts, and then looks just before and just after the moment when the effect should
 * end. Where a proc matters, its chance is written straight into Skills at 101, so that luck has
 * no part in it. Opponents are second heroes on the same record, so equipment and runes set for
 * our hero count for them too.
 */
#include "battle/summons/DoppelgangerDagger.h"
#include "battle/summons/SkillDagger.h"
#include "battle/summons/SummonsEntity.h"
#include "playerdata/growth/MasteryUserData.h"
#include "skills/SkillCast.h"
#include "skills/SkillTest.h"

namespace game {
namespace {

class BuffSkills : public SkillTest {
protected:
    const Stat& Buffs() { return Hero->GetBuffStats(); }
    // Covers our team's daggers only; one that an opponent drops is not in this number.
    static int CountLying() { return std::ssize(KxEntity::ins->_daggerDic[eTeamType::My]); }

    void Attack() {
        Skills.ResetMp();
        Hero->NormalAttack(true);
    }

    // Skips the cast: the clone comes straight from the pool and gets its hero, skill and time by
    // hand. Use the reference only while the clone is out, since the pool may hand the same object
    // out again.
    DoppelgangerDagger& Clone(float seconds) {
        auto& clone = *KxObjectPool::instance->PopFromPool("DoppelgangerDagger")
                           ->GetComponent<DoppelgangerDagger>();
        clone.Setting(*Hero, Ready(43), seconds);
        return clone;
    }

    // Who has our hero's record. Both stand still.
    HeroEntity& AddOpponent() {
        HeroEntity& copy = *Templates::Create("Hero", nullptr, false).GetComponent<HeroEntity>();
        copy._isRealHero = false;
        copy.SetTeamType(eTeamType::Pvp1);
        // The same object, not a copy: a later Equip or Rune on our record reaches this hero as
        // well.
        copy.SetUserData(&Record());
        copy.SetPosition({3, 0});
        copy.GetGameObject().SetActive(true);
        for (Entity* hero : {Hero, &copy}) hero->SetPause(true);
        return copy;
    }
};

TEST_F(BuffSkills, MasteriesLengthenABuffAndShieldWhileItLasts) {
    for (const int id : {79, 81, 82}) Record().GetMastery(id)._level = 10;
    Record().GetMastery(80)._level = 5;  // it gives two percent for each
    Buff("buff_skill_duration_nerf_per", 50);
    Design(10, 60, 10, 0);
    Rune(97, 50);
    Rune(93, 2);
    ASSERT_TRUE(Cast(10));  // (10 + 2) x 1.2 x 0.5 seconds
    // The buff should last 7.2 seconds, so 7.1 is just inside, and the 0.2 that follow lead to
    // 7.3, just past it.
    Play(7.1);
    // 60 from the skill, raised by half by rune 97.
    EXPECT_EQ(Buffs().attack_damage_per, 90);
    EXPECT_EQ(Buffs().damage_reduction, 5);
    EXPECT_EQ(Buffs().mastery_all_monster_damage_down_per, 10);
    // The cooldown counts upwards from the cast and so equals the time played.
    EXPECT_NEAR(Skills.GetSkillData(10)->_curCool, 7.1, 0.05);
    Play(0.2);
    EXPECT_EQ(Buffs().attack_damage_per + Buffs().damage_reduction, 0);
    EXPECT_FALSE(Skills.GetSkillData(10)->IsPlaying());
}

TEST_F(BuffSkills, RunesRaiseTheirStatsForTheirTimes) {
    using enum eStat;
    const struct {
        int Rune;
        eStat Stat;
        // Six is the time that Design gives the skill below; a row with its own number has a rune
        // that runs for a different time.
        double Seconds = 6;
    } cases[] = {{67, damage_reduction},
                 {69, attack_speed},
                 {70, critical_rate},
                 {90, attack_speed, 5},
                 {91, monster_damage_per},
                 {92, boss_damage_per},
                 {94, hit_per},
                 {96, enhance_attack_damage_per},
                 {98, critical_rate},
                 {99, attack_speed},
                 {100, damage_reduction},
                 {101, move_speed_per},
                 {107, boss_damage_per},
                 {108, kill_blood_per},
                 {109, hp_per},
                 {110, critical_rate},
                 {119, damage_multiply, 3},
                 {182, attack_speed},
                 {187, boss_damage_per},
                 {189, skill_damage},
                 {190, damage_reduction},
                 {211, monster_damage_per},
                 {213, boss_damage_per},
                 {215, enhance_attack_damage_per},
                 {216, skill_damage},
                 {217, critical_rate},
                 {218, attack_damage_per},
                 {220, hit_per}};
    for (const auto& [rune, stat, seconds] : cases) {
        const int skill = KxSpecData::GetSkillRune(rune)->skill_id;
        // The skill itself adds zero percent, so whatever the stat shows comes from the rune. The
        // list is cleared because an earlier rune of the same skill would add its 7 again.
        Design(skill, 0, 6, 0);
        Record().GetSkill(skill).GetSkillRuneList().clear();
        Rune(rune, 7);
        ASSERT_TRUE(Cast(skill));
        Play(seconds - 0.1);
        EXPECT_EQ(Buffs().Get(stat), 7) << rune;
        Play(0.2);
        EXPECT_EQ(Buffs().Get(stat), 0) << rune;
    }
}

TEST_F(BuffSkills, CocoaQuickensArrowsAndLetsThemPierce) {
    Design(22, 20, 2, 0);
    Rune(219, 50);
    Target({5, 0}), Target({3, 0});
    ASSERT_TRUE(Cast(22));
    // The first round falls within the two seconds of the buff: 20 raised by half is 30, and one
    // arrow hits both targets. Its 2.1 seconds of play outlast the buff, so the second round finds
    // no speed and an arrow that stops at one target.
    for (const auto& [speed, hits] : {std::pair{30, 2u}, {0, 1u}}) {
        Hits.clear();
        EXPECT_EQ(Buffs().attack_speed, speed);
        Attack();
        Play(2.1);
        EXPECT_EQ(Hits.size(), hits);
    }
}

TEST_F(BuffSkills, TheFlashlightAndThePlanesLeaveTheirMarks) {
    Equip({}, {20, 21});
    Skills._bowSkill8Per = Skills._bowSkill9Per = 101;
    for (const int rune : {197, 207, 210}) Rune(rune, 10);
    Dummy({2, 0}).SetHp(1);
    const Entity& tough = Dummy({3, 0});
    for (int shot = 0; shot < 20; ++shot) Skills.OnBowAttack();
    Play(0.6);
    // The 10 of one rune and not a sum, even after twenty shots.
    EXPECT_EQ(Buffs().attack_speed, 10);
    EXPECT_TRUE(tough.FindBuff("runeValue197") && tough.FindBuff("runeValue207"));
}

TEST_F(BuffSkills, HasteDashesWithinItsReachAndTakesBackWhatItGave) {
    Design(11, 20, 2, 0);
    Rune(104, 50);
    Rune(106, 8);
    Target({9, 0});
    Hero->SetPause(false);
    ASSERT_TRUE(Cast(11));
    EXPECT_EQ(Buffs().attack_speed, 20);
    // Waits at most one second, in frames of 0.02, for the dash to begin. At 3.1 the target is
    // still 5.9 away; 0.12 seconds later the hero stands about 0.75 beyond it.
    for (int step = 0; step < 50 && !Skills._skillBuff11; ++step) Scene::RunFrame(0.02);
    EXPECT_NEAR(Hero->GetPosition().X, 3.1, 0.25);
    EXPECT_EQ(Buffs().attack_damage_per, 8);
    Play(0.12);
    EXPECT_NEAR(Hero->GetPosition().X, 9.75, 0.26);
    EXPECT_FALSE(Hero->IsUpdateLock());

    // A dash that never arrives, and a skill that has grown meanwhile.
    KxEntity::ins->EnemyAllKill();
    Target(Hero->GetPosition() + Vector3{5, 0});
    for (int step = 0; step < 50 && !Skills._skillBuff11; ++step) Scene::RunFrame(0.02);
    ASSERT_TRUE(Hero->IsUpdateLock());
    // Breaks the move off from outside, so the lock has to go without an arrival.
    Hero->ForceMoveEnd(false);
    // The rune comes while the buff runs. If the end subtracted a freshly computed value and not
    // the amount once added, attack_speed would miss 0.
    Rune(102, 50);
    Play(2);
    EXPECT_FALSE(Hero->IsUpdateLock());
    EXPECT_EQ(Buffs().attack_speed, 0);
}

TEST_F(BuffSkills, SomeProcsKeepTheLaterOnesFromAnAttack) {
    Equip({9, 12}, {20, 24});
    // All are certain, so only the order among them decides: skill 9 goes before 12, and bow skill
    // 12 before bow skill 8.
    Skills._skill9Per = Skills._skill12Per = Skills._bowSkill8Per = Skills._bowSkill12Per = 101;
    Target({2, 0});
    Attack();
    Play(1);
    EXPECT_EQ(CountHits(9), 2);
    EXPECT_EQ(CountHits(12), 0);

    KxEntity::ins->EnemyAllKill();
    Target({9, 0});
    Hero->SetTarget(nullptr);  // which the planes do not need, but the archers
    Skills.OnBowAttack();
    EXPECT_EQ(CountOut("FX_PaperPlane"), 0);
    // Now the planes get their turn. Before, the archers had kept them back although they had no
    // target themselves.
    Skills._bowSkill12Per = 0;
    Skills.OnBowAttack();
    EXPECT_EQ(CountOut("FX_PaperPlane"), 1);
}

TEST_F(BuffSkills, ActiveDaggerSkillsDropDaggersWhichTheBroomThrows) {
    Design(5, 100, 3, 0);
    Equip({5, 2, 9});
    Entity& target = Target({3, 0});
    // Lands a hit as if the skill had dealt it, with a chosen chance of a dagger and without a
    // cast.
    const auto strike = [&](int id, Entity& whom, double chance) {
        HitInfo hit = Hero->GetHitInfo(id, eWeaponType::dagger, eAttackType::Skill, 0.01);
        hit._summonDaggerPer = chance;
        whom.BeHit(hit);
    };
    Rune(42, 100);
    for (const int id : {5, 9, 2}) strike(id, target, 100);
    // Three hits at full chance leave two daggers, so not every skill drops one. Two are also too
    // few for skill 5 to become available.
    EXPECT_EQ(CountLying(), 2);
    EXPECT_FALSE(Skills.GetSkillData(5)->IsAvailable());

    Rune(43, 100);
    Attack();
    Rune(48, 100);
    strike(2, target, 0);
    EXPECT_EQ(CountLying(), 3);
    // The chance is zero again, yet against a boss the runes still leave a dagger.
    strike(2, AddEnemy({-9, 0}, eUnitType::Boss), 0);
    EXPECT_EQ(CountLying(), 4);

    Play(0.6);
    ASSERT_TRUE(Skills.UseSkill(Skills.GetSkillData(5), false));
    EXPECT_EQ(CountOut("DaggerArrow"), 4);
    EXPECT_EQ(CountLying() + CountOut("FX_Dagger"), 0);
}

TEST_F(BuffSkills, ADaggerLiesForTwentySecondsEvenIfItsCasterIsGone) {
    Puppet& caster = Add(eTeamType::My);
    // The puppet serves as caster and as target, so once it is destroyed the dagger has nothing
    // left but its own data.
    SkillDagger::Drop(caster, caster);
    caster.GetGameObject().Destroy();
    Play(19.9);
    EXPECT_EQ(CountLying(), 1);
    Play(0.2);
    EXPECT_EQ(CountLying() + CountOut("FX_Dagger"), 0);
}

TEST_F(BuffSkills, AnOpponentsDaggerSeeksOurHero) {
    gameState.StageType = eStageType::Pvp;
    Hero->Init();
    HeroEntity& copy = AddOpponent();
    std::vector<Entity*> struck;
    Utils::CreateDagger(copy.GetHitInfo(5, eWeaponType::dagger, eAttackType::Skill), {12, 0},
                        eDaggerType::Homming, [&](Entity* whom) { struck.push_back(whom); });
    Play(3);
    // Without this an empty list would pass the next check, which asks that all those struck are
    // our hero.
    EXPECT_GT(struck.size(), 0u);
    EXPECT_EQ(std::ranges::count(struck, Hero), std::ssize(struck));
}

TEST_F(BuffSkills, AnOpponentsWolvesAndClonesFightOurHeroAndEndWithTheirMaster) {
    gameState.StageType = eStageType::Pvp;
    Hero->Init();
    Hero->SetProtected(true);
    Hero->CallBackBeHit.Add(Hero, [this](Entity*, const HitInfo* hit) { Hits.push_back(*hit); });
    for (const int id : {23, 43}) {
        SCOPED_TRACE(id);
        Equip({43}, {23});
        HeroEntity& copy = AddOpponent();
        HeroSkillEntity& skills = *copy.GetSkillEntity();
        skills.AllSkillCoolReset();
        // Skill 23 belongs to the bow and 43 to the dagger, so the weapon goes by the id.
        copy.SetWeapon(id == 23, false);
        ASSERT_TRUE(skills.UseSkill(skills.GetSkillData(id), false));
        Play(3);
        EXPECT_GT(CountHits(id), 0);

        copy.GetGameObject().Destroy();
        Play(1);
        EXPECT_EQ(CountWolves() + CountOut("DoppelgangerDagger"), 0);
    }
}

TEST_F(BuffSkills, AWolfKeepsItsPaceAndItsBuffWhileTheHeroChanges) {
    SummonsEntity& wolf = *SummonsEntity::Summon("Wolf", Ready(23));
    Buff(wolf, "fierce", "critical_rate", 100, 1);
    Buff("critical_rate", 5);
    // 10 of the hero's own, 5 from his buff and 100 from the wolf's. What the hero hands on stays
    // at 15, without the wolf's share.
    EXPECT_EQ(wolf.GetStats().critical_rate, 115);
    EXPECT_EQ(Hero->_heroStats.GetWolfStat().critical_rate, 15);
    EXPECT_NEAR(wolf.GetMoveSpeed(), 5.35, 0.351);
    Play(1.1);
    EXPECT_EQ(wolf.GetStats().critical_rate, 15);
    EXPECT_FALSE(wolf.BeHit(DeadlyHit(Dummy({9, 0}))));

    Hero->GetGameObject().Destroy();
    Play(0.1);
    EXPECT_TRUE(wolf.IsDeath());
}

TEST_F(BuffSkills, InTheTranscendDungeonAWolfHasTheLimitOfItsHero) {
    SummonsEntity& wolf = *SummonsEntity::Summon("Wolf", Ready(23));
    // The wolf is already out, so it must follow the change and not just take over a limit when
    // summoned.
    gameState.StageType = eStageType::DungeonTranscend;
    KxEventHandler::CallChangePreset();
    Buff("critical_rate", 100);
    const double limit = Hero->GetStats().transcend_dungeon_critical_rate_lock;
    EXPECT_GT(limit, 0);
    EXPECT_EQ(wolf.GetHitInfo(23, eWeaponType::bow, eAttackType::Skill)._criticalPer, limit);
}

TEST_F(BuffSkills, AWolfDashesShortOfAWallHealsByItsKillsAndBitesBetween) {
    Wall({3.5F, 0}, 1, 40);
    Rune(227, 0.5F);
    Hero->SetHp(1);
    Target({1, 0}).SetHp(1);
    SummonsEntity& wolf = *SummonsEntity::Summon("Wolf", Ready(23));
    Play(0.3);
    EXPECT_NEAR(wolf.GetPosition().X, 2.35, 0.26);
    // The one point he had and 2500 for the one kill.
    EXPECT_EQ(Hero->GetHp(), 2501);

    Hits.clear();
    // Placed where the wolf stands, so there is no way to dash. Two bites and a total of two hits
    // show that no dash came between.
    Target(wolf.GetPosition());
    Play(2.06);
    EXPECT_EQ(std::ranges::count(Hits, eAttackType::NormalAttack, &HitInfo::_attackType), 2);
    EXPECT_EQ(Hits.size(), 2u);
}

TEST_F(BuffSkills, WolvesEndAlsoWhenThePoolHadTooFew) {
    Design(23, 100, 1, 100);
    while (KxMonsterPool::instance->PopFromPool("Wolf2")) continue;
    // With one of the two pools drained the cast still succeeds with a single wolf, which must end
    // on time too.
    ASSERT_TRUE(Cast(23));
    EXPECT_EQ(CountWolves(), 1);
    Play(1.1);
    EXPECT_EQ(CountWolves(), 0);
    while (KxMonsterPool::instance->PopFromPool("Wolf")) continue;
    Play(1.2);
    while (KxMonsterPool::instance->PopFromPool("Wolf")) continue;
    // The second draining takes what came back to the pool meanwhile; with no wolf to be had, the
    // cast itself is refused.
    EXPECT_FALSE(Cast(23));
}

TEST_F(BuffSkills, ACloneSlashesWithTheHerosPresentStrengthForItsTime) {
    Design(43, 200, 0, 0);
    Rune(431, 50);
    Rune(435, 2);
    Buff("critical_rate", -10);
    DoppelgangerDagger& clone = Clone(10);
    // Strength and speed change after the clone was set up, so it must read them from the hero
    // later and not keep what it found at the start.
    Buff("attack_damage", 1000 - Hero->GetStats().attack_damage.ToDouble());
    Buff("move_speed_per", 100);
    EXPECT_EQ(clone.GetMoveSpeed(), 10);
    EXPECT_EQ(KxEntity::ins->GetTarget(&Target({8, 0})), Hero);
    Play(5);
    // Its health is a clock: five of ten seconds leave half.
    EXPECT_NEAR(clone.GetHpRate(), 0.5, 0.01);
    ASSERT_GT(CountHits(43), 1);
    // 1000 x 2 from the skill x 1.5 from rune 431 x 2 from rune 435.
    EXPECT_EQ(Hits[0]._damage, 6000);
    Play(5.1);
    EXPECT_EQ(CountOut("DoppelgangerDagger"), 0);
}

TEST_F(BuffSkills, ACloneLeavesWithTheModeOrItsHero) {
    // Destruction comes last because no further round could use the hero. Init at the top of a
    // round makes good the death in the one before.
    const std::function<void()> ends[] = {[&] { Skills.AllSkillCoolReset(); },
                                          [&] { Hero->ForceDeath(); },
                                          [&] { Hero->GetGameObject().Destroy(); }};
    for (const auto& end : ends) {
        Hero->Init();
        Clone(10);
        end();
        Play(0.04);
        EXPECT_EQ(CountOut("DoppelgangerDagger"), 0);
    }
}

}  // namespace
}  // namespace game
