// Masteries and arena skills in a fight.

#include "playerdata/KeyValueUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "skills/SkillTest.h"
#include "tables/hero/GrowthTables.h"

namespace game {
namespace {

class MasteryTest : public SkillTest {
protected:
    MasteryTest() { Buff("critical_rate", -10); }

    // These nodes alone, with these values.
    static void Learn(const std::map<int, double>& values) {
        std::vector<Lines> rows{{"rNo", "mastery_type", "max_level", "stat_value_01"}};
        for (int id = 1; id <= 102; ++id) {
            const bool isLearnt = values.contains(id);
            rows.push_back({ToText(id), "attack", "1", ToText(isLearnt ? values.at(id) : 0)});
            // Nodes that are not learnt get level 0 written as well, so a second Learn call in a
            // test undoes the first.
            Record().GetMastery(id)._level = isLearnt;
        }
        LoadTable<MasterySpecData>("HeroMastery", rows);
        KxEventHandler::CallMasteryStatsRefresh();
    }

    void Attack() {
        Skills.ResetMp();
        Hero->NormalAttack(true);
    }

    // Builds the hit without dealing it; BeHit does that. Calling Ready has side effects: skill 2
    // becomes the only equipped skill, the cooldowns are reset and its weapon is taken in hand.
    HitInfo SkillHit() {
        return Hero->GetHitInfo(2, eWeaponType::dagger, eAttackType::Skill, 1, &Ready(2));
    }

    // Searches from the end for the newest hit. One with this idx must exist, as the result is
    // dereferenced unchecked.
    const BigInt& LastDamage(int idx) const {
        return std::ranges::find(Hits.rbegin(), Hits.rend(), idx, &HitInfo::_idx)->_damage;
    }

    // What a skill hit would deal at this percentage without a skill of its own. The
    // multiplication comes first, so that the whole-number division by 100 loses as little as
    // possible.
    BigInt Plain(int percent) {
        return Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::Skill)._damage * percent / 100;
    }

