/*
 * Checks the rules that stage, dungeon and transcendence tables apply to their rows: clamped
 * look-ups, grown hp, drop weights, score levels, rewards and banned skills. StageTablesTest and
 * DungeonTablesTest are two names for one fixture, so they group results but share the same
 * set-up. Tests load only the columns they need, and the rest keep their defaults. Options, events
 * and the player's own stats feed into the results, so some tests load or change them halfway and
 * look again.
 */
#include "tables/PlayerTablesTest.h"
#include "tables/live/EventTables.h"
#include "tables/live/VipTables.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/StageTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {

using namespace KxSpecData;
using StageTablesTest = PlayerTablesTest;
using DungeonTablesTest = PlayerTablesTest;

TEST_F(StageTablesTest, ASavedStageOutsideTheTableReadsTheNearest) {
    EXPECT_EQ(GetStage(), nullptr);
    EXPECT_TRUE(GetBossRewards().empty());
    LoadTable<StageSpecData>("Stage",
                             {{"rNo", "difficulty", "boss_reward_type_01", "boss_reward_count_01",
                               "boss_reward_type_03", "boss_reward_count_03"},
                              {"1", "normal", "", "", "", ""},
                              {"2", "normal", "", "", "", ""},
                              {"3", "hard", "gem", "5", "gold", "9"}});
    LoadTable<StageMonsterSpecData>("StageMonster", {{"exp"}, {"1"}, {"2"}});
    // Stage 8 lies past both tables. Each look-up is held to its own table, so the stage reads row
    // 3 of three and the monster row 2 of two. A stage of 0 is raised to 1.
    KxUserData::Mine().Profile()._stage = 8;
    EXPECT_EQ(NumberOf(GetStage()), 3);
    EXPECT_EQ(NumberOf(GetStage(0)), 1);
    EXPECT_EQ(GetStageMonster()->exp, 2);
    // Slot 2 has no column at all. The rewards skip it and go on to slot 3 instead of stopping.
    EXPECT_EQ(Describe(GetBossRewards()), (Lines{"gem 5", "gold 9"}));
    // Stages are grouped by difficulty: 1 and 2 are normal, 3 is hard.
    ASSERT_EQ(GetStageDic().size(), 2U);
    EXPECT_EQ(NumbersOf(GetStageDic()[0].Stages), (std::vector{1, 2}));
}

TEST_F(StageTablesTest, EmptyHpGrowsFromTheRowAboveWhicheverTableComesLast) {
    // The header takes index 0, so rows[n] is stage n and the table has 102 stages. Only stages 1,
    // 20 and 100 state an hp, and the others derive theirs from the row above.
    std::vector<Lines> rows(103, {"", ""});
    rows[0] = {"monster_hp", "boss_monster_hp"};
    rows[1] = rows[20] = rows[100] = {"1000", ""};
    LoadTable<StageMonsterSpecData>("StageMonster", rows);
    // Taken while no balance option is loaded, when an empty hp simply repeats the 1000 above it.
    // The pointer is kept to show below that loading the option leaves this row as it was.
    const StageMonsterSpecData* withoutOption = GetStageMonster(2);
    LoadOptions({{"stage_monster_balance", "1.05", "1.15", "2"}});
    // Stage 2 gets 1000 * 1.05 = 1050 and stage 3 gets 1102.5, read as 1102. Stage 21 grows by
    // 1.14, between the first two option values. Stage 101 takes the third value and doubles to
    // 2000, and stage 102 goes on from there to 2100.
    for (const auto& [stage, hp] :
         {std::pair{2, 1050}, {3, 1102}, {21, 1140}, {101, 2000}, {102, 2100}}) {
        EXPECT_EQ(GetStageMonster(stage)->monster_hp.ToInt(), hp) << stage;
        // No row states a boss hp, so there is nothing to grow from and it stays 0.
        EXPECT_EQ(GetStageMonster(stage)->boss_monster_hp.ToInt(), 0);
    }
    EXPECT_EQ(withoutOption->monster_hp.ToInt(), 1000);

    // Now the option is there before the table, and the growth must still be applied: 2000 * 1.05
    // = 2100.
    rows[1][0] = "2000";
    LoadTable<StageMonsterSpecData>("StageMonster", rows);
    EXPECT_EQ(GetStageMonster(2)->monster_hp.ToInt(), 2100);
}

