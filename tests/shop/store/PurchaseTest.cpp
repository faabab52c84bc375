/*
 * Buys goods as a player would and compares what arrives with the rows of the shop table. An offer
 * goes to Purchase::Buy, the trial store asks, and a yes leaves an open receipt that is closed
 * once the order is settled; several tests read that list to tell a waiting order from a finished
 * one. Between these steps tests cut the network, fill the bag, restart or cut the power, so their
 * order matters. A replacement store is put in before StartGame.
 */
#include "shop/store/Purchase.h"

#include "core/online/KxIap.h"
#include "core/rules/PlayRules.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageFaults.h"
#include "engine/ui/input/Reach.h"
#include "game/PowerCutTest.h"
#include "game/dev/Finger.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/LimitPackages.h"
#include "services/Store.h"
#include "shell/Screen.h"
#include "shop/store/StoreLink.h"
#include "tables/collection/TitleTable.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

using Purchase::Offer;

const ShopSpecData& Product(const char* key) { return *KxSpecData::GetShop(key); }
double GemsOwned() { return Wallet::Count(eItemType::gem); }
int TimesBought(std::string_view key) { return KxUserData::Mine().GetProductBuyCnt(key); }

// Answers when it is told to, and lists nothing before.
class SlowStore : public TrialStore {
public:
    Pending<Listings> Connect(std::vector<Product>) override { return Connection; }
    Pending<Listings> Connection;
};

class PurchaseTest : public PlayTest {
protected:
    // Needs Buy to get as far as the store's question, since the tap looks for its button. Tests
    // that need something to happen in between call the two steps themselves.
    static void Pay(const Offer& offer) {
        Purchase::Buy(offer);
        Finger::Tap("btnStoreYes");
    }
    static SlowStore& UseSlowStore() {
        Store::Replace(std::make_unique<SlowStore>());
        return static_cast<SlowStore&>(Store::Get());
    }
};

TEST_F(PurchaseTest, GemsAreDoubledOnceAndVipPointsNever) {
    KxUserData::GetMission()._missionLv = 26;
    StartGame();
    const ShopSpecData& row = Product("gem_1");
    ASSERT_TRUE(Finger::Go(ePopup::PopupShop));
    Finger::Tap("tabGems");
    EXPECT_FALSE(KxNoti::IsShow("tab_shop/subtab_payment"));
    // The refusal comes first because it must not use up the doubling. With a row of 100 gems the
    // three rounds add 0, 200 and 100.
    for (const auto& [answer, factor] :
         {std::pair{"btnStoreNo", 0}, {"btnStoreYes", 2}, {"btnStoreYes", 1}}) {
        const double gems = GemsOwned();
        Finger::Tap("btnBuy");
        Finger::Tap(answer);
        EXPECT_EQ(GemsOwned() - gems, factor * row.reward_count_01) << answer;
    }
    EXPECT_EQ(KxUserData::GetPayCnt(), 2);
    EXPECT_EQ(Offer::Of(Product("gem_2")).Items.back().Count, Product("gem_2").vip_point);
    EXPECT_TRUE(RunUntil([] { return Store::Get().OpenReceipts().empty(); }, 2));
}

TEST_F(PurchaseTest, ASecondTapOrAnswerPaysNothingMore) {
    StartGame();
    const Offer offer = Offer::OfPackage(Product("pack_week_dice"));
    Purchase::Buy(offer);
    Purchase::Buy(offer);
    TrialStore::InUse()->Answer(true);
    TrialStore::InUse()->Answer(true);
    Run();
    // Granting again must find nothing left to give; otherwise the count below would be 2.
    Purchase::GrantOpenOrders();
    Purchase::Buy(offer);
    EXPECT_FALSE(TrialStore::IsAsking()) << "it is sold out";
    EXPECT_EQ(TimesBought("pack_week_dice"), 1);
    EXPECT_EQ(GemsOwned(), Product("pack_week_dice").reward_count_01);
}

