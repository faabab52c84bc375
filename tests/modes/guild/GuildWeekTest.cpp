// A guild's week with the real service: the fight, the star, and the reward of the next week.

#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "guild/dungeon/WeekReward.h"
#include "modes/runs/RunTest.h"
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

    SkipToNextWeek();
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

}  // namespace
}  // namespace game
