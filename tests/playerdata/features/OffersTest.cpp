/*
 * Checks what the shop offers and what a purchase leaves behind: VIP levels and their packs,
 * product counters and resets, and packages offered for a limited time. The fixtures load small
 * shop tables, and the tests drive time by setting the clock or by writing the remaining seconds
 * into a record. Offers go through a cycle in which a check function starts them when their
 * condition is met, a later check ends them, and purchases end them early. The finished packages
 * are remembered by key in one string.
 */
#include "FeatureTest.h"
#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Vip.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

namespace game {
namespace {

using namespace KxUserData;

class VipRecordTest : public FeatureTest {
protected:
    VipRecordTest() {
        // Every level costs 100. The mastery points sit in the first buff column for level 2 and
        // in the second for level 3, so both columns have to be read.
        std::vector<Lines> levels{{"rNo", "level", "need_exp", "buff_type_01", "buff_value_01",
                                   "buff_type_02", "buff_value_02"}};
        for (int level = 1; level <= 20; ++level) {
            levels.push_back({ToText(level), ToText(level), "100",
                              level == 2 ? "mastery_add_point" : "add_exp_per", "7",
                              level == 3 ? "mastery_add_point" : "none", "5"});
        }
        LoadTable<VipSpecData>("Vip", levels);
        LoadTable<ShopSpecData>("Shop", {{"rNo", "product_key", "product_type", "purchase_type2",
                                          "reward_count_01", "reward_count_02"},
                                         {"1", "vip_pack_2", "vip_pack", "2", "2", "5"},
                                         {"2", "vip_pack_3", "vip_pack", "5", "3", "4"}});
    }
};

TEST_F(VipRecordTest, OneGrantClimbsSeveralLevelsAndEachGiftComesOnce) {
    // From level 1, 250 pays for two levels and leaves 50. The gifts of levels 2 and 3 add up to 7
    // + 5 = 12.
    AddVipExp(250);
    EXPECT_EQ(GetVipLevel(), 3);
    EXPECT_EQ(GetVipExp(), 50);
    VipBuffRewardCheck();
    EXPECT_EQ(GetMasteryPoint(), 12);

    // 50 + 2000 pays for the 17 levels from 3 to 20 and leaves 350, which is kept at the top
    // level. The points stay at 12, as the earlier gifts are not given again.
    AddVipExp(2000);
    EXPECT_EQ(GetVipLevel(), 20);
    EXPECT_EQ(GetVipExp(), 350);
    EXPECT_EQ(GetMasteryPoint(), 12);
}

TEST_F(VipRecordTest, PacksCountDownOneAfterTheOtherUntilTheyAreBought) {
    AddVipExp(200);
    EXPECT_EQ(UpdateShowVipPackCoolTime()->product_key, "vip_pack_2");
    const ProductUserData* second = UpdateShowVipPackCoolTime();
    EXPECT_EQ(second->coolTime, 4);
    EXPECT_EQ(BuyProduct(second->product_key)->product_key, "vip_pack_3");
    // vip_pack_2 has run out and vip_pack_3 is bought, so nothing is left to show.
    EXPECT_EQ(UpdateShowVipPackCoolTime(), nullptr);
}

TEST_F(VipRecordTest, APackWhoseLevelIsReachedIsOfferedNoMore) {
    // 300 leads to level 4, which is the reward_count_02 of vip_pack_3. vip_pack_2 has 5 there and
    // stays on offer.
    AddVipExp(300);
    EXPECT_EQ(UpdateShowVipPackCoolTime()->product_key, "vip_pack_2");
    EXPECT_EQ(Data()._showVipPack.size(), 1U);
}

class ProductRecordTest : public FeatureTest {
protected:
    ProductRecordTest() {
        LoadTable<ShopSpecData>("Shop",
                                {{"rNo", "product_key", "purchase_type", "purchase_type2", "price"},
                                 {"1", "weekly", "iap", "week_repeat_3_5", "2.5"},
                                 {"2", "gift", "free", "week_repeat_3", "9"},
                                 {"3", "pack_ads_remove", "iap", "", "1"}});
    }
};

TEST_F(ProductRecordTest, APurchaseCountsItsMoneyAndSetsItsWeeklyReset) {
    // The clock stands on a Monday. week_repeat_3_5 resets on Wednesday at 5 o'clock, and without
    // the last number at midnight.
    EXPECT_EQ(BuyProduct("weekly")->_resetTime, "2027-01-06 05:00:00");
    EXPECT_EQ(BuyProduct("gift")->_resetTime, "2027-01-06 00:00:00");
    EXPECT_EQ(BuyProduct("weekly")->buy_cnt, 2);
    // The free gift counts as no payment, even with a price of 9 in its row. The two others make 2
    // x 2.5 = 5.
    EXPECT_EQ(GetPayCnt(), 2);
    EXPECT_EQ(GetTotalPayPrice(), 5);
}

TEST_F(ProductRecordTest, TheFirstPurchaseAfterARenewalCountsOnce) {
    SetOptions({{.Key = "firstpayment_reset_date", .Text = "2027-01-01 00:00:00"}});
    EXPECT_TRUE(Data()._profile.IsFirstBuyProduct("weekly"));
    BuyProduct("weekly")->isFirstPayment = 1;
    EXPECT_FALSE(Data()._profile.IsFirstBuyProduct("weekly"));
    // The purchase of 4 January lies before the new date and no longer counts. The clock itself
    // has not moved, so it is the time of purchase that is compared.
    SetOptions({{.Key = "firstpayment_reset_date", .Text = "2027-02-01 00:00:00"}});
    EXPECT_TRUE(Data()._profile.IsFirstBuyProduct("weekly"));
}

TEST_F(ProductRecordTest, AnUnknownProductChangesNothing) {
    const std::string before = ToJson(Data());
    EXPECT_EQ(BuyProduct("from_a_coupon"), nullptr);
    EXPECT_EQ(ToJson(Data()), before);
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1u);
}

TEST_F(ProductRecordTest, TheRemovalOfAdvertsIsOfferedFromItsMissionUntilItIsOwned) {
    LoadOptions({{"pack_ads_remove", "3", "60"}});
    // Clears the time after reading it, so that the next call shows whether the check has set it
    // again.
    const auto secondsOffered = [] {
        CheckAdsRemovePackage();
        return std::exchange(GetProduct("pack_ads_remove")->coolTime, 0);
    };
    EXPECT_EQ(secondsOffered(), 0);
    // The option row names mission 3 and an offer of 60 seconds.
    GetMission()._missionLv = 3;
    EXPECT_EQ(secondsOffered(), 60);
    BuyProduct("pack_ads_remove");
    EXPECT_EQ(secondsOffered(), 0);
}

class LimitPackageTest : public FeatureTest {
protected:
    LimitPackageTest() {
        // Three kinds of rows: one that ends by time and may return after a day, one bound to a
        // range of missions, and an ordinary package that the limit checks leave alone.
        LoadTable<ShopSpecData>(
            "Shop",
            {{"rNo", "product_key", "product_type", "limit_count", "show_condition_type",
              "show_condition_value", "hide_condition_type", "hide_condition_value",
              "re_show_time"},
             {"1", "timed", "limit_stage", "1", "stage", "30", "limit_time_sec", "3600", "86400"},
             {"2", "early", "limit_mission", "1", "mission", "1", "mission", "5", "0"},
             {"3", "plain", "package", "1", "none", "", "none", "", "0"}});
    }

