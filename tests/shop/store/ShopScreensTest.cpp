/*
 * Plays the shop, the limited offers, the VIP pages and the exchange, largely through taps on
 * their screens. The fixture opens the shop, finds a pack's card, pays in the store's dialogue and
 * moves the clock over a reset; the tests then look at the owned goods, the cards still on show,
 * the notice dots and the alerts. Records that a start must see are set before StartGame, while
 * limited packages are begun after it.
 */
#include "core/rules/PlayRules.h"
#include "engine/ui/input/Reach.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "game/dev/Errands.h"
#include "playerdata/Resets.h"
#include "playerdata/UserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Vip.h"
#include "shop/exchange/ExchangePage.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/Purchase.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

namespace game {
namespace {

class ShopScreensTest : public PlayTest {
protected:
    static double Owned(eItemType kind) { return Wallet::Count(kind); }
    static void Give(const char* kind, double count) {
        Grant({*Utils::ReplaceRewardData(kind, count)});
    }

    // The ASSERT leaves only this helper, so the calling test goes on even if the shop did not
    // open.
    static void OpenPackages() {
        KxUserData::GetMission()._missionLv = 26;
        StartGame();
        ASSERT_TRUE(Finger::Go(ePopup::PopupShop));
        Finger::Tap("tabPackages");
    }
    // Gives null when the pack is not on show, which the tests use as the sign of a taken pack.
    // Look the card up again after a purchase or reset, since the list changes then.
    static CellPackage* Card(std::string_view key) {
        return Finger::Find<CellPackage>(
            [=](CellPackage& card) { return card.Row().product_key == key; });
    }
    static void Buy(const Finger::Target& button = "btnBuy") {
        Finger::Tap(button);
        Finger::Tap("btnStoreYes");
        Finger::Wait(0.5);
    }
    // Starts one second before the boundary and runs for 6: 23:59 becomes 23:59:59 and ends at
    // about 00:00:05 of the next day.
    static void Cross(const std::string& minuteBefore) {
        SetNow(minuteBefore + ":59");
        KxUserData::Check5HourPass();  // sets its timer by the new time
        Run(6);
    }
    static void StartPackage(const char* key) {
        KxUserData::AddProgressLimitPackage(*KxSpecData::GetShop(key), false);
    }
    // The attendance popup may come up first and is closed, so that the wanted one gets its turn.
    // If the wanted popup is already open, both waits are met at once.
    static bool AwaitPopup(ePopup popup) {
        Finger::WaitUntil([] { return KxUi::GetPopupCount() > 0; }, 10);
        if (Finger::TopPopup() == ePopup::PopupAttendanceCheck) Finger::CloseTop();
        return Finger::WaitUntil([=] { return KxUi::IsPopupActive(popup); }, 10);
    }
};

TEST_F(ShopScreensTest, PacksComeBackAtTheirOwnResetWhileTheShopIsOpen) {
    OpenPackages();
    Finger::Tap({Card("pack_daily_free"), "btnBuy"});
    EXPECT_EQ(KxUserData::GetMissionCnt(eMissionCondition::shop_package_free, 1), 1);
    Buy({Card("pack_week_dice"), "btnBuy"});
    EXPECT_FALSE(Card("pack_daily_free"));
    Cross("2027-01-04 23:59");
    EXPECT_TRUE(Card("pack_daily_free"));
    Cross("2027-01-05 04:59");
    // 11 January 2027 is a Monday. Its midnight leaves the weekly pack sold out; that one comes
    // back at five in the morning.
    Cross("2027-01-10 23:59");
    EXPECT_FALSE(Card("pack_week_dice"));
    Cross("2027-01-11 04:59");
    EXPECT_TRUE(Card("pack_week_dice"));
}

TEST_F(ShopScreensTest, ASecondTapDoesNotBuyThePackThatMovesUp) {
    OpenPackages();
    // Taps without running the game afterwards, so the checks see the moment in which the next
    // pack could move up under the finger and must not be reachable yet.
    ASSERT_TRUE(Reach::Tap(*Reach::Find("btnBuy")));
    EXPECT_FALSE(Reach::Find("btnBuy"));
    EXPECT_FALSE(Card("pack_daily_free"));
}

TEST_F(ShopScreensTest, AnAdvertPaysItsOwnPackAfterMidnightAndTheShopsCloseThenPauses) {
    OpenPackages();
    const char* dot = "tab_shop/subtab_pack/pack_daily_ads_dice";
    EXPECT_TRUE(KxNoti::IsShow(dot));
    const double dice = Owned(eItemType::dice);
    Finger::Tap({Card("pack_daily_ads_dice"), "btnBuy"});
    // The shop closes and the day changes before the advert has paid; the reward must still come
    // from the pack that was tapped.
    KxUi::AllClosePopup();
    SetNow("2027-01-05 00:00:01");
    KxUserData::SaveData();  // notices the new day
    Run(6);
    EXPECT_EQ(Owned(eItemType::dice) - dice,
              KxSpecData::GetShop("pack_daily_ads_dice")->reward_count_01);
    EXPECT_FALSE(KxNoti::IsShow(dot));
    Purchase::Buy(Purchase::Offer::OfPackage(*KxSpecData::GetShop("pack_daily_ads_dice")));
    EXPECT_EQ(Alerts.back(), ToLocalizedString("shop_desc_1"));
    for (int second = 0; second < 300; ++second) KxUserData::UpdateProductCoolTime();
    EXPECT_TRUE(KxNoti::IsShow(dot));
}

TEST_F(ShopScreensTest, TheAdvertFreePackIsSoldByItsOwnPopup) {
    KxUserData::Mine().Profile()._stageClearAdsData._missingStepList = {1};
    OpenPackages();
    const std::size_t mails = KxUserData::GetLocalPosts().size();
    const auto isMarkedAsAdvert = [] {
        return Find<Image>(*Card("pack_daily_ads_dice"), "_goAdvert").GetGameObject().IsActive();
    };
    EXPECT_TRUE(isMarkedAsAdvert());
    Finger::Tap({Card("pack_ads_remove"), "btnBuy"});
    ASSERT_EQ(Finger::TopPopup(), ePopup::PopupADRemovePackage);
    Buy();
    EXPECT_TRUE(KxUserData::Mine().IsAdsRemove());
    EXPECT_GT(KxUserData::GetLocalPosts().size(), mails);
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupADRemovePackage));
    EXPECT_FALSE(Find<Rect>(Hud(), "BTN_RemoveAds").GetGameObject().IsActiveSelf());
    EXPECT_FALSE(isMarkedAsAdvert());
}

