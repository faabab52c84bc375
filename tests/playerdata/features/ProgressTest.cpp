/*
 * Checks how play moves the player's progress: hero experience, stages, guide missions, quests and
 * titles. A deed is reported through an Add function, which updates the counters and raises events
 * for the screens. Watch writes those events into the log, and TakeLog empties it, so each
 * expectation sees what happened since the last one. The tests set the clock, the stage type or
 * the tables to reach the borders where counting stops, resets or is cut off.
 */
#include <limits>
#include "FeatureTest.h"
#include "core/enums/StageType.h"
#include "playerdata/progress/HeroProgress.h"
#include "stats/Stat.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/TitleTable.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/live/QuestTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using namespace KxUserData;

class HeroLevelTest : public FeatureTest {
protected:
    HeroLevelTest() {
        LoadTable<HeroLevelSpecData>("HeroLevel", {{"rNo", "level", "need_exp", "reward_gem"},
                                                   {"1", "1", "100", "1"},
                                                   {"2", "2", "150", "10"},
                                                   {"3", "3", "200", "30"}});
        Watch(shellState.ShowRewards, "gifts");
    }
};

TEST_F(HeroLevelTest, SeveralLevelsKeepTheRestAndGiveTheGemsOfTheLast) {
    // 300 pays 100 and 150 for two levels and leaves 50 of the 200 needed next, which is 0.25. The
    // gems are those of level 3 for both levels gained, 2 x 30 = 60, and the gifts are shown once.
    AddHeroExp(300);
    EXPECT_EQ(GetHeroLevel(), 3);
    EXPECT_EQ(GetHeroExpPer(), 0.25f);
    EXPECT_EQ(GetGem(), 60);
    EXPECT_EQ(GetMasteryPoint(), 2);
    EXPECT_EQ(TakeLog(), Lines{"gifts"});

    // 50 + 160 passes the 200 of the last row. The price is taken and 10 remain, but there is no
    // level to gain, so no gems and no event follow.
    AddHeroExp(160);  // the table ends here
    EXPECT_EQ(GetHeroLevel(), 3);
    EXPECT_EQ(Data()._profile._exp, 10);
    EXPECT_EQ(GetGem(), 60);
    EXPECT_EQ(TakeLog(), Lines());
}

TEST_F(HeroLevelTest, WhatIsNoNumberGivesNothing) {
    // Such a value would spoil the stored sum for good, so it is dropped before it is added.
    AddHeroExp(std::numeric_limits<double>::quiet_NaN());
    AddHeroExp(std::numeric_limits<double>::infinity());
    EXPECT_EQ(GetHeroLevel(), 1);
    EXPECT_EQ(Data()._profile._exp, 0);
}

using ProgressTest = FeatureTest;

TEST_F(ProgressTest, OnlyAWinAtTheBestStageClearsANewOne) {
    LoadTable<StageSpecData>("Stage", {{"rNo"}, {"1"}, {"2"}, {"3"}, {"4"}});
    LoadTable<GuideMissionSpecData>("GuideMission",
                                    {{"rNo", "condition_id"}, {"1", "stage_clear"}});
    SetBestStage(3);
    Watch(KxEventHandler::CallStageClear, "clear");
    Watch(KxEventHandler::CallMissionUiRefresh, "refresh");
    SetStage(2);
    // Plays one win and returns the stage, the best stage and the number of events raised.
    const auto win = [&] {
        AddStage(1);
        return Ints{GetStage(), GetBestStage(), static_cast<int>(TakeLog().size())};
    };
    // Stage 2 lies below the best, so the hero moves on and no event is raised. The win at 3 is
    // new and raises both.
    EXPECT_EQ(win(), (Ints{3, 3, 0}));
    EXPECT_EQ(win(), (Ints{4, 4, 2}));
    // Stage 4 is the last row, so there is nothing further to clear.
    EXPECT_EQ(win(), (Ints{4, 4, 0}));
    // With the best stage at the end of the table, a win at an earlier stage leaves the hero there
    // instead of moving him on.
    SetStage(2);
    EXPECT_EQ(win(), (Ints{2, 4, 0}));
    EXPECT_EQ(GetTitleProgressData(eTitleCondiType::MaxStageNum)._value, 4);
}

