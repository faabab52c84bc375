/*
 * Checks that stars won in the guild dungeon are counted and paid once, even when requests fail,
 * answers are lost or the week changes in between. The tests win levels through KxUserData, let
 * time pass for the repeated requests, and compare the local record with what the service holds.
 * An empty _gifts list is the sign that nothing waits to be sent any more. The clock is set by
 * hand, as the current week becomes the previous one at a fixed hour and only then can its reward
 * be claimed.
 */
#include "backend/BackendFaults.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "guild/GuildClientTest.h"
#include "guild/dungeon/WeekReward.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/Resets.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

class DungeonWeekTest : public GuildClientTest {
protected:
    DungeonWeekTest() {
        // He always tries again.
        shellState.ShowRetryOrQuitPopup.Add(KxBackendChat::ins.Get(),
                                            [this](const std::function<void()>& again) {
                                                Tween::After(1, KxBackendChat::ins.Get(), again);
                                            });
        GuildVisit::Join();
    }

    static GuildUserData& Record() { return KxUserData::Mine().Guild(); }

    // Two levels, as the fight records them; the last may have to wait for its answer.
    static void WinTwoLevels() {
        for (int level = 0; level < 2; ++level) Do(&KxUserData::VictoryGuildDungeonStage);
        Run(40);
    }

    // Asks the service and not the local record, so that the two can be compared. Our row is found
    // by its inDate; without one there are no stars yet.
    static int MyStars() {
        const BackendReply reply = Await(Backend::GetGuildGoods());
        for (const JsonValue& row : reply.Body["goods"]["goods2UserList"].Elements()) {
            if (row["inDate"].ToText() == Backend::UserInDate())
                return static_cast<int>(row["totalAmount"].ToWhole());
        }
        return 0;
    }

    static void AwaitNextWeek() {
        // Lands four hours past the next change of the week: if that is Monday 05:00, it will be
        // 09:00. Check5HourPass and the refresh then let the client notice the new week.
        const TimeSpan ahead =
            Utils::GetNext5HourWeek() + std::chrono::hours(4) - KxTimer::GetTime();
        SetNow(ToDateString(KxTimer::GetTime() + ahead));
        KxUserData::Check5HourPass();
        MyGuild::Get().RefreshMyGuildUI(true);
        Run(1);
    }
};

TEST_F(DungeonWeekTest, EveryCountedStarIsPaidInTheNextWeekWhicheverRequestFails) {
    // An undisturbed run tells how many requests there are, and the loops below then disturb them
    // one by one, each in two ways.
    const int before = BackendFaults::RequestCount();
    WinTwoLevels();
    const int requests = BackendFaults::RequestCount() - before;
    ASSERT_GE(requests, 4);
    for (int number = 1; number <= requests; ++number) {
        for (const bool isAnswerLost : {false, true}) {
            SCOPED_TRACE(ToText(number) + (isAnswerLost ? " without an answer" : " fails"));
            AwaitNextWeek();
            // Claims what the round before has left. This comes before the fault is set, so that a
            // request made here cannot use up its number.
            ClaimGuildDungeon().Run();
            isAnswerLost ? BackendFaults::LoseAnswer(number)
                         : BackendFaults::Fail(number, eFailure::Client);
            WinTwoLevels();
            const int stars = MyStars();
            // One of the two wins may be lost to the fault, but the record has to agree with the
            // service on the number.
            EXPECT_GE(stars, 1);
            EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, stars);
            EXPECT_TRUE(Record()._gifts.empty());
            EXPECT_FALSE(CvsLoading::IsActive());

            AwaitNextWeek();
            const double coins = KxUserData::GetGuildExchangeCurrencyCnt();
            const double offered = ClaimGuildDungeon().Offer().at(1)._cnt;
            EXPECT_TRUE(ClaimGuildDungeon().Run());
            EXPECT_FALSE(ClaimGuildDungeon().Run());
            EXPECT_EQ(KxUserData::GetGuildExchangeCurrencyCnt() - coins, offered);
        }
    }
}

TEST_F(DungeonWeekTest, AStarThatWasSeenBeforeItsAnswerCountsOnce) {
    // The service counts the star, but the player hears of a failure. The sync then finds the
    // star, and the attempt repeated within the next 40 seconds must not add a second one.
    BackendFaults::LoseAnswer(1);
    EXPECT_FALSE(Do(&KxUserData::VictoryGuildDungeonStage));
    EXPECT_TRUE(Do(&KxUserData::SyncGuildDungeonLevel));
    EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, 1);
    Run(40);
    EXPECT_TRUE(Record()._gifts.empty());
    EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, 1);
}

TEST_F(DungeonWeekTest, RewardsGrowWithTheStarsAndTheLevelOfTheGuild) {
    GuildDungeonData week = Record().GetPreviousDungeonData();
    week._clearStageNum = 3;
    // Gives the factor on the base count, or 0 if that kind is not among the rewards.
    const auto countOf = [&](std::string_view kind, int stars) {
        for (const WeekReward& reward : GetWeekRewards(week, stars)) {
            if (reward.Reward._itemType == kind) return reward.Reward._cnt / reward.Base;
        }
        return 0.0;
    };
    // The guild is at level 4, and the third level adds 5 % to the experience.
    EXPECT_NEAR(countOf("guild_exp", 0), 1.05, 0.02);
    EXPECT_NEAR(countOf("guild_exp", 30), 1.1 * 1.05, 0.02);
    // Exactly 1, so the 5 % from the level of the guild do not apply to this currency; its own
    // bonus starts at ten stars.
    EXPECT_EQ(countOf("guild_dungeon_exchange", 9), 1);
    EXPECT_EQ(countOf("guild_dungeon_exchange", 10), 1.05);
}

TEST_F(DungeonWeekTest, AnAnswerOfLastWeekSaysNothingOfThisOne) {
    WinTwoLevels();
    SetNow("2027-01-11 04:59:59");
    // Asked one second before the week changes and answered after it. The 2 stars in the answer
    // belong to the previous week and must not appear in the new one.
    KxUserData::SyncGuildDungeonLevel([](bool) {});
    SetNow("2027-01-11 05:00:00");
    Run(1);
    EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, 0);
    EXPECT_EQ(Record().GetPreviousDungeonData()._clearStageNum, 2);
}

}  // namespace
}  // namespace game
