/*
 * Plays countdown adverts through loading, showing, early closing and failed loads, and compares
 * the order in which their events fire. The fixture turns each event into a word in the shared
 * Log, so one comparison covers both what happened and in which order.
 */
#include "services/RewardedAds.h"

#include "EngineTest.h"
#include "Prelude.h"
#include "engine/time/Time.h"

namespace game {
namespace {

class RewardedAdsTest : public EngineTest {
protected:
    RewardedAdsTest() {
        Follow(Ads.Loaded, "loaded");
        Follow(Ads.LoadFailed, "load failed");
        Follow(Ads.Displayed, "displayed");
        Follow(Ads.DisplayFailed, "display failed");
        Follow(Ads.Rewarded, "rewarded");
        Follow(Ads.Hidden, "hidden");
    }

    void Follow(Event<>& event, std::string name) {
        event.Add(nullptr, [this, name] { Log.push_back(name); });
    }

    void LoadAndShow() {
        Ads.Load("");
        Run(1);
        Ads.Show("");
    }

    CountdownAds Ads;
};

TEST_F(RewardedAdsTest, RewardsAtTheEndAlsoInAPause) {
    const Token pause = Time::Pause();
    LoadAndShow();
    // "displayed" is not reported by Show itself but while time runs, so only "loaded" is here
    // yet.
    EXPECT_EQ(TakeLog(), Lines{"loaded"});
    Ads.Load("");
    Run(4);
    EXPECT_EQ(Ads.SecondsLeft(), 1);
    Run(2);
    EXPECT_EQ(Log, (Lines{"displayed", "loaded", "rewarded", "hidden"}));
}

TEST_F(RewardedAdsTest, ClosingEarlyEarnsNothingNorShortensTheNext) {
    LoadAndShow();
    Ads.CloseEarly();
    Ads.CloseEarly();
    LoadAndShow();
    // 4.5 seconds stay short of a full showing, so a reward here would mean that time from the
    // closed advert had carried over.
    Run(4.5);
    EXPECT_EQ(Log, (Lines{"loaded", "displayed", "hidden", "loaded", "displayed"}));
}

TEST_F(RewardedAdsTest, NothingIsShownAfterAFailedLoad) {
    Ads.DoLoadsFail = true;
    LoadAndShow();
    Run(6);
    EXPECT_EQ(Log, (Lines{"load failed", "display failed"}));
}

}  // namespace
}  // namespace game