TEST_F(ProgressTest, DeedsCountWhileTheMissionAsksAndSummonsAlways) {
    using enum eMissionCondition;
    LoadTable<GuideMissionSpecData>("GuideMission",
                                    {{"rNo", "condition_id"}, {"1", "normalAttack"}});
    Watch(KxEventHandler::CallMissionUiRefresh, "refresh");
    // The current mission asks for attacks, so the kill is lost. The summons are counted ahead of
    // their mission, but raise no refresh.
    AddMission(monster_kill, 1);
    AddMission(summon_card, 10);
    EXPECT_EQ(TakeLog(), Lines());
    AddMission(normalAttack, 3);
    EXPECT_EQ(TakeLog(), Lines{"refresh"});
    // Attacks in Pvp do not count. The stage type is global and has to be set back before the rest
    // is checked.
    gameState.StageType = eStageType::Pvp;
    AddMission(normalAttack, 1);
    gameState.StageType = eStageType::None;

    EXPECT_EQ(GetMissionCnt(monster_kill, 0), 0);
    EXPECT_EQ(GetMissionCnt(summon_card, 0), 10);
    EXPECT_EQ(GetMissionCnt(normalAttack, 0), 3);
    // Taking 5 from 3 stops at 0.
    EXPECT_EQ(GetMission().AddMissionCnt(normalAttack, -5)._cnt, 0);
}