TEST_F(ShopScreensTest, ALimitedPackageShowsItselfOnceAndEndsByPurchaseOrByTime) {
    StartGame();
    StartPackage("limit_stage_2");
    ASSERT_TRUE(AwaitPopup(ePopup::PopupLimitShopPackage));
    Finger::BackToField();
    StartPackage("limit_stage_3");
    // Marked as shown, so it does not pop up by itself. With two packages running the button opens
    // the group; after one is bought it opens the single popup.
    KxUserData::GetProgressLimitPackage("limit_stage_3")->isShow = 1;
    Finger::Tap("btnLimitStage");
    ASSERT_EQ(Finger::TopPopup(), ePopup::PopupLimitShopPackageGroup);
    Buy({Card("limit_stage_3"), "btnBuy"});
    EXPECT_FALSE(KxUserData::IsProgressLimitPackage("limit_stage_3"));
    EXPECT_GE(Owned(eItemType::gem), KxSpecData::GetShop("limit_stage_3")->reward_count_01);
    KxUserData::Mine().Data()._showVipPack.clear();
    Finger::BackToField();

    Finger::Tap("btnLimitStage");
    ASSERT_EQ(Finger::TopPopup(), ePopup::PopupLimitShopPackage);
    KxUserData::GetProgressLimitPackage("limit_stage_2")->coolTime = 1;
    Run(3);
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::PopupLimitShopPackage));
    EXPECT_FALSE(Reach::Find("btnLimitStage"));
}

