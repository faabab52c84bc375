// The rules of rows that look at our own player.

#include "GameTest.h"
#include "engine/base/Text.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "tables/Localized.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/collection/TitleTable.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/GrowthTables.h"

namespace game {
namespace {

// Gives the rows under test a known set of short texts and a simple way to set costume stats. The
// placeholder in a text shows where a computed value lands, so tests can look for the number.
class OwnPlayerTablesTest : public GameTest {
protected:
    OwnPlayerTablesTest() {
        LoadTable<LocalizedSpecData>("Localized", {{"key", "en"},
                                                   {"hp", "HP {0}"},
                                                   {"no_effect", "None"},
                                                   {"have_user_count", "{0}%"},
                                                   {"AwakeningCrystalCount", "Wake to {0}"}});
    }

    // Writes straight into the player's stats and replaces an earlier value of the same type, so a
    // second call does not add up.
    static void GiveCostumeStat(int type, double value) {
        KxUserData::Mine().Costume()._newStatDic[type] = {value, 0};
    }
};

TEST_F(OwnPlayerTablesTest, ATrainingFollowsThePlayerWhoIsLoaded) {
    // The row is held across the change of player. It must read the level at each call, because a
    // remembered level would still give the value of level 3 after the empty player is loaded.
    const TrainingSpecData& training = *KxSpecData::GetTraining(1);
    KxUserData::AddTrainingLevel(1, 3);
    EXPECT_EQ(training.GetStatValue(), training.GetStatValue(3));
    LoadPlayer("{}");
    EXPECT_EQ(training.GetStatValue(), 0);
}

TEST_F(OwnPlayerTablesTest, DiscountsLowerAPriceButNeverPayThePlayer) {
    TrainingSpecData training;
    training.stat = "attack_damage";
    training.grade = "d";
    GiveCostumeStat(30, 20);
    // The full price is 220, and 20 percent off leaves 176. A discount of 150 percent stops at 0
    // instead of turning negative.
    EXPECT_NEAR(training.GetPrice(10), 176, 1e-4);
    GiveCostumeStat(30, 150);
    EXPECT_EQ(training.GetPrice(10), 0);

    const auto& merges = KxSpecData::GetOptionLists()._guildBuffMergeNeedRunePieceList;
    // The two stats add up to 50 percent, so half the pieces are needed. Together 320 percent
    // stops at 0.
    GiveCostumeStat(107, 20);
    GiveCostumeStat(1004, 30);
    EXPECT_EQ(KxSpecData::GetNextCoreRuneMergeInfo(0).NeedPieces, merges.at(0).NeedPieces / 2);
    GiveCostumeStat(1004, 300);
    EXPECT_EQ(KxSpecData::GetNextCoreRuneMergeInfo(0).NeedPieces, 0);
    // Past the last merge the answer is -1, which keeps "no further merge" apart from one that
    // costs nothing.
    EXPECT_EQ(KxSpecData::GetNextCoreRuneMergeInfo(static_cast<int>(merges.size())).NeedPieces, -1);
}

TEST_F(OwnPlayerTablesTest, ATitleIsObtainableAtItsFullCountOnly) {
    TitleSpecData title;
    title.title_condition_type = eTitleCondiType::MonsterKill;
    // A reference into the player's progress, so the assignments below change what the title
    // reads.
    double& kills = KxUserData::GetTitleProgressData(eTitleCondiType::MonsterKill)._value;
    kills = 99'999'999;
    // A required count of 0 does not mean already done: the title stays locked, and the rate is 0
    // rather than a division by zero.
    EXPECT_FALSE(title.IsObtainable()) << "a count of 0";
    EXPECT_EQ(title.GetConditionValueToRate(), 0);

    title.title_condition_cnt = 100'000'000;
    // One kill is missing. In single precision 99,999,999 would round up to 100,000,000 and unlock
    // the title too early.
    EXPECT_FALSE(title.IsObtainable());
    kills = 5e8;
    EXPECT_TRUE(title.IsObtainable());
    // Progress beyond the goal is capped, in the rate and in the text alike.
    EXPECT_EQ(title.GetConditionValueToRate(), 1);
    EXPECT_EQ(title.GetConditionValueToString(), "100,000,000/100,000,000");

    title.title_condition_cnt = 1e15;
    EXPECT_EQ(title.GetConditionValueToString(), "500,000,000/1E") << "damage has a unit";
}

TEST_F(OwnPlayerTablesTest, TitlesAndAltarsTellWhatTheyGive) {
    TitleSpecData title;
    EXPECT_EQ(title.GetOptionToString(), "None");
    title.stat_type = "hp";
    title.stat_value = 40;
    GiveCostumeStat(1008, 50);
    // The costume stat raises the title's own value by half, from 40 to 60.
    EXPECT_TRUE(Contains(title.GetOptionToString(), "60"));

    LoadTable<AwakeningSpecData>("Awakening", {{"awakening_grade"}, {"d"}, {"sss_1"}});
    title.title_condition_type = eTitleCondiType::AwakeningCrystalCount;
    // The count is used as a row of the awakening table. Row 2 holds sss_1, which is written as
    // SSS +1.
    title.title_condition_cnt = 2;
    EXPECT_EQ(title.GetConditionToString(), "Wake to SSS +1");

    title.have_user_cnt = 1;
    SetOptions({{"total_user_count", 3000}});
    // One owner among 3000 players is 0.0333 percent. A total of 0 gives 0% instead of dividing by
    // it.
    EXPECT_EQ(title.GetHaveUserRateToString(), "0.0333%");
    SetOptions({{"total_user_count", 0}});
    EXPECT_EQ(title.GetHaveUserRateToString(), "0%");

    AltarOfDeitySpecData altar;
    altar.stat_type_01 = "hp";
    altar.stat_value_01 = 100;
    GiveCostumeStat(31, 25);
    // The altar adds 25 percent to its 100, taken from a different costume stat than the title's.
    EXPECT_TRUE(Contains(altar.GetOptionToString(), "125"));
}

}  // namespace
}  // namespace game
