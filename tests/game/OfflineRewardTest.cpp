#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/rewards/Rewards.h"
#include "engine/device/Application.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "game/PowerCutTest.h"
#include "playerdata/AddItem.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "playerdata/store/Loading.h"
#include "services/RewardedAds.h"
#include "shell/CvsLoading.h"
#include "shell/KxUi.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

constexpr double Hour = 3600;

// A minute away is worth ten kills of one gold each. The field stays empty.
template <class Base>
class AtRest : public Base {
protected:
    AtRest() {
        this->SetOptions({{"max_monstert_summon_cnt", 0},
                          {"off_reward_kill_time", 60},
                          {"off_reward_kill_cnt", 10},
                          {"off_reward_max_time", 8 * Hour},
                          {"off_reward_bonus_per", 50},
                          {"hero_item_drop_per", 100}});
        this->template LoadTable<StageDropSpecData>(
            "StageItemDrop", {{"stage_id", "drop_item_type", "drop_item_count", "drop_item_prob"},
                              {"1", "gold", "1", "1"}});
        KxTimer::TimeCheck(false);
    }

    static void StayAway(double seconds) {
        Application::SetPaused(true);
        Clock::Skip(seconds);
        Application::SetPaused(false);
        Base::Run(1);
    }
};

class OfflineRewardTest : public AtRest<PlayTest> {
protected:
    OfflineRewardTest() {
        StartGame();
        _goldAtStart = KxUserData::GetGold();
    }

    double Earned() const { return KxUserData::GetGold() - _goldAtStart; }
    static bool IsShown() { return KxUi::IsPopupActive(ePopup::PopupOfflineReward); }

    // What the device holds is all that is left.
    static void KillAndRestart(double secondsAway = 0) {
        KxUserData::LogOut();
        Scene::Reset();
        Clock::Skip(secondsAway);
        ASSERT_TRUE(SignInAndLoad());
        StartGame();
    }

private:
    double _goldAtStart = 0;
};

TEST_F(OfflineRewardTest, PaysFromTheShortestToTheLongestTime) {
    StayAway(50);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Earned(), 0);
    StayAway(Hour);
    EXPECT_TRUE(IsShown());
    EXPECT_NEAR(Earned(), 600, 1);
    const double before = Earned();
    StayAway(30 * Hour);
    EXPECT_EQ(Earned() - before, 4800);
}

TEST_F(OfflineRewardTest, IsPaidOnceAtTheStartAndNotAgainByTapsOrRestarts) {
    KillAndRestart(9 * Hour);
    EXPECT_EQ(Earned(), 4800);
    KillAndRestart();
    EXPECT_EQ(Earned(), 4800);
    StayAway(9 * Hour);
    Tap("OnClickReward");
    EXPECT_FALSE(Finger::CanTap("OnClickReward"));
    Run(1);
    EXPECT_FALSE(IsShown());
    KillAndRestart();
    EXPECT_EQ(Earned(), 2 * 4800);
}

TEST_F(OfflineRewardTest, IsNotPaidTwiceWhenAPauseHoldsBackSaves) {
    {
        const Token pause = Time::Pause();
        StayAway(9 * Hour);
        StayAway(1);
    }
    KillAndRestart();
    EXPECT_EQ(Earned(), 4800);
}

TEST_F(OfflineRewardTest, IsNotLostWhenTheClockCannotBeAskedAtOnce) {
    {
        const Token block = CvsLoading::Block("request");
        StayAway(9 * Hour);
        Run(6);
    }
    Run(1);
    EXPECT_EQ(Earned(), 4800);
}

TEST_F(OfflineRewardTest, IsPaidOnceToWhoLooksAwayWhileTheGameStarts) {
    KxUserData::LogOut();
    Scene::Reset();
    Clock::Skip(9 * Hour);
    ASSERT_TRUE(SignInAndLoad());
    {
        const Token block = CvsLoading::Block("request");
        Application::SetPaused(true);
        Application::SetPaused(false);
        StartGame();
    }
    Run(1);
    EXPECT_EQ(Earned(), 4800);
}

TEST_F(OfflineRewardTest, TheDayThatPassedMeanwhileStillPasses) {
    int days = 0;
    KxEventHandler::CallDayPass.Add(nullptr, [&] { ++days; });
    StayAway(24 * Hour);
    EXPECT_EQ(days, 1);
}

TEST_F(OfflineRewardTest, OnlyAnAdvertThatIsWatchedToItsEndAddsTheBonusOnce) {
    StayAway(9 * Hour);
    Tap("btnWatchAd");
    Tap("OnClickAdReward");
    CountdownAds::InUse()->CloseEarly();
    Run(2);
    EXPECT_EQ(Earned(), 4800);

    Tap("OnClickAdReward");
    Run(CountdownAds::ShowSeconds + 2);
    EXPECT_EQ(Earned(), 7200);
    EXPECT_EQ(KxUi::GetPopupCount(), 0);
    KillAndRestart();
    EXPECT_EQ(Earned(), 7200);
}

