/*
 * Offers rewarded adverts through KxAds and logs a name whenever a reward is paid. CountdownAds
 * plays the advert service, so Run alone carries loading, watching and retrying forward. An offer
 * made before any frame has run finds no advert loaded, which is why most tests run first.
 */
#include "shell/ads/KxAds.h"

#include "core/Constants.h"
#include "engine/time/Time.h"
#include "playerdata/shop/ProductUserData.h"
#include "services/RewardedAds.h"
#include "shell/ShellTest.h"

namespace game {
namespace {

class KxAdsTest : public ShellTest {
protected:
    void Offer(const std::string& name) {
        KxAds::ShowRewardedAd([this, name] { Log.push_back(name); }, "test");
    }

    CountdownAds& Ads = *CountdownAds::InUse();
};

TEST_F(KxAdsTest, PaysOnlyTheLastOfferAndOnlyOnce) {
    Offer("too early");
    EXPECT_TRUE(WasTold("ads_reload_desc"));
    Run(1);
    Offer("closed");
    Tap("btnCloseAd", 6);
    EXPECT_EQ(Log, Lines());

    Offer("watched");
    Run(6);
    // A reward reported again after the advert has ended must find no offer left to pay.
    Ads.Rewarded();
    EXPECT_EQ(Log, Lines{"watched"});
    EXPECT_FALSE(CanTap("btnCloseAd"));
}

TEST_F(KxAdsTest, TheBackKeyClosesTheAdvertAndNoScreenBelowIt) {
    Run(1);
    KxUi::OpenPopup(ePopup::PopupReview);
    Offer("closed");
    Run(1);
    PressBack();
    EXPECT_FALSE(CanTap("btnCloseAd"));
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupReview));
    Run(6);
    EXPECT_EQ(Log, Lines());
}

TEST_F(KxAdsTest, BuyerOfTheRemovalIsPaidAtOnce) {
    KxUserData::BuyProduct(Utils::PRODUCT_KEY_ADS_REMOVE);
    Offer("paid");
    EXPECT_EQ(Log, Lines{"paid"});
}

TEST_F(KxAdsTest, RetriesEverMoreSeldomUntilALoadWorks) {
    std::vector<int> waits;
    double last = 0;
    Ads.DoLoadsFail = true;
    Ads.LoadFailed.Add(nullptr, [&] {
        // The exchange yields the time of the previous failure and stores the present one, so each
        // entry is a gap in whole seconds.
        waits.push_back(static_cast<int>(Time::RealNow() - std::exchange(last, Time::RealNow())));
    });
    Run(200);
    // The gaps add up to 190, so the next try is due at about 254; the later Run(65) reaches 265
    // and includes it.
    EXPECT_EQ(waits, (std::vector{0, 2, 4, 8, 16, 32, 64, 64}));
    // The listener refers to locals of this test and is removed before they end.
    Ads.LoadFailed.Clear();
    Ads.DoLoadsFail = false;
    Run(65);
    EXPECT_TRUE(Ads.IsReady(""));
}

}  // namespace
}  // namespace game