    const Stat& Buffs() { return Hero->GetBuffStats(); }
};

TEST_F(MasteryTest, NodesThatShareAStatAddUp) {
    Learn({{9, 1}, {66, 2}, {36, 4}, {78, 8}, {97, 16}, {89, 5}});
    const Stat& stats = Hero->GetStats();
    EXPECT_EQ(stats.enhance_attack_damage_per, 3);
    EXPECT_EQ(stats.dagger_active_skill_damage_per + stats.bow_active_skill_damage_per, 8);
    // 8 and 16 of nodes 78 and 97. Above, 1 and 2 add up to 3, and the 4 of node 36 counts for
    // dagger and bow each.
    EXPECT_EQ(stats.mastery_enhance_attack_damage, 24);
    EXPECT_EQ(stats.mastery_resurrection_hp_rate, 0);
    Learn({{88, 3}, {89, 5}});
    EXPECT_EQ(stats.mastery_resurrection_prob, 8);
    EXPECT_EQ(stats.mastery_resurrection_hp_rate, 0.3);
}

TEST_F(MasteryTest, ASecondBlowFollowsAndDoesNotChain) {
    Learn({{6, 60}, {7, 40}});
    Target({1, 0});
    Attack();
    Play(0.06);
    EXPECT_EQ(Hits.size(), 1u);
    Play(1);
    EXPECT_EQ(Hits.size(), 2u);
}

TEST_F(MasteryTest, NormalAttacksAngerWeakenAndCool) {
    Learn({{11, 3}, {12, 95}, {13, 7}, {17, 2}, {16, 20}, {18, 95}, {15, 100}});
    Buff("critical_rate", 999);
    SkillData& skill = Ready(2);
    skill._curCool = 0;
    Entity& dummy = Dummy({1, 0});
    Hero->SetTarget(&dummy);
    for (int i = 0; i < 9; ++i) Attack();
    EXPECT_EQ(Buffs().attack_damage_per, 3 * 7);
    EXPECT_EQ(Buffs().attack_speed, 7);
    EXPECT_EQ(dummy.GetStats().weakening, 20);
    // The nine attacks run without a frame between them, so time adds nothing: each attack gives
    // the skill 0.1 seconds. The damage buff stops at three times 7 under the same nine attacks.
    EXPECT_NEAR(skill._curCool, 0.9, 1e-6);
    Play(3.1);
    EXPECT_EQ(dummy.GetStats().weakening, 0);
    Play(2);
    EXPECT_EQ(Buffs().anger_buff, 0);
}

TEST_F(MasteryTest, ActiveSkillsHealGiveManaAndFocus) {
    Learn({{17, 0.25}, {24, 100}, {28, 2}, {30, 70}, {31, 1}, {42, 9}, {48, 0.5}});
    Buff("critical_rate", 999);
    Entity& dummy = Target({1, 0});
    Hero->SetHp(1);
    ASSERT_TRUE(Cast(2));
    Play(1);
    // From 1 hit point, a quarter of the 5000 is healed by the skill, which gives 1251; the
    // enhanced attack below heals half, 2500 more.
    EXPECT_EQ(Hero->GetHp(), 1251);
    EXPECT_EQ(Hero->_mpBar->GetMpCnt(), 1);
    EXPECT_EQ(Buffs().active_damage_per_end, 3);
    EXPECT_EQ(Buffs().battle_buff, 1);
    EXPECT_EQ(Buffs().attack_speed, 9);
    KxEventHandler::CallHeroEnhanceAttack(Hero, &dummy, eWeaponType::dagger);
    EXPECT_EQ(Hero->GetHp(), 3751);
}

TEST_F(MasteryTest, ASkillBurnsOverTimeOrAllAtOnce) {
    Learn({{33, 150}, {34, 80}, {35, 50.5}});
    Dummy({1, 0}).BeHit(SkillHit());
    Play(5.5);
    EXPECT_GE(CountHits(1033), 4);
    // 150 and 50.5 make 200.5 percent, of which the fraction is dropped.
    EXPECT_EQ(LastDamage(1033), Plain(200));

    Hits.clear();
    Learn({{33, 200}, {34, 80}, {43, 60}});
    Dummy({1, 0}).BeHit(SkillHit());
    Play(2);
    EXPECT_EQ(CountHits(1033), 1);
    // Node 43 turns the burns into a single hit, worth three of 200 percent.
    EXPECT_EQ(LastDamage(1033), Plain(600));
}

TEST_F(MasteryTest, WhatASkillKillsBurstsAndSoDoesAStruckBoss) {
    Learn({{38, 200}, {39, 100}, {33, 100}, {34, -20}, {40, 100}});
    Entity &near = Dummy({6, 0}), &far = Dummy({10, 0});
    HitInfo deadly = SkillHit();
    deadly._damage = BigInt::PowerOfTen(12);
    Dummy({5, 0}).BeHit(deadly);
    Play(1.2);
    EXPECT_EQ(CountHits(1038, &near), 1);
    EXPECT_EQ(CountHits(1038, &far), 0);
    EXPECT_EQ(LastDamage(1038), Plain(200));
    EXPECT_EQ(CountHits(1033, &near), 1);

    // The boss stands 1 from far and only has to be struck, not killed, for the burst; the dummy
    // killed before was 5 away and left far alone.
    AddEnemy({10, 1}, eUnitType::Boss).BeHit(SkillHit());
    Play(0.2);
    EXPECT_EQ(CountHits(1038, &far), 1);
}

TEST_F(MasteryTest, KillsAndSwapsGiveTheirBuffsAndAMeteorForEachMonster) {
    Learn({{56, 1}, {57, 2}, {58, 3}, {59, 4}});
    // A death without a hit from the hero gives him nothing. The seven kills that follow count as
    // five: 5 times 1, 2, 3 and 4.
    Dummy({5, 0}).ForceDeath();
    EXPECT_EQ(Buffs().attack_damage_per, 0);
    for (int i = 0; i < 7; ++i) Dummy({5, 0}).BeHit(DeadlyHit(*Hero));
    const auto buffs = [&] {
        return std::array{Buffs().attack_damage_per, Buffs().attack_speed,
                          Buffs().critical_rate + 10, Buffs().skill_damage};
    };
    EXPECT_EQ(buffs(), (std::array<double, 4>{5, 10, 15, 20}));
    Play(5.1);

    Learn({{55, 300}, {61, 1}, {62, 2}, {63, 3}, {64, 4}});
    Hits.clear();
    Dummy({5, 0}), Dummy({-20, 0});
    Entity& gone = Dummy({7, 0});
    Hero->SetWeapon(HeroEntity::OtherWeapon, true);
    // Dies after the swap and before its meteor lands, so two of the three dummies are hit.
    gone.ForceDeath();
    Play(9.9);
    EXPECT_EQ(Hits.size(), 2u);
    EXPECT_EQ(buffs(), (std::array<double, 4>{1, 2, 3, 4}));
}

class ArenaSkillTest : public SkillTest {
protected:
    void Enter(const std::vector<ArenaSkill>& skills) {
        KxUserData::SetKeyValue("is_use_pvp_item_3", 1);  // more than three count
        EnterArenaWith(skills);
        KxEventHandler::CallChangePreset();
    }