TEST_F(PurchaseTest, AnOrderOutlastsAFailedUpload) {
    StartGame();
    Run(1);
    Purchase::Buy(Offer::Of(Product("gem_1")));
    // Goes off after the question, because Buy turns an offer down while there is no network.
    Device::SetNetworkReachable(false);
    TrialStore::InUse()->Answer(true);
    Run(5);
    EXPECT_TRUE(KxGame::ins) << "the title would come after 3 s";
    const double gems = GemsOwned();
    EXPECT_GT(gems, 0);
    EXPECT_EQ(Store::Get().OpenReceipts().size(), 1U);
    Device::SetNetworkReachable(true);
    Restart();
    EXPECT_TRUE(RunUntil([] { return Store::Get().OpenReceipts().empty(); }, 3));
    // The receipt outlived the restart, but its goods were already in the save, so closing it adds
    // neither gems nor a payment.
    EXPECT_EQ(GemsOwned(), gems);
    EXPECT_EQ(KxUserData::GetPayCnt(), 1);
}

TEST_F(PurchaseTest, AnOrderWaitsForItsOwnAccountAndCountsForItsOwnEvent) {
    StartGame();
    const int event = KxSpecData::GetEvent()->rNo;
    Offer ofAnother = Offer::Of(Product("gem_1"));
    // The order is paid but bound to another account, so its goods stay out and its receipt is
    // still open at the end.
    ofAnother.Account = "somebody else";
    Pay(ofAnother);
    EXPECT_EQ(GemsOwned(), 0);

    Purchase::Buy(Offer::Of(Product("pass_event_1")));
    TrialStore::InUse()->Answer(true);
    // 15 days of 86400 seconds, 1296000 in all, carry the clock into another event. The paid pass
    // must still count for the event it was bought in: if that was number 3, under pass_event_3_1.
    Restart(15 * 86400);
    Run(1);
    ASSERT_NE(KxSpecData::GetEvent()->rNo, event);
    EXPECT_EQ(TimesBought("pass_event_1"), 0);
    EXPECT_EQ(TimesBought(Format("pass_event_{0}_1", event)), 1);
    const auto pass = ePassType{*NamesOf<ePassType>().Find(Format("event_{0}", event))};
    EXPECT_TRUE(KxUserData::GetPassUserData().GetPaid(pass, 1));
    EXPECT_EQ(Store::Get().OpenReceipts().size(), 1U) << "the other account's";
}

TEST_F(PurchaseTest, NothingGoesToTheStoreThatCannotBeDelivered) {
    StartGame();
    Device::SetNetworkReachable(false);
    Purchase::Buy(Offer::Of(Product("gem_1")));
    Device::SetNetworkReachable(true);
    // Leaves one free place, while the pack brings two essences.
    Grant(
        {*Utils::ReplaceRewardData("essence_random_b", Utils::GetWingEssenceInventorySize() - 1)});
    Purchase::Buy(Offer::OfPackage(Product("pack_week_essence")));
    EXPECT_FALSE(TrialStore::IsAsking());
    EXPECT_EQ(Alerts, (Lines{ToLocalizedString("network_error_desc1"),
                             ToLocalizedString("wing_essence_purchase_fail_by_inventory")}));
}

TEST_F(PurchaseTest, AnOrderWaitsWhileTheBagHasFilledUp) {
    StartGame();
    // The bag still has room now, so the store may ask; it is filled before the answer.
    Purchase::Buy(Offer::OfPackage(Product("pack_week_essence")));
    Grant({*Utils::ReplaceRewardData("essence_random_b", Utils::GetWingEssenceInventorySize())});
    Finger::Tap("btnStoreYes");
    EXPECT_EQ(GemsOwned(), 0);
    KxUserData::RemoveEssenceList(KxUserData::GetInvenEssenceList(true));
    // Opening the shop tries the waiting order again, now that the bag is empty.
    KxUi::OpenPopup(ePopup::PopupShop);
    EXPECT_EQ(KxUserData::GetInvenEssenceList(true).size(), 2U);
}

TEST_F(PurchaseTest, ASilentStoreHoldsThePlayerFor15SecondsAndStillLeavesHimACountry) {
    UseSlowStore();
    StartGame();
    KxUi::OpenPopup(ePopup::PopupGuildPlusPackage);
    Run(5);
    EXPECT_TRUE(CvsLoading::IsActive());
    Run(10);
    EXPECT_FALSE(CvsLoading::IsActive());
    ASSERT_FALSE(Alerts.empty());
    EXPECT_EQ(Alerts.back(), "Failed to load in-app product");
    EXPECT_NE(KxUserData::Mine().CountryCode(), "");
    Tap("btnBuy");
    EXPECT_FALSE(CvsLoading::IsActive());
}