TEST_F(ShopScreensTest, OffersThatWaitedForADialogueComeOneAfterTheOther) {
    StartGame();
    // Holds the back key as a dialogue does, which keeps the two offers waiting until the release.
    Token dialogue = KxUi::TakeBackKey();
    for (const char* key : {"limit_stage_2", "limit_stage_3"}) {
        StartPackage(key);
        Run(2);
    }
    dialogue.Release();
    for (int offer = 0; offer < 2; ++offer) {
        ASSERT_TRUE(AwaitPopup(ePopup::PopupLimitShopPackage)) << offer;
        Finger::CloseTop();
        // Without this wait the closing popup could pass for the next offer in AwaitPopup.
        Finger::WaitUntil([] { return KxUi::GetPopupCount() == 0; });
    }
}

TEST_F(ShopScreensTest, TheTwoDayPacksPayOverTwoDaysAndThenRetire) {
    KxUserData::SetKeyValue("day_pack_1_state", 0);
    KxUserData::AddHeroLevel(70);
    StartGame();
    ASSERT_TRUE(AwaitPopup(ePopup::Popup2DayPackage));
    Finger::Tap("btnDayReceive");
    EXPECT_EQ(Alerts.back(), ToLocalizedString("popup_d2_desc3"));
    // Each pack has one reward per day, so TapAll must find exactly one button per tab; two packs
    // over two days make 4. The dot has to stay until the second pack is emptied.
    const auto takeOfBothPacks = [](bool isBuying) {
        for (const char* tab : {"tabDayPack1", "tabDayPack2"}) {
            Finger::TryTap(tab);
            if (isBuying) Buy();
            EXPECT_TRUE(KxNoti::IsShow("btn_day_pack"));
            EXPECT_EQ(Finger::TapAll("btnDayReceive"), 1) << tab;
        }
        EXPECT_FALSE(KxNoti::IsShow("btn_day_pack"));
    };
    takeOfBothPacks(true);
    Cross("2027-01-04 23:59");
    while (Finger::TopPopup() != ePopup::Popup2DayPackage) Finger::CloseTop();
    takeOfBothPacks(false);
    Run(1);
    EXPECT_FALSE(KxUi::IsPopupActive(ePopup::Popup2DayPackage));
    EXPECT_FALSE(Find<Rect>(Hud(), "btnDayPack").GetGameObject().IsActiveSelf());
}

TEST_F(ShopScreensTest, ANewVipLevelOffersItsPackAndEachLevelPaysOnce) {
    KxUserData::GetMission()._missionLv = 33;
    StartGame();
    // Exactly what level 1 needs, so level 2 is reached and its pack offered.
    Give("vip", KxSpecData::GetVip(1)->need_exp);
    ASSERT_TRUE(AwaitPopup(ePopup::PopupVipPackage));
    Buy();
    EXPECT_EQ(KxUserData::GetVipLevel(), 3);
    // Fits a pack of as many points as level 3 needs: with needs of 100 and 300, 300 points pay
    // the 100 of level 2 and leave 200, too few for level 4.
    EXPECT_EQ(KxUserData::GetVipExp(),
              KxSpecData::GetVip(3)->need_exp - KxSpecData::GetVip(2)->need_exp);
    KxUserData::Mine().Data()._showVipPack.clear();

    ASSERT_TRUE(Finger::Go(ePopup::PopupVip));
    const double dice = Owned(eItemType::dice);
    Tap("_goRewardBtn");
    EXPECT_EQ(Owned(eItemType::dice) - dice, KxSpecData::GetVip(3)->reward_count_02);
    EXPECT_FALSE(Reach::Find("_goRewardBtn"));
    EXPECT_FALSE(KxNoti::IsShow("btn_vip/subtab_vip3"));
    EXPECT_TRUE(KxNoti::IsShow("btn_vip/subtab_vip2"));
    EXPECT_FALSE(KxNoti::IsShow("btn_vip/subtab_vip4"));
}