    double Of(eStat stat) const { return Hero->GetStats().Get(stat); }
};

TEST_F(ArenaSkillTest, LastingSkillsCountOnlyInTheArena) {
    const int mana = Hero->_mpBar->GetMaxMp();
    Enter({{204, 30, 40}, {14, 5}, {6, 2, 7}, {17, 8}, {101, 9}, {26, 5, 50}});
    EXPECT_EQ(Of(eStat::buff_skill_duration_nerf_per), 30);
    EXPECT_EQ(Of(eStat::pvp_buff_skill_damage_multiply), 40);
    // 5 from skill 14 and 7 from skill 6.
    EXPECT_EQ(Of(eStat::pvp_enhance_attack_damage), 12);
    EXPECT_EQ(Of(eStat::pvp_active_skill_end_damage_per), 8);
    EXPECT_EQ(Of(eStat::pvp_attack_damage_multiply), 0);  // no myth costume
    EXPECT_EQ(Hero->_mpBar->GetMaxMp(), mana * 2);

    gameState.StageType = eStageType::Stage;
    KxEventHandler::CallChangePreset();
    // The skills are still set and only the stage has changed, so the start of a match must be
    // ignored here.
    KxEventHandler::CallPVPStart();
    EXPECT_EQ(Of(eStat::pvp_enhance_attack_damage) + Of(eStat::hyper_all_stat_per), 0);
    EXPECT_EQ(Hero->_mpBar->GetMaxMp(), mana);
}

TEST_F(ArenaSkillTest, TheMatchBeginsAndEndsWithBuffs) {
    Enter({{27, 2, 50}, {40, 3, 60}, {19, 10, 70}, {36, 5, 1}});
    KxEventHandler::CallPVPStart();
    Skills.PvpSkill40();
    KxEventHandler::CallPVPStatsUpdate(10.5F);
    EXPECT_EQ(Of(eStat::ultra_all_stat_per), 50);
    EXPECT_EQ(Of(eStat::pvp_attack_damage_per), 0);
    // The bound of 10 is included: at 10.5 skill 19 still gave nothing. Of the buffs begun before,
    // the one of 2 seconds ends during the next 2.5 and the one of 3 seconds goes on.
    KxEventHandler::CallPVPStatsUpdate(10);
    Play(2.5);
    EXPECT_EQ(Of(eStat::ultra_all_stat_per), 0);
    EXPECT_EQ(Of(eStat::ultimate_all_stat_per), 60);
    EXPECT_EQ(Of(eStat::pvp_attack_damage_per), 70);
    EXPECT_EQ(Of(eStat::active_skill_cool_down_sec), 0);
}

TEST_F(ArenaSkillTest, ASecondSwapStacksAndRestartsWhatTheFirstBegan) {
    Enter({{1, 2}, {4, 2, 1}, {23, 2, 10}, {28, 2, 10}});
    const int mana = Hero->_mpBar->GetMaxMp();
    // The first buffs would end at 2 seconds, but 3 have passed after the loop, so what is still
    // on was restarted by the second swap at 1.5. It then ends at 3.5, within the 0.6 seconds
    // below.
    for (int swap = 0; swap < 2; ++swap) KxEventHandler::CallWeaponSwap(Hero), Play(1.5);
    EXPECT_TRUE(Hero->_isActiveSkillFree);
    EXPECT_EQ(Hero->_mpBar->GetMaxMp(), mana - 1);
    EXPECT_EQ(Of(eStat::pvp_enhance_attack_damage), 20);
    EXPECT_EQ(Of(eStat::pvp_damage_deduction), 10);
    Play(0.6);
    EXPECT_FALSE(Hero->_isActiveSkillFree);
    EXPECT_EQ(Hero->_mpBar->GetMaxMp(), mana);
}

TEST_F(ArenaSkillTest, SkillsAreAnsweredByTheirKind) {
    Equip({2, 10});
    SkillData *active = Skills.GetSkillData(2), *buff = Skills.GetSkillData(10);
    KxEventHandler::CallUseSkill(Hero, buff);  // before the arena
    Enter({{2, 5, 10}, {3, 1.5}, {203, 3, 2}, {5, 5, 4}, {7, 6}});
    buff->_curCool = 0;
    KxEventHandler::CallUseSkill(Hero, active);
    KxEventHandler::CallHeroEnhanceAttack(Hero, nullptr, eWeaponType::bow);
    Skills.PvpSkill7(1);
    EXPECT_EQ(Of(eStat::pvp_active_skill_damage_per), 10);
    EXPECT_EQ(Of(eStat::pvp_enhance_attack_damage), 4);
    EXPECT_EQ(Of(eStat::pvp_buff_skill_damage_per), 6);
    EXPECT_EQ(buff->_curCool, 1.5);
    // Every third buff skill adds 2. Neither the one used before the arena nor the active skill
    // counts, or the first 2 would come earlier.
    for (const int expected : {0, 0, 2, 2, 2, 4}) {
        KxEventHandler::CallUseSkill(Hero, buff);
        EXPECT_EQ(Of(eStat::pvp_buff_skill_end_damage_multiply), expected);
    }
}

}  // namespace
}  // namespace game