TEST_F(StageTablesTest, DropBonusesAreTakenFromTheLastGoldRowAndHotTimesJoin) {
    LoadTable<StageDropSpecData>("StageItemDrop", {{"stage_id", "drop_item_type", "drop_item_prob"},
                                                   {"1", "gold", "10"},
                                                   {"1", "gold", "700"},
                                                   {"1", "light_essence", "300"},
                                                   {"1", "eqMatSSS_1", "15"},
                                                   {"2", "gem", "0"},
                                                   {"2", "dice", "0"}});
    // Both weights are 0, so no draw can decide and the first row is returned. A stage without
    // rows gives null.
    EXPECT_EQ(GetRandomDropItem(2)->drop_item_type, "gem");
    EXPECT_EQ(GetRandomDropItem(3), nullptr);

    LoadTable<EventSpecData>("Event",
                             {{"event_type", "end_date", "resource2", "need_cnt", "need_cnt_up"},
                              {"hot_time", "2030-01-01 00:00:00", "event_draw", "2", "100"}});
    // Essence rises by half from 300 to 450, and the material by a tenth from 15 to 16.5, cut to
    // 16. The added 150 and 1 come off the last gold row, 700 - 151 = 549, so the sum of the
    // table's weights stays 1025. The first gold row is not touched.
    Hero.essence_drop_per = 50;
    Hero.eq_mat_sss_drop_per = 10;
    std::vector<StageDropSpecData> drops;
    std::vector<int> weights;
    GetRandomDropItemData(drops, weights);
    EXPECT_EQ(weights, (std::vector{10, 549, 450, 16, 100}));
    // The hot time joins as one more drop on top of that sum. Its weight is need_cnt_up, 100, and
    // its amount is need_cnt, 2.
    EXPECT_EQ(Describe({Utils::ReplaceRewardData(drops.back()).value()}), Lines{"event_draw 2"});
    // The table rows of stage 2 weigh 0, so the event drop with its 100 is certain and the check
    // does not depend on chance.
    EXPECT_EQ(GetRandomDropItem(2)->drop_item_type, "event_draw");
}

TEST_F(StageTablesTest, OnlyGoldAndExperienceAreRaised) {
    const StageDropSpecData gold{1, "gold", 1, 1}, gem{1, "gem", 3, 1};
    StageMonsterSpecData monster;
    monster.exp = 40;
    Hero.gold_drop_per = 10;
    // The percentage is multiplied by 0.01 in single precision: 10 times 0.01F is 0.0999999978,
    // added to 1. The exact comparison notices a change to that arithmetic.
    EXPECT_EQ(gold.GetCnt(), 1.0999999977648258);
    EXPECT_EQ(gem.GetCnt(50), 3);
    EXPECT_EQ(monster.GetExp(), 40);

    LoadTable<VipSpecData>("Vip",
                           {{"buff_type_01", "buff_value_01", "buff_type_02", "buff_value_02"},
                            {"add_gold_per", "40", "add_exp_per", "25"}});
    // The bonuses are added before they multiply: 10 from the hero, 40 from VIP and 50 from the
    // argument make 100 percent, so 1 becomes 2. Experience takes the VIP buff alone, 40 * 1.25 =
    // 50.
    EXPECT_NEAR(gold.GetCnt(50), 2, 1e-6);
    EXPECT_EQ(monster.GetExp(), 50);
}