TEST_F(ShopScreensTest, TicketsAndMergesHaveTheirDotsAfterAStart) {
    Days::Adopt(30);
    KxUserData::Mine().Currency()._petSummonTicket = 100;
    CardUserData& card = *std::ranges::find(KxUserData::GetCardList(), 1, &CardUserData::_have);
    card._cnt = 1000;
    StartGame();
    EXPECT_TRUE(KxNoti::IsShow("tab_shop/subtab_shop/btn_pet_char1"));
    EXPECT_TRUE(KxNoti::IsShow("tab_card/cell_level_up" + ToText(card._id)));
}

TEST_F(ShopScreensTest, AfterTheErrandsOnlyAdvertsHaveADot) {
    Days::Adopt(30);
    KxUserData::Mine().Profile()._vipRewarded.clear();
    StartGame();
    Give("pet_summon_ticket", 45);
    for (const Errand& errand : Errands::All()) {
        if (errand.Screen != ePopup::PopupShop && errand.Screen != ePopup::PopupVip) continue;
        // An errand that is not due would prove nothing about the dots it is meant to clear.
        ASSERT_TRUE(errand.IsDue()) << errand.Name;
        ASSERT_TRUE(Finger::Go(errand.Screen));
        errand.Do();
    }
    // Advert dots may stay lit, so they are cleared before asking whether anything else still
    // lights the parents.
    KxNoti::ClearAll("btn_ads");
    KxNoti::ClearAll("pack_daily_ads");
    EXPECT_FALSE(KxNoti::IsShow("tab_shop"));
    EXPECT_FALSE(KxNoti::IsShow("btn_vip"));
}

TEST_F(ShopScreensTest, AnExchangeTakesASecondTapAndStopsAtItsLimit) {
    StartGame();
    const ExchangeShop shop = ExchangeShop::OfEvent(100);
    const EventExchangeSpecData& row = *shop.Rows().front();
    Templates::Create("ExchangeSample").GetComponentInChildren<ExchangePage>()->Show(shop);
    Run();
    const auto tapTells = [&](const char* key) {
        Tap("_btnExchange");
        EXPECT_EQ(Alerts.back(), ToLocalizedString(key));
    };
    tapTells("event_need_currency_desc1");
    // Pays for one exchange more than the limit: at 10 each with a limit of 3, 40 are given and 10
    // must be left.
    Give("event_exchange", row.exchange_count * (row.purchase_count + 1));
    tapTells("buy_two_touch");
    // Lets the first tap lapse, so that the pairs of taps below start afresh.
    Run(2.5);
    for (int tap = 0; tap < 2 * row.purchase_count; ++tap) Tap("_btnExchange");
    tapTells("event_exchange_desc4");
    EXPECT_EQ(Exchange(shop, row).Left(), 0);
    EXPECT_EQ(Owned(eItemType::event_exchange), row.exchange_count);
}

TEST_F(ShopScreensTest, AnExchangeSellsNoEssenceIntoAFullBagAndHidesWhatNobodyCounts) {
    // The first row costs 10 and gives 2 essences; the second has no reset and is left out by
    // Rows().
    LoadTable<EventExchangeSpecData>(
        "EventExchange", {{"rNo", "event_rNo", "exchange_count", "reward_type", "reward_count",
                           "purchase_reset_type", "purchase_count"},
                          {"1", "7", "10", "essence_random_b", "2", "daily", "1"},
                          {"2", "7", "10", "gold", "1", "none", "1"}});
    const ExchangeShop shop{.Id = 7, .Currency = eItemType::gem};
    ASSERT_EQ(shop.Rows().size(), 1U);
    // Exactly the price, so a refusal can't be for lack of gems. The reason is the one free place
    // for 2 essences, and no gem may be taken.
    Give("gem", 10);
    Give("essence_random_b", Utils::GetWingEssenceInventorySize() - 1);
    EXPECT_FALSE(KxUi::Try(Exchange(shop, *shop.Rows().front())));
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("essence_max_inven_desc")});
    EXPECT_EQ(Owned(eItemType::gem), 10);
}

}  // namespace
}  // namespace game
