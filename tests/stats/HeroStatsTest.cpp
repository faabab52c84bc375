/*
 * Checks how a hero's totals are put together from blocks of stats, one for each source such as
 * buffs, pets or cards. A test writes to the player's record, to a table or straight into a block,
 * raises the matching refresh event and reads the totals afterwards; the writing alone changes no
 * total. Swaps, kills and critical hits are played by raising their events or striking dummies,
 * and show up in the buff stats. Some expected values are computed from the loaded rows, so those
 * checks follow the tables when their numbers change.
 */
#include "battle/HeroTest.h"
#include "playerdata/collection/CollectionUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/growth/AwakeningCrystalUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/HeroPower.h"
#include "tables/collection/CollectionTables.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

class HeroStatsTest : public HeroTest {
protected:
    // Opens one source for direct editing. The change stays out of the totals until
    // CallHeroTotalStatsRefresh is raised.
    Stat& Block(eStatSource place) { return Hero->_heroStats.GetSource(place).ChangeStat(); }

    // The piece is owned first, then put on, and the event comes last so that the rebuild finds
    // both.
    static void Wear(eEquipmentType type, int id) {
        KxUserData::AddEquipment(id, 1);
        KxUserData::SetEquipmentUserData(type, id);
        KxEventHandler::CallEquipStatsRefresh(true);
    }
};

TEST_F(HeroStatsTest, ANewHeroHasHisStartingValuesAndHisDagger) {
    const Stat& stats = HeroView::GetStats();
    EXPECT_EQ(&stats, &Hero->GetStats());
    EXPECT_EQ(stats.hp, 5000);
    EXPECT_EQ(stats.attack_damage.ToDouble(),
              25 + KxSpecData::GetEquipmentStat(1)->equip_stat_value_01);
    EXPECT_EQ(stats.critical_power, 150);
    EXPECT_EQ(Hero->GetHp(), Hero->GetMaxHp());
}

TEST_F(HeroStatsTest, EachTotalLeavesOutItsSources) {
    // Each source gets its own decimal place, so a total tells which ones it holds: 111 is all
    // three, 100 leaves out buff and clover, 11 leaves out the dungeon.
    Block(eStatSource::Buff).evasion = 1;
    Block(eStatSource::Clover).evasion = 10;
    Block(eStatSource::TranscendDungeon).evasion = 100;
    Block(eStatSource::Pet).hyper_all_stat_per = 50;
    Block(eStatSource::Card).hyper_boss_damage_per = 20;
    KxEventHandler::CallHeroTotalStatsRefresh();

    EXPECT_EQ(Hero->GetStats().evasion, 111);
    EXPECT_EQ(Hero->GetBaseStats().evasion, 100);
    EXPECT_EQ(Hero->_heroStats.GetWolfStat().evasion, 11);
    // The 50 percent of hyper_all_stat_per raises the 20 to 30, but not itself.
    EXPECT_EQ(Hero->GetStats().hyper_boss_damage_per, 30);
    EXPECT_EQ(Hero->GetStats().hyper_all_stat_per, 50);
}

TEST_F(HeroStatsTest, ABuffGivesNoPowerAndEndsWithThePreset) {
    const BigInt power = Utils::GetHeroPower();
    Buff("attack_damage_per", 100);
    EXPECT_EQ(Hero->GetStats().attack_damage_per, 100);
    EXPECT_EQ(Utils::GetHeroPower(), power);
    KxEventHandler::CallChangePreset();
    EXPECT_EQ(Hero->GetStats().attack_damage_per, 0);
}