TEST_F(DungeonTablesTest, AScoreLeadsToTheLevelAboveTheHighestReached) {
    constexpr eStageType Gold = eStageType::DungeonGold;
    LoadTable<DungeonRewardSpecData>("DungeonReward", {{"dungeon_type", "difficulty", "need_power"},
                                                       {"DungeonGold", "1", "100"},
                                                       {"DungeonEq", "7", "1"},
                                                       {"DungeonGold", "2", "200"},
                                                       {"DungeonGold", "3", "300"}});
    // Reaching the need_power of a level leads to the next one: 99 would still give level 1, and
    // 100 gives level 2. Past the last need the top level stays.
    for (const auto& [score, level] :
         {std::pair{0, 1}, {50, 1}, {100, 2}, {199, 2}, {250, 3}, {900, 3}}) {
        EXPECT_EQ(GetDungeonRewardData(Gold, score)->difficulty, level) << score;
    }
    // Kills do not go by need_power. The level rises at the first kill and again at 101, and then
    // stops at the last row.
    for (const auto& [kills, level] :
         {std::pair{0, 1}, {1, 2}, {100, 2}, {101, 3}, {600, 3}, {601, 3}}) {
        EXPECT_EQ(GetDungeonTranscendRewardData(Gold, kills)->difficulty, level) << kills;
    }
    EXPECT_EQ(GetDungeonRewardData(Gold, 0)->_beforeSpecData, nullptr);
    // The row before is the previous one of the same dungeon, although a DungeonEq row stands
    // between them in the table.
    EXPECT_EQ(GetDungeonRewardData(Gold, 100)->_beforeSpecData->difficulty, 1);
    EXPECT_EQ(GetDungeonRewardData(eStageType::DungeonCard, 5), nullptr);
    EXPECT_TRUE(GetDungeonRewardDatas(eStageType::DungeonCard).empty());
    EXPECT_THROW(
        LoadTable<DungeonRewardSpecData>("DungeonReward", {{"dungeon_type"}, {"dungeongold"}}),
        DataError);
}

TEST_F(DungeonTablesTest, CostumesImproveRewardsInTheirOwnDungeonOnly) {
    LoadTable<DungeonRewardSpecData>(
        "DungeonReward",
        {{"dungeon_type", "reward_type_01", "reward_count_01", "rand_type", "rand_count",
          "rand_per", "rand_type2", "rand_count2", "rand_per2"},
         {"DungeonEq", "sss_skill_merge_mat", "4", "eqMatSSS_random", "1", "5", "gem", "9", "0"}});
    const DungeonRewardSpecData& level = *GetDungeonRewardList(eStageType::DungeonEq).at(0);
    OwnCostumeStats({{102, 3}, {108, 2}, {1034, 1}});

    // The dungeon is passed in and need not be that of the row. As DungeonSkill the merge material
    // triples from 4 to 12 and the chance stays 5. As DungeonEq the count stays 4 and the chance
    // becomes 5 + 2 + 1 = 8. The second random reward has a chance of 0 and is left out of the
    // list.
    const std::vector<RewardData> skill = level.GetRewardDatas(eStageType::DungeonSkill);
    const std::vector<RewardData> gear = level.GetRewardDatas(eStageType::DungeonEq);
    EXPECT_EQ(Describe(skill), (Lines{"sss_skill_merge_mat 12", "eqMatSSS_random 1"}));
    EXPECT_EQ(skill.at(1)._subText, "5%");
    EXPECT_EQ(gear.at(0)._cnt, 4);
    EXPECT_EQ(gear.at(1)._dungeonRewardRandPer, 8);

    // 5 + 200 would exceed certainty, so the chance is capped at 100.
    OwnCostumeStats({{108, 200}});
    EXPECT_EQ(level.GetRewardDatas(eStageType::DungeonEq).at(1)._dungeonRewardRandPer, 100);
}

