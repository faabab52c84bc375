#include "core/clock/KxTimer.h"
#include "core/online/KxIap.h"
#include "events/festival/Festival.h"
#include "events/festival/FestivalPopup.h"
#include "events/host/EventCalendar.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "game/dev/Showcase.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Vip.h"
#include "services/Store.h"
#include "shell/Screen.h"
#include "shell/kinds/ListTab.h"
#include "shop/store/BuyButton.h"
#include "shop/store/Purchase.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

using namespace std::string_view_literals;
using KxUserData::Mine;
using Purchase::Offer;

constexpr int NewPlayer = 0, OwnerOfAll = -1;

// Each row of "Shop" by its button and the store, at the time when it is sold.
class ProductsTest : public PlayTest, public testing::WithParamInterface<int> {
protected:
    // Where it is sold, and what a finger touches on the way.
    struct Counter {
        ePopup Screen = ePopup::None;
        Lines Taps{};
    };

    static Counter CounterOf(const ShopSpecData& row) {
        using enum ePopup;
        const std::string& key = row.product_key;
        const std::string& type = row.product_type;
        const auto tabOfPass = [&] { return key.substr(key.rfind('_') + 1); };
        if (key == "pack_ads_remove") return {PopupADRemovePackage};
        if (key == "pack_guild_dungeon_reward_add_per") return {PopupGuildPlusPackage};
        if (key == "pack_transcend_dungeon") return {PopupTranscendDungeonPackage};
        if (key == "day_pack_1") return {Popup2DayPackage};
        if (key == "day_pack_2") return {Popup2DayPackage, {"tabDayPack2"}};
        if (key.starts_with("pass_event_")) return {PopupEvent, {"tabEventPass", tabOfPass()}};
        if (type == "pass") return {PopupPass, {ToLocalizedString(row.product_name), tabOfPass()}};
        if (type == "package") return {PopupShop, {"tabPackages"}};
        if (type == "currency") return {PopupShop, {"tabGems"}};
        if (type == "limit_mission") return {None, {"btnLimitMission"}};
        if (type == "limit_stage") return {None, {"btnLimitStage"}};
        if (type == "vip_pack") return {None, {"BTN_VipPack"}};
        if (type.starts_with("special_")) return {PopupTicketHeroShop};
        return {PopupEvent, {"tabEventShop"}};
    }

    static BuyButton* ButtonOf(const ShopSpecData& row) {
        return Finger::Find<BuyButton>([&](BuyButton& button) { return button.Row() == &row; });
    }

    static void TouchTab(const std::string& name) {
        const auto isCalled = [&](ListCell<TabItem>& tab) {
            return Find<Text>(tab, "_txtName").Value == name;
        };
        if (ListCell<TabItem>* tab = Finger::Find<ListCell<TabItem>>(isCalled)) {
            Finger::Tap(tab);
        } else {
            Finger::TryTap(name);
        }
    }

    // Null if it has no card. What opens by itself on the field is closed on the way.
    static BuyButton* GoToButtonOf(const ShopSpecData& row) {
        const Counter counter = CounterOf(row);
        if (KxUi::GetPopupCount() > 0) {
            if (BuyButton* button = ButtonOf(row)) return button;
        }
        Finger::BackToField();
        if (counter.Screen == ePopup::None) {
            if (KxUserData::IsForSale(row)) Finger::Wait(1.1);  // its button comes within a second
            if (KxUserData::IsForSale(row)) Finger::Tap(counter.Taps.front());
        } else {
            Showcase::Open(counter.Screen);
            for (const std::string& name : counter.Taps) TouchTab(name);
        }
        return ButtonOf(row);
    }

    static void OwnAll() {
        Mine().Data()._adsRemove = 1;
        for (const ShopSpecData& row : KxSpecData::GetShops()) {
            for (const RewardData& look : KxUserData::GoodsOf(row)) {
                if (look._eItemType == eItemType::wing) KxUserData::AddWing(look._id);
                if (look._eItemType == eItemType::costume) KxUserData::AddCostume(look._id);
            }
            const std::string key = KxIap::ReplaceProductToEventId(row.product_key);
            for (int count = 0; count < row.limit_count; ++count) {
                KxUserData::NoteDelivery(row, key, KxUserData::eDelivery::Purchase);
            }
        }
    }

    // Lets an offer that comes by itself come now.
    static void Start(const ShopSpecData& row) {
        if (row.product_type == "vip_pack") {
            Mine().Data()._showVipPack.clear();
            Mine().Profile()._vipLv = row.reward_count_01;
            KxUserData::AddShowVipPack(row.reward_count_01);
        } else if (row.show_condition_type != ePackageShowCondition::none) {
            KxUserData::AddProgressLimitPackage(row, false);
            KxUserData::GetProgressLimitPackage(row.product_key)->isShow = 1;
        }
    }

