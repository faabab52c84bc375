// A guild's week with the real service: the fight, the star, and the reward of the next week.

#include "backend/BackendFaults.h"
#include "backend/Guilds.h"
#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "engine/device/Device.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "guild/dungeon/WeekReward.h"
#include "modes/runs/RunTest.h"
#include "playerdata/UserData.h"
#include "playerdata/store/AutoSave.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"

namespace game {
namespace {

GuildUserData& Record() { return KxUserData::Mine().Guild(); }

// Into the morning of the next week.
void SkipToNextWeek() {
    const TimeSpan ahead = Utils::GetNext5HourWeek() + std::chrono::hours(3) - KxTimer::GetTime();
    Finger::Sleep(static_cast<double>(ahead.count()));
}

void OpenDungeon() {
    Finger::Go(ePopup::PopupGuild);
    Finger::Tap("tabGuildDungeon");
}

class GuildWeekTest : public PowerCutTest {
protected:
    GuildWeekTest() {
        Days::Adopt(30);
        SetOptions({{"guild_boss_time", 20}});
        StartGame();
        KxTimer::TimeCheck(false);  // from now on it also hears of a device that wakes up
        GuildVisit::Join();
    }

    static void WinALevel() {
        OpenDungeon();
        Finger::Tap("btnEnterGuildDungeon");
        ASSERT_TRUE(RunUntil([] { return KxGame::ins->GetStageType() != eStageType::Stage; }));
        ASSERT_TRUE(RunUntil([] {
            return RunTest::RunOf(KxGame::ins->GetStageType()).IsClockRunning() &&
                   !KxGame::IsEntityAllStop();
        }));
        RunTest::KillUntilDecided();
        AwaitMode(eStageType::Stage);
    }

    // What the service has counted.
    static GuildGoodsData Shares() {
        std::optional<GuildGoodsData> shares;
        MyGuild::Get().GetGoodsData(
            true, [&](const GuildGoodsData* goods) { shares = goods ? *goods : GuildGoodsData(); });
        RunUntil([&] { return shares.has_value(); });
        return *shares;
    }
};

TEST_F(GuildWeekTest, FromThePageThroughTheFightToNextWeeksReward) {
    WinALevel();
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupGuild));
    EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, 1);
    EXPECT_EQ(Shares().Stars.GetMyAmount(), 1);
    EXPECT_FALSE(Finger::CanTap("btnGuildReward"));

    Finger::BackToField();
    SkipToNextWeek();
    EXPECT_TRUE(KxNoti::IsShow(ClaimGuildDungeon().DotPath()));
    OpenDungeon();
    const std::vector<RewardData> offer = ClaimGuildDungeon().Offer();
    const double coins = KxUserData::GetGuildExchangeCurrencyCnt();
    const double shards = KxUserData::GetGuildRunePieceCnt();
    Finger::Tap("btnGuildReward");
    EXPECT_EQ(KxUserData::GetGuildRunePieceCnt() - shards, offer[0]._cnt);
    EXPECT_EQ(KxUserData::GetGuildExchangeCurrencyCnt() - coins, offer[1]._cnt);
    EXPECT_FALSE(Finger::CanTap("btnGuildReward"));
    EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, 0);
}

TEST_F(GuildWeekTest, WithoutAConnectionALevelIsWonOnceUntilItIsCounted) {
    const auto tryToEnter = [&] {
        OpenDungeon();
        Finger::Tap("btnEnterGuildDungeon");
        EXPECT_TRUE(WasTold("guild_dungeon_not_counted"));
        EXPECT_EQ(KxGame::ins->GetStageType(), eStageType::Stage);
    };
    OpenDungeon();
    Device::SetNetworkReachable(false);
    WinALevel();
    EXPECT_EQ(Record()._gifts.size(), 1U);
    tryToEnter();
    Device::SetNetworkReachable(true);

    Finger::Tap("btnEnterGuildDungeon");  // counts the win and shows the next level
    EXPECT_EQ(KxGame::ins->GetStageType(), eStageType::Stage);
    Finger::Tap("btnEnterGuildDungeon");
    ASSERT_TRUE(RunUntil([] { return KxGame::ins->GetStageType() != eStageType::Stage; }));
    EXPECT_EQ(Record().GetCurrentDungeonData()._clearStageNum, 1);
    EXPECT_EQ(Shares().Stars.GetMyAmount(), 1);
    EXPECT_EQ(MyGuild::Get().TotalStarCount, Shares().Stars.Total);
}