TEST_F(ProgressTest, ATowerRecordBeyondAnIntStillClearsItsMission) {
    EXPECT_EQ(GetMissionCnt(eMissionCondition::dungeon_tower_clear, 5), 0);
    // The record does not fit into an int, whose largest value is 2147483647. Narrowed before the
    // comparison with floor 5, it could turn negative and the mission would stay open.
    GetDungeonRecordData(eStageType::DungeonTower).SetRecordValue1(3'000'000'000);
    EXPECT_EQ(GetMissionCnt(eMissionCondition::dungeon_tower_clear, 5), 1);
}

class QuestRecordTest : public FeatureTest {
protected:
    QuestRecordTest() {
        LoadTable<QuestSpecData>("Quest", {{"rNo", "quest_type", "order_type", "quest_condition"},
                                           {"1", "daily", "", "1"},
                                           {"2", "daily", "repeat", "1"},
                                           {"3", "weekly", "", "1"}});
        Data()._quest = {};
        // Init has to follow the table and the empty record, since the day and week ends that the
        // tests rely on are counted from the present clock.
        Data()._quest.Init();
        Watch(KxEventHandler::CallQuestRefresh, "refresh");
    }

    static Ints Counts() {
        return {GetQuestValue(1).cnt, GetQuestValue(2).cnt, GetQuestValue(3).cnt};
    }
};

TEST_F(QuestRecordTest, ADeedReachesAllQuestsOfItsConditionOnceTheyAreUnlocked) {
    // No quest asks for training, so this raises no refresh. The kills reach three quests but
    // raise a single one.
    AddQuestValue(eQuestCondiType::Training, 1);
    AddQuestValue(eQuestCondiType::MonsterKill, 13);
    EXPECT_EQ(TakeLog(), Lines{"refresh"});
    // Takes 10 of the 13 and keeps the other 3 for the next round.
    ClearQuestValue(2, 10);
    EXPECT_EQ(Counts(), (Ints{13, 3, 13}));
    EXPECT_EQ(GetQuestValue(2).clearCnt, 1);

    LoadTable<ContentsUnlockSpecData>("ContentsUnlock",
                                      {{"rNo", "button", "unlock_codition", "unlock_codition_cnt"},
                                       {"1", "btn_quest", "hero_level", "9"}});
    // The hero is at level 1 and the quest button now asks for 9, so the deed is not counted.
    AddQuestValue(eQuestCondiType::MonsterKill, 1);
    EXPECT_EQ(Counts(), (Ints{13, 3, 13}));
}

TEST_F(QuestRecordTest, DayAndWeekEndAtMidnightAndSpareQuestsThatRepeat) {
    AddQuestValue(eQuestCondiType::MonsterKill, 5);
    const QuestValueData& shown = GetQuestValue(1);
    // The cases build on each other and must run in this order. A clock set back changes nothing,
    // the daily quest falls to 0 at midnight while the repeating one keeps its 5, and the weekly
    // one follows in the next week.
    const std::pair<const char*, Ints> cases[] = {{"2026-12-01 00:00:00", {5, 5, 5}},
                                                  {"2027-01-04 23:59:59", {5, 5, 5}},
                                                  {"2027-01-05 00:00:00", {0, 5, 5}},
                                                  {"2027-01-13 08:00:00", {0, 5, 0}}};
    for (const auto& [now, counts] : cases) {
        SetNow(now);
        Data()._quest.GetQuestDayEndTime(true);
        Data()._quest.GetQuestWeekEndTime(true);
        EXPECT_EQ(Counts(), counts) << now;
    }
    // The new week is counted from the day of the reset, 13 January plus seven days, and ends at
    // midnight.
    EXPECT_EQ(Data()._quest._weekEndTime, "2027-01-20 00:00:00");
    // The reset changes the record in place, so a reference held since before still shows the
    // quest.
    EXPECT_EQ(&shown, &GetQuestValue(1));
}

class TitleRecordTest : public FeatureTest {
protected:
    TitleRecordTest() {
        LoadTable<TitleSpecData>(
            "Title", {{"rNo", "grade", "title_condition_type", "title_condition_cnt", "stat_type",
                       "stat_value"},
                      {"1", "d", "MonsterKill", "100", "gold_drop_per", "10"}});
    }

    static double Progress(eTitleCondiType condition) {
        return GetTitleProgressData(condition)._value;
    }
};

TEST_F(TitleRecordTest, ATitleIsTakenOnceItIsEarnedAndWornOnceItIsOwned) {
    AddMonsterKill(99);
    EXPECT_FALSE(AcquisitionTitle(1));
    // Wearing a title that is not owned is ignored.
    EquipTitle(1);
    EXPECT_FALSE(IsEquipTitle(1));

    AddMonsterKill(1);
    EXPECT_TRUE(AcquisitionTitle(1));
    // A title already owned cannot be taken again, and one without a row cannot be taken at all.
    EXPECT_FALSE(AcquisitionTitle(1));
    EXPECT_FALSE(AcquisitionTitle(2));
    EXPECT_EQ(Progress(eTitleCondiType::HaveTitleCount), 1);
    EquipTitle(1);
    EXPECT_TRUE(IsEquipTitle(1));
}

TEST_F(TitleRecordTest, TheRecountFollowsTheRecordButNeverLowersWhatWasReached) {
    using enum eTitleCondiType;
    // These values lie above what the new record holds. The recount keeps 9 for VIPLevel and
    // MonsterKill, but sets MaxStageNum to the actual stage, 1.
    for (auto condition : {VIPLevel, MaxStageNum, MonsterKill})
        TitleUserData::SetValueProgress(condition, 9);
    Data()._altars.AddLevel("boots_altar", 4);
    // A number of 400 digits is beyond the range of a double and is cut to the largest one instead
    // of becoming infinite.
    GetDungeonRecordData(eStageType::DungeonGold)
        .SetRecordValue1(*BigInt::FromText(std::string(400, '9')));
    TitleUserData::AutoRegisterAllProgressData();
    const std::pair<eTitleCondiType, double> cases[] = {
        {VIPLevel, 9},
        {MonsterKill, 9},
        {MaxStageNum, 1},
        {AltarLevel_Shoes, 4},
        {CompleteMissionMarathon, 0},
        {DungeonRecordNum_Gold, std::numeric_limits<double>::max()}};
    for (const auto& [condition, value] : cases)
        EXPECT_EQ(Progress(condition), value) << ToName(condition);
}

TEST_F(TitleRecordTest, AnOpponentGetsTheStatsOfHisOwnTitlesAndCostumes) {
    UserDataEntity opponent;
    // Title 77 has no row and has to be skipped.
    opponent.Title()._haveTitleList = {1, 77};
    // The 30 of this costume entry is added to the 20 of the hero's stats. The title's 10 then
    // grows by 50 percent to 15.
    opponent.Costume()._newStatDic[117] = {30, 0};
    Stat heroStats;
    heroStats.add_title_have_effect_per = 20;
    EXPECT_EQ(opponent.Title().GetAllStats(opponent, heroStats).gold_drop_per, 15);
}

}  // namespace
}  // namespace game
