#include "core/online/KxIap.h"
#include "core/rewards/Grants.h"
#include "events/host/EventCalendar.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Vip.h"
#include "services/Store.h"
#include "shell/Screen.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/Purchase.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

using KxUserData::Mine;
using Purchase::Offer;

constexpr int NewPlayer = 0, OwnerOfAll = -1;

class ProductsTest : public PlayTest, public testing::WithParamInterface<int> {
protected:
    static void OwnAll() {
        for (const ShopSpecData& row : KxSpecData::GetShops()) {
            for (const RewardData& look : KxUserData::GoodsOf(row)) {
                if (look._eItemType == eItemType::wing) KxUserData::AddWing(look._id);
                if (look._eItemType == eItemType::costume) KxUserData::AddCostume(look._id);
            }
            for (int count = 0; count < row.limit_count; ++count) {
                KxUserData::BuyProduct(row.product_key);
            }
        }
    }

    // Lets an offer that comes by itself come now.
    static void Start(const ShopSpecData& row) {
        if (row.product_type == "vip_pack") {
            Mine().Profile()._vipLv = row.reward_count_01;
            KxUserData::AddShowVipPack(row.reward_count_01);
        } else if (row.show_condition_type != ePackageShowCondition::none) {
            KxUserData::AddProgressLimitPackage(row, false);
        }
    }

    // Of what has a counter; of the rest 0.
    static std::vector<double> Counts(const std::vector<RewardData>& rewards) {
        std::vector<double> owned;
        for (const RewardData& reward : rewards) {
            const bool isPlain =
                reward._isRandom == 0 && reward._id == 0 && Wallet::IsCounted(reward._eItemType);
            owned.push_back(isPlain ? Wallet::Count(reward._eItemType) : 0);
        }
        return owned;
    }

    static void ExpectAllIsThere(const Offer& offer, const std::vector<double>& before) {
        const std::vector<RewardData> rewards = offer.Rewards();
        const std::vector<double> now = Counts(rewards);
        for (std::size_t i = 0; i < rewards.size(); ++i) {
            if (now[i] > 0) {
                EXPECT_GE(now[i] - before[i], std::floor(rewards[i]._cnt));
            }
        }
        const ShopSpecData& row = *offer.Row();
        for (const RewardData& look : KxUserData::GoodsOf(row)) {
            if (look._eItemType == eItemType::costume) {
                EXPECT_TRUE(Mine().GetCostume(look._id)->_isHave);
            }
        }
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
        const Offer offer = Offer::OfPackage(row);
        const bool isForSale = KxUserData::IsForSale(row);
        const int bought = offer.TimesBought();
        const std::vector<double> before = Counts(offer.Rewards());
        Purchase::Buy(offer);
        EXPECT_EQ(TrialStore::IsAsking(), isForSale && row.purchase_type == "iap");
        if (TrialStore::IsAsking()) TrialStore::InUse()->Answer(true);
        Run();
        EXPECT_EQ(offer.TimesBought(), bought + isForSale);
        if (isForSale) ExpectAllIsThere(offer, before);
        return isForSale;
    }
};

TEST_P(ProductsTest, WhatIsForSaleComesAndTheStoreIsNeverAskedForTheRest) {
    if (GetParam() > NewPlayer) Days::Adopt(GetParam());
    if (GetParam() == OwnerOfAll) OwnAll();
    StartGame();
    Mine().Data()._adsRemove = 1;  // what is watched comes at once
    int sold = 0;
    for (const ShopSpecData& row : KxSpecData::GetShops()) {
        SCOPED_TRACE(row.product_type + " " + row.product_key);
        if (row.product_key == "pack_ads_remove") continue;
        const bool isSold = Buy(row);
        sold += isSold;
        if (isSold || GetParam() == OwnerOfAll || KxUserData::IsSoldOut(row)) continue;
        Start(row);
        Buy(row);
    }
    const int always = 7;  // gems and the nickname
    EXPECT_TRUE(GetParam() == OwnerOfAll ? sold == always : sold > 60) << sold;
}

INSTANTIATE_TEST_SUITE_P(Ages, ProductsTest,
                         testing::Values(OwnerOfAll, NewPlayer, 1, 7, 30, 120, 365));