TEST_F(HeroStatsTest, GrowthReachesTheTotalsWithItsEvent) {
    const BigInt attack = Hero->GetStats().attack_damage;
    Buff("add_training_effect_per", 50);
    KxUserData::AddTrainingLevel(1, 10);
    KxEventHandler::CallTrainingStatsRefresh();
    // Ten levels give 1000, and the bonus of 50 percent makes it 1500.
    EXPECT_EQ(Hero->GetStats().attack_damage, attack + 1500);

    const double ofGrade = Hero->GetStats().damage_multiply;
    Buff("add_awakening_option_add_per", 100);
    KxUserData::GetAwakeningCrystal(1)._level = 2;
    KxEventHandler::CallAwakeningStatsRefresh();
    EXPECT_DOUBLE_EQ(Hero->GetStats().attack_damage_per,
                     2 * KxSpecData::GetAwakeningCrystal(1)->GetStatValue(2));
    EXPECT_EQ(Hero->GetStats().damage_multiply, ofGrade);

    KxUserData::AltarLevelUp("dagger_altar", 2);
    KxEventHandler::CallAltarStatsRefresh();
    EXPECT_EQ(Hero->GetStats().altar_attack_per,
              KxSpecData::GetAltar("dagger_altar", 2)->stat_value_01);
    // 60 and 40 add up to 100 percent, which doubles the altar.
    Record().Costume()._newStatDic = {{119, {60, 0}}, {31, {40, 0}}};
    KxEventHandler::CallAltarStatsRefresh();
    EXPECT_EQ(Hero->GetStats().altar_attack_per,
              2 * KxSpecData::GetAltar("dagger_altar", 2)->stat_value_01);

    Record().Title()._haveTitleList = {1};
    KxEventHandler::CallTitleStatsRefresh();
    EXPECT_EQ(Hero->GetStats().title_attack_damage_per, 1);

    Buff("add_dagger_costume_have_effect_per", 100);
    KxUserData::AddCostume(1);
    KxEventHandler::CallCostumeStatsRefresh();
    EXPECT_EQ(Hero->GetStats().costume_attack_damage_per, 6);
}

TEST_F(HeroStatsTest, ACollectionSkipsItsFirstRowAndStaysAtItsLast) {
    LoadTable<CollectionStatsSpecData>("CollectionStat",
                                       {{"rNo", "collection_id", "stat_type", "stat_value"},
                                        {"1", "1", "evasion", "1"},
                                        {"2", "1", "evasion", "2"},
                                        {"3", "1", "evasion", "3"}});
    // Level 1 gives the second row, level 2 would give the third, and from there on the value
    // stays at 3. Level 0 gives nothing.
    for (const auto& [level, value] : {std::pair{0, 0}, {1, 2}, {3, 3}, {99, 3}}) {
        Record().Collection()._list.Get(1)._level = level;
        KxEventHandler::CallCollectionStatsRefresh();
        EXPECT_EQ(Hero->GetStats().evasion, value) << level;
    }
}

TEST_F(HeroStatsTest, WhatTheTablesDoNotKnowIsSkipped) {
    const BigInt power = Utils::GetHeroPower();
    KxUserData::GetEquipPresetData()._eqRingId = 9999;
    Record().Training()._list.GetEnlisted(9999)._level = 1;
    Record().Crystal()._crystals.Get(9999)._level = 1;
    Record().Collection()._list.Get(9999)._level = 1;
    Record().Altars().AddLevel("no_altar", 1);
    Record().GetEquipSkills(eSkillType::passive) = {9999};
    for (const Event<>* refresh :
         {&KxEventHandler::CallChangePreset, &KxEventHandler::CallTrainingStatsRefresh,
          &KxEventHandler::CallAwakeningStatsRefresh,
          &KxEventHandler::CallCollectionStatsRefresh}) {
        (*refresh)();
    }
    // One number stands for the sources touched above, so it would move if an unknown id had given
    // something.
    EXPECT_EQ(Utils::GetHeroPower(), power);
}

TEST_F(HeroStatsTest, UniqueOptionsAddUpAndAnswerOnlyTheirHeroAndOccasion) {
    LoadTable<EquipmentUniqueOptionSpecData>(
        "EquipmentUniqueOption",
        {{"rNo", "equipment_id", "unique_option_type", "unique_option_vlaue"},
         {"1", "25", "3", "8"},
         {"2", "97", "10", "3"},
         {"3", "133", "10", "4"}});
    Wear(eEquipmentType::dagger, 25);
    Wear(eEquipmentType::ring, 97);
    Wear(eEquipmentType::necklace, 133);
    const Stat& buffs = Hero->GetBuffStats();

    // A swap by somebody else must not count. The hero's own gives 3 of the ring and 4 of the
    // necklace, added because their option type is the same.
    KxEventHandler::CallWeaponSwap(&Dummy({5, 0}));
    EXPECT_EQ(buffs.normal_attack_critical_rate, 0);
    KxEventHandler::CallWeaponSwap(Hero);
    EXPECT_EQ(buffs.normal_attack_critical_rate, 7);

    for (const eAttackType attack : {eAttackType::NormalAttack, eAttackType::EnhanceAttack}) {
        HitInfo hit = Hero->GetHitInfo(0, eWeaponType::dagger, attack);
        KxEventHandler::CallHeroCriticalHit(Hero, &hit, nullptr);
    }
    // Two critical hits of different kinds were reported, yet the 8 is given once.
    EXPECT_EQ(buffs.enhance_attack_critical_power, 8);
}