    // Null while the package is not on offer. Calling it again during the offer returns the
    // running one and adds no second.
    static ProductUserData* StartTimed() {
        CheckLimitPackage("limit_stage");
        return GetProgressLimitPackage("timed", "limit_stage");
    }

    // Lets the offer end without moving the clock, so the wait for its return is counted from the
    // present time.
    static void RunOut(ProductUserData& offer) {
        offer.coolTime = 0;
        CheckDoneAllLimitPackage();
    }
};

TEST_F(LimitPackageTest, ATimedPackageComesBackOnceAndThenNeverAgain) {
    EXPECT_EQ(StartTimed(), nullptr);
    Data()._profile._bestStage = 30;
    ASSERT_NE(StartTimed(), nullptr);
    EXPECT_EQ(StartTimed()->coolTime, 3600);
    EXPECT_EQ(GetProgressLimitPackageList().size(), 1u);
    RunOut(*StartTimed());
    EXPECT_TRUE(IsEndLimitPackage("timed"));

    // The offer ended on 4 January at 9 o'clock, and its re_show_time is 86400 seconds. One second
    // before the full day it stays away, and at the full day it returns.
    SetNow("2027-01-05 08:59:59");
    EXPECT_EQ(StartTimed(), nullptr);
    SetNow("2027-01-05 09:00:00");
    ASSERT_NE(StartTimed(), nullptr);
    EXPECT_EQ(StartTimed()->isReShow, 1);
    RunOut(*StartTimed());

    // After its second end not even a year brings it back.
    SetNow("2028-01-01 00:00:00");
    EXPECT_EQ(StartTimed(), nullptr);
    EXPECT_TRUE(IsEndLimitPackage("timed"));
}

TEST_F(LimitPackageTest, APackageEndsAfterItsMissionOrWhenItIsBoughtUp) {
    Data()._profile._bestStage = 30;
    StartTimed();
    CheckLimitPackage("limit_mission");
    GetMission()._missionLv = 5;
    // The limit is one, so this purchase ends the offer long before its hour is over. The second
    // check must not write the key again.
    BuyProduct("timed");
    CheckDoneAllLimitPackage();
    CheckDoneAllLimitPackage();
    EXPECT_EQ(Data()._doneLimitPackageKeys, "#timed#");
    // Mission 5 was still part of the offer for the early package, and 6 is past it.
    GetMission()._missionLv = 6;
    CheckDoneAllLimitPackage();
    EXPECT_EQ(Data()._doneLimitPackageKeys, "#timed#early#");
    EXPECT_TRUE(GetProgressLimitPackageList().empty());
}

TEST_F(LimitPackageTest, AnOldListOfFinishedPackagesIsRead) {
    // The older form has no leading separator, so the first key must be found without one. Keys
    // match whole: b is not found in "ab#".
    Data()._doneLimitPackageKeys = "ab#c#";
    EXPECT_TRUE(IsDoneLimitPackage("ab"));
    EXPECT_TRUE(IsDoneLimitPackage("c"));
    EXPECT_FALSE(IsDoneLimitPackage("b"));
}

}  // namespace
}  // namespace game