class PacksTest : public PlayTest {
protected:
    static std::vector<std::string> Shelf() {
        std::vector<std::string> keys;
        for (const Package& pack : Package::OnSale("package"))
            keys.push_back(pack.Row->product_key);
        return keys;
    }

    // What a delivery leaves besides its goods.
    static Lines Notes() {
        Lines notes;
        for (const ProductUserData& record : Mine().Profile()._productDats) {
            notes.push_back(Format("{0} {1} {2} {3} {4}", record.product_key, record.buy_cnt,
                                   record.total_buy_cnt, record.isDailyRep, record._resetTime));
        }
        for (const PassPaidUserData& pass : Mine().Pass()._paidList) {
            notes.push_back(Format("{0} {1}", ToName(pass._type), pass._id));
        }
        notes.push_back(
            Format("{0} payments, {1} VIP", KxUserData::GetPayCnt(), KxUserData::GetVipExp()));
        for (const char* dot : {"btn_pass", "btn_event/pass", "btn_day_pack"}) {
            if (KxNoti::IsShow(dot)) notes.push_back(dot);
        }
        return notes;
    }
};

TEST_F(PacksTest, AMailLeavesTheSameNotesAsAPurchase) {
    const EventSpecData& event =
        *std::ranges::find(KxSpecData::GetEvents(), 200, &EventSpecData::rNo);
    Lines bought;
    for (const bool isMailed : {false, true}) {
        SetNow(ToText(event.start_date + std::chrono::days(2)));
        LoadPlayer("{}");
        KxUserData::SetKeyValue("day_pack_1_state", 1);
        KxUserData::GetBestStage();
        Mine().Profile()._stage = Mine().Profile()._bestStage = 100;
        StartGame();
        KxUserData::AddMonsterKill(20'000);
        for (const char* key : {"pass_stage_1", "pass_event_1", "day_pack_1", "pack_week_dice",
                                "event_bundle_200", "pack_daily_free", "pack_start"}) {
            if (isMailed) {
                Grant({*Utils::ReplaceRewardData("shop", 1, key)});
                continue;
            }
            Purchase::Buy(Offer::OfPackage(*KxSpecData::GetShop(key)));
            if (TrialStore::IsAsking()) TrialStore::InUse()->Answer(true);
            Run();
        }
        EXPECT_TRUE(RunUntil([] { return Store::Get().OpenReceipts().empty(); }, 5));
        if (!isMailed) bought = Notes();
        EXPECT_EQ(Notes(), bought);
    }
    EXPECT_GT(bought.size(), 10U);
}

TEST_F(PacksTest, EachCardOfTheShelfSellsByItsButton) {
    Days::Adopt(30);
    StartGame();
    Mine().Data()._showVipPack.clear();
    ASSERT_TRUE(Finger::Go(ePopup::PopupShop));
    Finger::Tap("tabPackages");
    for (const std::string& key : Shelf()) {
        if (key == "pack_ads_remove") continue;  // sold by a popup of its own
        SCOPED_TRACE(key);
        const int bought = Mine().GetProductBuyCnt(key);
        const auto isWanted = [&](CellPackage& card) { return card.Row().product_key == key; };
        Finger::Tap({Finger::Find<CellPackage>(isWanted), "btnBuy"});
        if (TrialStore::IsAsking()) Finger::Tap("btnStoreYes");
        Finger::WaitUntil([&] { return Mine().GetProductBuyCnt(key) > bought; });
        EXPECT_EQ(Mine().GetProductBuyCnt(key), bought + 1);
    }
}

TEST_F(PacksTest, APackWaitsUntilItIsOfUse) {
    StartGame();
    const auto isSold = [](const char* key) { return std::ranges::count(Shelf(), key) > 0; };
    EXPECT_FALSE(isSold("pack_eq_mat_buff"));
    EXPECT_TRUE(isSold("pack_gold_buff"));
    Mine().Profile()._bestStage = 1001;
    KxUserData::CheckLimitPackage("limit_stage");
    EXPECT_TRUE(isSold("pack_eq_mat_buff"));
}

}  // namespace
}  // namespace game