TEST_F(DungeonTablesTest, TheGuildSumsItsLevelsAndItsStarsReachSteps) {
    LoadTable<DungeonRewardSpecData>(
        "DungeonReward", {{"dungeon_type", "difficulty", "reward_type_01", "reward_count_01",
                           "reward_type_02", "reward_count_02"},
                          {"GuildDungeonBuff", "1", "gold", "100", "", ""},
                          {"GuildDungeonBuff", "2", "gem", "5", "gold", "50"},
                          {"GuildDungeonBuff", "3", "gem", "7", "", ""}});
    // Levels 1 and 2 are summed by reward type, gold 100 + 50, in the order in which the types
    // first appear. Level 3 lies above the limit and adds nothing.
    EXPECT_EQ(Describe(GetGuildDungeonSumRewardDatas(2, eStageType::GuildDungeonBuff)),
              (Lines{"gold 150", "gem 5"}));
    EXPECT_EQ(GetGuildDungeonStageMonster(eStageType::GuildDungeonBuff, 4), nullptr);

    LoadOptions({{"guild_dungeon_star_multiply_1", "3", "10"},
                 {"guild_dungeon_star_multiply_2", "6", "20"}});
    // The highest step reached counts alone: 6 stars give 20, not 10 + 20.
    for (const auto& [stars, bonus] : {std::pair{2, 0}, {3, 10}, {6, 20}, {20, 20}}) {
        EXPECT_EQ(GetGuildDungeonStarBonusRewardPer(stars), bonus);
    }
}

TEST_F(DungeonTablesTest, SkillsAreBannedForTheirWeek) {
    const std::string week = ToText(KxTimer::GetNowWeekNumber());
    LoadTable<TranscendenceSpecData>("TranscendenceDungeon",
                                     {{"week", "lock_skill_id5"}, {week, "12"}});
    // A week may appear only once. The failed load keeps the table before it, so skill 12 is still
    // banned below.
    EXPECT_THROW(LoadTable<TranscendenceSpecData>("TranscendenceDungeon", {{"week"}, {"1"}, {"1"}}),
                 DataError);
    EXPECT_TRUE(IsTranscendDungeonBanSkill(12));
    EXPECT_FALSE(IsTranscendDungeonBanSkill(13));
    // This day falls in a later week, for which the table has no row, so the ban ends.
    SetNow("2027-01-11 12:00:00");
    EXPECT_FALSE(IsTranscendDungeonBanSkill(12));
}

TEST_F(DungeonTablesTest, AugmentationsAndBuffsEndWhereTheirRowsDo) {
    LoadTable<TranscendenceDungeonAugmentationSpecData>(
        "TranscendenceDungeonAugmentation", {{"rNo", "requirement_rNo", "level", "is_show"},
                                             {"11", "0", "1", "1"},
                                             {"12", "11", "2", "1"},
                                             {"21", "0", "1", "0"}});
    // Row 21 is also of level 1 but is not shown, so it is left out.
    EXPECT_EQ(GetAugmentationRnos(1), std::vector{11});
    // The next level is the row that requires this one. No row requires 12, so the answer is 0.
    EXPECT_EQ(GetAugmentationNextLevelRno(11), 12);
    EXPECT_EQ(GetAugmentationNextLevelRno(12), 0);

    LoadOptions({{"transcendence_dungeon_buff_1_0", "5"},
                 {"transcendence_dungeon_buff_1_1", "8", "2", "", "", "hp"}});
    // Buff levels count from 0, so two rows make level 1 the highest. A buff without rows gives 0
    // as well.
    EXPECT_EQ(GetBuffMaxLevel(1), 1);
    EXPECT_EQ(GetBuffMaxLevel(0) + GetBuffMaxLevel(9), 0);
    EXPECT_EQ(GetBuffInfo(1, 1).Value0, 8);
    EXPECT_EQ(GetBuffInfo(1, 2).Stat + GetBuffInfo(-1, 1).Stat, "");
}

}  // namespace game