// The service may tell of the reward only after its advert has gone.
TEST_F(OfflineRewardTest, AnAdvertIsPaidAlsoToWhoClosesItsOfferMeanwhile) {
    StayAway(9 * Hour);
    Tap("btnWatchAd");
    Tap("OnClickAdReward");
    CountdownAds::InUse()->CloseEarly();
    for (int popup = 0; popup < 2; ++popup) Finger::Back();
    EXPECT_TRUE(KxUserData::Mine().Data()._offline.IsAnswered());
    CountdownAds::InUse()->Rewarded();
    EXPECT_EQ(Earned(), 7200);
}

TEST_F(OfflineRewardTest, AnOfferOutlivesSleepAndTheEndOfTheGameButNotItsAnswer) {
    StayAway(9 * Hour);
    StayAway(120);
    EXPECT_NEAR(Earned(), 4820, 1);
    KxUi::AllClosePopup();  // as a match does that begins by itself
    ASSERT_FALSE(IsShown());
    ASSERT_TRUE(RunUntil(&IsShown, 3));
    KillAndRestart();
    ASSERT_TRUE(RunUntil(&IsShown, 3));
    const double before = Earned();
    Tap("btnWatchAd");
    Tap("OnClickAdReward");
    Run(CountdownAds::ShowSeconds + 2);
    EXPECT_EQ(Earned() - before, 2400) << "the larger of the two, once";

    StayAway(9 * Hour);
    Finger::Back();
    KillAndRestart();
    EXPECT_FALSE(RunUntil(&IsShown, 3));
}

TEST_F(OfflineRewardTest, TheBonusIsOwedToWhoHasBoughtTheAdvertsAway) {
    StayAway(9 * Hour);
    EXPECT_EQ(Earned(), 4800);
    KxUserData::BuyProduct("pack_ads_remove");
    EXPECT_EQ(Earned(), 7200) << "of the offer that was open";
    Finger::Back();

    const double before = Earned();
    StayAway(9 * Hour);
    const OfflineUserData& away = KxUserData::Mine().Data()._offline;
    EXPECT_NEAR(Earned() - before, 1.5 * away._rewards.front().itemCount, 1);
    Tap("OnClickReward");
    Tap("OnClickAdReward");
    EXPECT_TRUE(away.IsAnswered());
}

using OfflineCutTest = AtRest<PowerCutTest>;

TEST_F(OfflineCutTest, ANightIsPaidWithItsBonusOrNotAtAll) {
    KxUserData::BuyProduct("pack_ads_remove");
    StartGame();
    ExpectOnce([] { StayAway(9 * Hour); }, [] { return Goods{KxUserData::GetGold()}; });
}

TEST_F(OfflineCutTest, AnAdvertPaysItsOfferOnce) {
    StartGame();
    StayAway(9 * Hour);
    Tap("btnWatchAd");
    ExpectOnce(
        [] {
            Tap("OnClickAdReward");
            Run(CountdownAds::ShowSeconds + 2);
        },
        [] {
            const bool isOpen = !KxUserData::Mine().Data()._offline.IsAnswered();
            return Goods{KxUserData::GetGold(), 1.0 * isOpen};
        });
}

TEST_F(OfflineRewardTest, HoursFromAMailIncludeTheBonus) {
    KxUserData::AddItem(Utils::ReplaceRewardData("offline_reward_1_hour", 2).value());
    EXPECT_EQ(Earned(), 1800);
}

TEST_F(OfflineRewardTest, ASaveWhileTheClockWaitsForAnOverlayDoesNotCostIt) {
    Token overlay = CvsLoading::Block("Busy");
    StayAway(Hour);
    KxUserData::SaveData();
    overlay.Release();
    Run(1);
    EXPECT_NEAR(Earned(), 600, 1);
}

TEST_F(OfflineRewardTest, ADateFarAheadBringsOneDayHoweverOftenItIsPutRight) {
    const int days = KxUserData::GetDailyCount();
    const DateTime today = Clock::UtcNow();
    const auto startOn = [](DateTime date) {
        EndGame();
        Clock::FollowFrames(date);
        KxTimer::TimeCheck(false);
        Run(1);
        ASSERT_TRUE(SignInAndLoad());
        StartGame();
        Run(6);  // to the next save
    };
    for (int minute = 1; minute <= 3; ++minute) {
        startOn(AddDays(today, 1000 * minute));
        startOn(today + std::chrono::minutes(minute));
        EXPECT_EQ(KxUserData::GetDailyCount(), days + 1);
        EXPECT_EQ(KxUserData::GetOfflineLastTime().substr(0, 10), "2027-01-04");
    }
    startOn(AddDays(today, 1));
    EXPECT_EQ(KxUserData::GetDailyCount(), days + 2);
}

TEST_F(OfflineRewardTest, ADateThatIsSetBackCostsNoTimeAway) {
    const int days = KxUserData::GetDailyCount();
    Clock::Skip(-30 * 24 * Hour);
    StayAway(Hour);
    EXPECT_NEAR(Earned(), 600, 1);
    EXPECT_EQ(KxUserData::GetOfflineLastTime().substr(0, 13), "2027-01-04 10");
    EXPECT_EQ(KxUserData::GetDailyCount(), days);
}

}  // namespace
}  // namespace game
