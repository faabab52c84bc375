#include "core/rewards/Grants.h"
#include "game/PlayTest.h"
#include "playerdata/UserData.h"
#include "playerdata/shop/Deliveries.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Vip.h"
#include "services/Store.h"
#include "shell/Screen.h"
#include "shop/store/Purchase.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

using KxUserData::Mine;
using Purchase::Offer;

class PacksTest : public PlayTest {
protected:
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
    Lines sold, bought;
    for (const bool isMailed : {false, true}) {
        SetNow(ToText(event.start_date + std::chrono::days(2)));
        LoadPlayer("{}");
        KxUserData::SetKeyValue("day_pack_1_state", 1);
        KxUserData::GetBestStage();
        Mine().Profile()._stage = Mine().Profile()._bestStage = 100;
        Mine().Data()._adsRemove = 1;  // what is watched comes at once
        StartGame();
        KxUserData::AddMonsterKill(20'000);
        for (const ShopSpecData& row : KxSpecData::GetShops()) {
            if (isMailed) {
                if (!Holds(sold, row.product_type + row.product_key)) continue;
                Grant({*Utils::ReplaceRewardData("shop", 1, row.product_key)});
            } else if (KxUserData::IsForSale(row)) {
                Purchase::Buy(Offer::OfPackage(row));
                if (TrialStore::IsAsking()) TrialStore::InUse()->Answer(true);
                Run();
                sold.push_back(row.product_type + row.product_key);
            }
        }
        EXPECT_TRUE(RunUntil([] { return Store::Get().OpenReceipts().empty(); }, 5));
        if (!isMailed) bought = Notes();
        EXPECT_EQ(Notes(), bought);
    }
    EXPECT_GT(bought.size(), 60U);
}

TEST_F(PacksTest, APackWaitsUntilItIsOfUse) {
    StartGame();
    const auto isSold = [](const char* key) {
        return KxUserData::IsForSale(*KxSpecData::GetShop(key));
    };
    EXPECT_FALSE(isSold("pack_eq_mat_buff"));
    EXPECT_TRUE(isSold("pack_gold_buff"));
    Mine().Mission()._missionLv = 37;
    Mine().Profile()._bestStage = 1001;
    KxUserData::CheckLimitPackage("limit_stage");
    EXPECT_TRUE(isSold("pack_eq_mat_buff"));
    const char* dot = "tab_shop/subtab_pack/pack_eq_mat_buff";
    EXPECT_TRUE(KxNoti::IsShow(dot));
    KxUserData::RemoveLimitPackage("pack_eq_mat_buff");
    EXPECT_FALSE(KxNoti::IsShow(dot));
}

}  // namespace
}  // namespace game