TEST_F(PurchaseTest, WithoutAStoreNobodyWaitsAndWhatIsFreeIsGiven) {
    // Answered before the start with no listings, which counts as an initialized store without
    // prices.
    UseSlowStore().Connection.Deliver({});
    KxUserData::GetMission()._missionLv = 26;
    StartGame();
    EXPECT_TRUE(KxIap::IsStoreInitialized());
    EXPECT_EQ(KxIap::GetPrice("gem_1"), "");
    Purchase::Buy(Offer::Of(Product("gem_1")));
    Purchase::Buy(Offer::OfPackage(Product("pack_daily_free")));
    EXPECT_EQ(GemsOwned(), Product("pack_daily_free").reward_count_01);
    KxUserData::AddProgressLimitPackage(Product("limit_stage_2"), false);
    Run(16);
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupLimitShopPackage));
    EXPECT_FALSE(Reach::Find("btnLimitStage"));
    EXPECT_FALSE(KxNoti::IsShow("tab_shop/subtab_payment"));
    EXPECT_EQ(Alerts, Lines{});
}

TEST_F(PurchaseTest, AdvertGiftsOfEventsAndOfTheFestivalCountForTheirTitle) {
    StartGame();
    // Noted directly, without advert or store. The event gift and the special gift count, the
    // daily pack does not: 3 deliveries, 2 points.
    for (const char* key : {"event_ads_gem", "special_ads_ticket", "pack_daily_ads_dice"})
        KxUserData::NoteDelivery(Product(key), key, KxUserData::eDelivery::Purchase);
    constexpr auto Gifts = eTitleCondiType::EventFreeRewardsBuyCount;
    EXPECT_EQ(KxUserData::GetTitleProgressData(Gifts)._value, 2);
}

TEST_F(PurchaseTest, TheFirstCurrencyOfAStoreStaysWithThePlayer) {
    for (const char* currency : {"TWD", "USD"}) {
        // The second round starts the same player with a store in USD. The price is still found,
        // but the currency and country of the first round stay.
        UseSlowStore().Connection.Deliver(std::vector<Store::Listing>{{"gem_1", "30", currency}});
        StartGame();
        EXPECT_EQ(KxIap::GetPrice("gem_1"), "30");
        EXPECT_EQ(KxUserData::GetIsoCurrencyCode(), "TWD");
        EXPECT_EQ(KxUserData::Mine().CountryCode(), "CN");
    }
    KxIap::IsoCurrencyCode().clear();
}

TEST_F(PowerCutTest, APurchaseWhoseReceiptCannotBeWrittenIsRefused) {
    StartGame();
    Run(1);
    Purchase::Buy(Offer::Of(Product("gem_1")));
    // Writes that are still waiting go out now, so that the fault meets the receipt and not an
    // earlier record.
    Preferences::Flush();
    StorageFaults::Fail(1);
    TrialStore::InUse()->Answer(true);
    Run(1);
    EXPECT_EQ(GemsOwned(), 0);
    EXPECT_TRUE(Store::Get().OpenReceipts().empty());
}

// Its goods lie in two records.
TEST_F(PowerCutTest, APurchaseIsThereOnce) {
    StartGame();
    Run(1);
    const auto goods = [] {
        Run(0.5);
        return Goods{1.0 * KxUserData::GetPayCnt(), GemsOwned(), 1.0 * KxUserData::GetVipLevel(),
                     Wallet::Count(eItemType::costume_bow_level_up_mat)};
    };
    KxUserData::AddProgressLimitPackage(Product("limit_mission_6"), false);
    Purchase::Buy(Offer::Of(Product("limit_mission_6")));
    Goods paid;
    int found = 0;
    AtEveryCut(
        [&] {
            TrialStore::InUse()->Answer(true);
            paid = goods();
        },
        [&] {
            // Read before goods(), which runs the game and may close the receipt. The payment
            // shows as an open receipt or, once delivered, as a pay count.
            const bool isPaid = !Store::Get().OpenReceipts().empty() || KxUserData::GetPayCnt() > 0;
            EXPECT_TRUE(isPaid || found == 0) << "a payment was forgotten";
            // Once a cut has left the payment behind, the later ones must too: no, no, yes, yes
            // passes, while yes followed by no fails.
            found += isPaid;
            // Either everything that was paid for or the untouched start, with VIP level 1; a part
            // of the goods would mean that the two records came apart.
            EXPECT_EQ(goods(), isPaid ? paid : (Goods{0, 0, 1, 0}));
        });
    EXPECT_GT(found, 2);
}

}  // namespace
}  // namespace game