TEST_F(GuildWeekTest, AStarCountsOnceWheneverTheGameEnds) {
    ExpectOnce([] { WinALevel(); },
               [] {
                   RunUntil([] { return MyGuild::Get().Goods() && Record()._gifts.empty(); });
                   return Goods{1.0 * Record().GetCurrentDungeonData()._clearStageNum,
                                1.0 * Shares().Stars.GetMyAmount()};
               });
}

TEST_F(GuildWeekTest, TheRewardIsPaidOnceWheneverTheGameEnds) {
    Record().GetPreviousDungeonData()._clearStageNum = 5;
    const auto claim = [] {
        OpenDungeon();
        Finger::TryTap("btnGuildReward");
    };
    ExpectOnce(
        claim,
        [] {
            RunUntil([] { return MyGuild::Get().Goods() && Record()._gifts.empty(); });
            return Goods{KxUserData::GetGuildExchangeCurrencyCnt(),
                         KxUserData::GetGuildRunePieceCnt(),
                         1.0 * Shares().Experience.GetMyAmount(),
                         1.0 * Record().GetPreviousDungeonData()._clearStageNum};
        },
        claim);
}

// A player without a guild, who comes again until each thing has worked.
class GuildRoadTest : public GuildWeekTest {
protected:
    GuildRoadTest() {
        GuildVisit::As("Marmalade", [] { return Backend::SetGuildOpen(true); });
        SkipToNextWeek();            // which begins without stars
        KxUserData::StopAutoSave();  // if that fails, the game goes back to its title
    }

    static void Until(const std::function<bool()>& isDone, const std::function<void()>& act) {
        constexpr double SecondsUntilSentAgain = 45;
        for (int attempt = 0; attempt < 3 && !isDone(); ++attempt) {
            act();
            RunUntil(isDone, SecondsUntilSentAgain);
        }
        ASSERT_TRUE(isDone());
    }

    // By taps: he looks for a guild, joins it, checks in, wins a level, and is paid for it in the
    // next week.
    static void GoThroughAWeek() {
        const auto hasGuild = [] { return MyGuild::Get().HaveGuild(); };
        Until(hasGuild, [] {
            Finger::Go(ePopup::PopupGuild);
            if (!Finger::TryTap("CellGuildJoinInfo")) Finger::TryTap("btnGuildRefresh");
            Finger::TryTap("btnGuildApply");
        });
        const auto hasCheckedIn = [] { return KxUserData::Mine().Data()._attendanceGuild; };
        Until(hasCheckedIn, [] {
            Finger::Go(ePopup::PopupGuild);
            Finger::TryTap("btnDailyStamp");
        });
        const auto hasWon = [] { return Record().GetCurrentDungeonData()._clearStageNum == 1; };
        Until(hasWon, &WinALevel);
        SkipToNextWeek();
        const auto isPaid = [] { return Record().GetPreviousDungeonData()._clearStageNum == 0; };
        Until(isPaid, [] {
            OpenDungeon();
            Finger::TryTap("btnGuildReward");
        });
        RunUntil([] { return Record()._gifts.empty(); });
        bool isRead = false;  // perhaps only after he has been asked to try again
        MyGuild::Get().LoadGuildInfo(true, [&](const GuildInfo*) { isRead = true; });
        Until([&] { return isRead; }, &Finger::BackToField);
    }

    // His coins, and the guild's experience.
    static Goods Count() {
        const BackendReply reply = GuildVisit::As("Marmalade", &Backend::GetGuildGoods);
        return {KxUserData::GetGuildExchangeCurrencyCnt(),
                reply.Body["goods"]["totalGoods1Amount"].ToDouble()};
    }
};

TEST_F(GuildRoadTest, FromJoiningToTheRewardNothingIsLostOrPaidTwiceWhicheverRequestFails) {
    constexpr int CheckIn = 15, Coins = 20, Experience = 11;
    const auto goThroughAWeek = [](int number, bool isAnswerLost) {
        SCOPED_TRACE(ToText(number) + (isAnswerLost ? " without an answer" : " fails"));
        GuildVisit::Leave();
        const Goods goods = Count();
        const int before = BackendFaults::RequestCount();
        isAnswerLost ? BackendFaults::LoseAnswer(number)
                     : BackendFaults::Fail(number, eFailure::Client);
        GoThroughAWeek();
        BackendFaults::Clear();  // on a slow disk a week may have too few requests for it to strike
        EXPECT_EQ(Count(), (Goods{goods[0] + Coins, goods[1] + CheckIn + Experience}));
        EXPECT_FALSE(CvsLoading::IsActive());
        return BackendFaults::RequestCount() - before;
    };
    int number = 1;
    while (!HasFailure() && goThroughAWeek(number, true) >= number) {
        goThroughAWeek(number, false);
        ++number;
    }
    EXPECT_GT(number, 20);
}

}  // namespace
}  // namespace game