    // Of what has a counter.
    static std::vector<std::optional<double>> Counts(const std::vector<RewardData>& rewards) {
        std::vector<std::optional<double>> owned;
        for (const RewardData& reward : rewards) {
            const bool isPlain =
                reward._isRandom == 0 && reward._id == 0 && Wallet::IsCounted(reward._eItemType);
            owned.push_back(isPlain ? std::optional(Wallet::Count(reward._eItemType))
                                    : std::nullopt);
        }
        return owned;
    }

    static void ExpectAllIsThere(const Offer& offer,
                                 const std::vector<std::optional<double>>& before) {
        const std::vector<RewardData> rewards = offer.Rewards();
        const std::vector<std::optional<double>> now = Counts(rewards);
        for (std::size_t i = 0; i < rewards.size(); ++i) {
            if (now[i]) {
                EXPECT_GE(*now[i] - *before[i], std::floor(rewards[i]._cnt))
                    << rewards[i]._itemType;
            }
            const eItemType kind = rewards[i]._eItemType;
            const bool isLook = kind == eItemType::wing || kind == eItemType::costume;
            EXPECT_EQ(KxUserData::OwnsLook(rewards[i]), isLook);
        }
        const ShopSpecData& row = *offer.Row();
        if (const auto pass = KxUserData::PassOf(offer.RecordKey)) {
            EXPECT_TRUE(Mine().Pass().GetPaid(pass->Type, pass->Id));
        }
        if (offer.IsVipPack()) {
            EXPECT_GE(KxUserData::GetVipLevel(), row.reward_count_02);
        }
        EXPECT_EQ(KxUserData::IsForSale(row),
                  row.limit_count == 0 || offer.TimesBought() < row.limit_count);
    }

    static bool Buy(const ShopSpecData& row) {
        const bool isForSale = KxUserData::IsForSale(row);
        BuyButton* button = GoToButtonOf(row);
        EXPECT_EQ(button != nullptr, isForSale);
        const Offer offer = Offer::Of(row);
        if (!button) {
            Purchase::Buy(offer);
            EXPECT_FALSE(TrialStore::IsAsking());
            if (TrialStore::IsAsking()) TrialStore::InUse()->Answer(false);
            return false;
        }
        const std::vector<RewardData> goods = offer.Rewards();
        EXPECT_FALSE(std::ranges::any_of(goods, &KxUserData::OwnsLook));
        const int bought = offer.TimesBought();
        const std::vector<std::optional<double>> before = Counts(goods);
        Finger::Tap({button, "btnBuy"});
        EXPECT_EQ(TrialStore::IsAsking(), row.purchase_type == "iap");
        if (TrialStore::IsAsking()) Finger::Tap("btnStoreYes");
        EXPECT_EQ(offer.TimesBought(), bought + 1);
        ExpectAllIsThere(offer, before);
        return true;
    }

    static bool OwnsAnyOf(const ShopSpecData& row) {
        return KxUserData::IsSoldOut(row) ||
               std::ranges::any_of(KxUserData::GoodsOf(row), &KxUserData::OwnsLook);
    }

    // Whoever does not own everything can buy all but what he owns. Answers how many were sold.
    static int BuyAll(std::string_view event) {
        int sold = 0;
        for (const ShopSpecData& row : KxSpecData::GetShops()) {
            const std::string& type = row.product_type;
            const std::string& shelf = type == "bundle" ? row.purchase_type2 : type;
            const bool isOfEvent = shelf.starts_with("event_") || shelf.starts_with("special_");
            if (isOfEvent ? shelf != event : !event.empty()) continue;
            SCOPED_TRACE(type + " " + row.product_key);
            bool isSold = Buy(row);
            if (!isSold && !OwnsAnyOf(row)) {
                Start(row);
                isSold = Buy(row);
                EXPECT_TRUE(isSold);
            }
            sold += isSold;
        }
        return sold;
    }
};

TEST_P(ProductsTest, WhatIsForSaleComesAndTheRestHasNoCard) {
    if (GetParam() > NewPlayer) Days::Adopt(GetParam());
    StartGame();
    KxTimer::TimeCheck(false);  // from now on it also hears of a device that wakes up
    KxUserData::GetMission()._missionLv = std::max(KxUserData::GetMission()._missionLv, 26);
    // First of all, so that what is watched comes at once.
    if (GetParam() != OwnerOfAll) Buy(*KxSpecData::GetShop("pack_ads_remove"));
    int sold = 0;
    for (const char* event : {"", "event_100", "event_200", "event_300", "event_400", "event_500",
                              "event_600", "special_700"}) {
        if (*event) Finger::Sleep(EventCalendar::SecondsUntil(event));
        Finger::Wait(6);
        Finger::BackToField();
        if (event == "special_700"sv) VisitFestival(WarmingUpClaim::Count());
        if (GetParam() == OwnerOfAll) OwnAll();
        sold += BuyAll(event);
    }
    const int always = 7;  // gems and the nickname
    EXPECT_TRUE(GetParam() == OwnerOfAll ? sold == always : sold > 150) << sold;
}

INSTANTIATE_TEST_SUITE_P(Ages, ProductsTest,
                         testing::Values(OwnerOfAll, NewPlayer, 1, 7, 30, 120, 365));

}  // namespace
}  // namespace game