TEST_F(HeroStatsTest, PassiveSkillsCountWhileEquippedAndGrowWithSetsOfRunes) {
    const int mana = Hero->_mpBar->GetMaxMp();
    EquipPassives({33, 41});
    const double plain = KxSpecData::GetSkill(33)->GetSkillDamage(1);
    EXPECT_EQ(Hero->GetStats().monster_damage_per, plain);
    EXPECT_GT(Hero->_mpBar->GetMaxMp(), mana);

    const std::vector<double>& factors = KxSpecData::GetSkill(33)->all_ss_stats_value;
    SkillRuneUserData rune;
    rune._runeId = KxSpecData::GetSkillRunes(33).front()->rNo;
    rune._grade = 5;
    // One rune of this grade changes nothing, two bring the first factor and nine the last. The
    // list is refilled with copies of the same rune each time, so the counts do not add up across
    // rounds.
    for (const auto& [runes, factor] :
         {std::pair{1, 1.0}, {2, factors.front()}, {9, factors.back()}}) {
        Record().GetSkill(33).GetSkillRuneList().assign(runes, rune);
        KxEventHandler::CallSkillStatsRefresh();
        EXPECT_DOUBLE_EQ(Hero->_heroStats.GetSkillStatData(33)->GetValue0(), plain * factor);
    }

    EquipPassives({});
    EXPECT_EQ(Hero->GetStats().monster_damage_per, 0);
    EXPECT_EQ(Hero->_mpBar->GetMaxMp(), mana);
}

TEST_F(HeroStatsTest, EachSwapEndsTheRaisedLimitOfSpeedByItsOwnTime) {
    EquipPassives({46});
    // Enough to reach the usual limit of speed, so that a raised limit shows in GetAttackSpeed.
    Buff("attack_speed", 500);
    const float seconds = KxSpecData::GetSkill(46)->value_1;
    const double usual = Hero->GetAttackSpeed();
    KxEventHandler::CallWeaponSwap(Hero);
    Run(seconds * 0.75);
    KxEventHandler::CallWeaponSwap(Hero);
    EXPECT_GT(Hero->GetAttackSpeed(), usual);
    // Now 1.25 times the duration has passed since the first swap and 0.5 since the second. The
    // speed is back to usual, so the end of the first swap's time is not put off by the second.
    Run(seconds * 0.5);
    EXPECT_EQ(Hero->GetAttackSpeed(), usual);
}

TEST_F(HeroStatsTest, KillsStackABuffUpToTheSkillsLimit) {
    EquipPassives({30});
    const SkillSpecData& skill = *KxSpecData::GetSkill(30);
    Dummy({5, 0}).ForceDeath();
    EXPECT_EQ(Hero->GetStats().attack_damage_per, 0);
    // Two kills beyond the limit show that the stack stops at value_2. The death before had no hit
    // from the hero and so does not count.
    for (int i = 0; i < skill.value_2 + 2; ++i) Dummy({5, 0}).BeHit(DeadlyHit(*Hero));
    EXPECT_DOUBLE_EQ(Hero->GetStats().attack_damage_per, skill.GetSkillDamage(1) * skill.value_2);
}

TEST_F(HeroStatsTest, TheShownTotalsAreThoseOfTheFight) {
    for (const char* stat : {"attack_damage_per", "ultra_attack_damage_per", "damage_multiply",
                             "hp_per", "hp_multiply", "ultra_hp_per"})
        Buff(stat, 100);
    const auto shown = [&](std::string_view key) { return Hero->GetStats().GetStatValue(key); };
    const HitInfo hit = Hero->GetHitInfo(0, eWeaponType::dagger, eAttackType::None);
    EXPECT_EQ(shown("calculate_attack_damage"), hit._damage.ToDouble());
    EXPECT_EQ(shown("calculate_hp"), Hero->GetMaxHp().ToDouble());
}

TEST_F(HeroStatsTest, AHeroWhoIsGoneFollowsNothing) {
    int rebuilds = 0;
    // The listener belongs to the event handler and not to the hero, so it goes on counting once
    // he is gone.
    KxEventHandler::CallRefreshHeroStatsUI.Add(KxEventHandler::ins.Get(),
                                               [&](const Stat*) { ++rebuilds; });
    Hero->GetGameObject().Destroy();
    Run();
    KxEventHandler::CallChangePreset();
    KxEventHandler::CallCostumeStatsRefresh();
    KxEventHandler::CallHeroTotalStatsRefresh();
    EXPECT_EQ(rebuilds, 0);
    // The view then gives empty stats instead of those of the lost hero.
    EXPECT_EQ(HeroView::GetStats().attack_damage, 0);
}

}  // namespace
}  // namespace game
