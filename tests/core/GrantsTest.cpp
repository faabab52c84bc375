/*
 * Checks how products and dungeon runs turn into rewards, and what they leave behind in the
 * player's data. ProductReward lists the rewards of a shop row and, when its flag is true, also
 * grants them and records the purchase; the dungeon functions grant at once and announce the
 * result through ShowRewards. The fixture fills small Event, Vip and Shop tables and keeps the
 * latest announcement in Shown. Describe turns either result into short lines that can be
 * compared.
 */
#include "core/rewards/Grants.h"

#include "CoreTest.h"
#include "core/Constants.h"
#include "core/online/KxIap.h"
#include "core/rewards/Rewards.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/daily/PassUserData.h"
#include "playerdata/daily/PostData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "playerdata/shop/Vip.h"
#include "tables/collection/TitleTable.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

using namespace Utils;

// Counts show at most two decimals and no trailing zeros, so 120 becomes "120 crystal". The order
// of the rewards is kept and is part of what the tests compare.
Lines Describe(const std::vector<RewardData>& rewards) {
    Lines lines;
    for (const RewardData& reward : rewards)
        lines.push_back(Format("{0:0.##} {1}", reward._cnt, reward._itemType));
    return lines;
}

class Grants : public CoreTest {
protected:
    Grants() {
        // The clock must lie between the start and end dates of event_601 below, since that is
        // what makes it the running event.
        SetNow("2027-01-04 09:00:00");
        LoadTable<EventSpecData>(
            "Event", {{"rNo", "event_type", "start_date", "end_date"},
                      {"601", "event_601", "2027-01-01 00:00:00", "2027-02-01 00:00:00"}});
        LoadTable<VipSpecData>("Vip", {{"level", "need_exp", "buff_type_01", "buff_type_02"},
                                       {"1", "100", "none", "none"},
                                       {"2", "200", "none", "none"},
                                       {"3", "400", "none", "none"}});
        // event_iap_1 stands here twice on purpose: the product_type decides which row counts. For
        // the vip packs the two counts are the levels from which and up to which they fill.
        LoadTable<ShopSpecData>("Shop",
                                {{"product_key", "product_type", "purchase_type2", "vip_point",
                                  "reward_type_01", "reward_count_01", "reward_count_02"},
                                 {"day_pack_1", "", "daily_repeat", "5", "gem", "30", ""},
                                 {"event_iap_1", "event_600", "", "0", "gem", "1", ""},
                                 {"event_iap_1", "event_601", "", "0", "gem", "2", ""},
                                 {"special_iap_1", "special_700", "", "0", "gem", "3", ""},
                                 {"pass_stage_2", "", "", "7", "", "", ""},
                                 {"pass_event_1", "", "", "0", "", "", ""},
                                 {"pass_nothing_1", "", "", "7", "", "", ""},
                                 {"vip_pack_1", "", "", "", "", "1", "3"},
                                 {"vip_pack_2", "", "", "", "", "1", "4"},
                                 {PRODUCT_CRYSTAL_DUNGEON_ADD_PER, "", "", "", "", "20", ""},
                                 {PRODUCT_KEY_TRANSCEND_DUNGEON_PACKAGE, "", "", "", "", "", ""}});
        // Each announcement replaces the last one, so Shown must be read before the next run.
        // Further arguments of the event are ignored.
        shellState.ShowRewards.Add(&Owner,
                                   [this](const auto& rewards, auto...) { Shown = rewards; });
    }

    std::vector<RewardData> Shown;
};

TEST_F(Grants, AProductIsListedFreelyAndBoughtOnce) {
    const auto gems = KxUserData::GetGem();
    // The vip points of the row come first, then its rewards. With false nothing is bought, which
    // the missing product proves.
    EXPECT_EQ(Describe(ProductReward("day_pack_1", false)), (Lines{"5 vip", "30 gem"}));
    EXPECT_FALSE(KxUserData::GetProduct("day_pack_1"));

    ProductReward("day_pack_1", true);
    EXPECT_EQ(KxUserData::GetGem(), gems + 30);
    EXPECT_EQ(KxUserData::GetVipExp(), 5);
    EXPECT_EQ(KxUserData::GetProduct("day_pack_1")->coolTime, 300);
    EXPECT_EQ(KxUserData::GetKeyValue("day_pack_1_day_count").valueInt, 1);
}

TEST_F(Grants, ProductsOfEventsBelongToTheRunningOne) {
    // The number of the running event is put into the key: event_iap_1 becomes event_iap_601_1.
    // Special products get 0 here, as the table has no special event. Keys that already carry the
    // number, or have no place for one, stay as they are.
    const char* const keys[][2] = {{"event_iap_1", "event_iap_601_1"},
                                   {"event_wing2", "event_601_wing2"},
                                   {"special_iap_1", "special_iap_0_1"},
                                   {"event_gem", "event_gem"},
                                   {"pass_event_601_1", "pass_event_601_1"}};
    for (const auto& [key, scoped] : keys) EXPECT_EQ(KxIap::ReplaceProductToEventId(key), scoped);
    // The row of event_601 is chosen over that of event_600, which would give 1 gem. The special
    // product is found although its key was given a 0.
    EXPECT_EQ(Describe(ProductReward("event_iap_1", false)), Lines{"2 gem"});
    EXPECT_EQ(Describe(ProductReward("special_iap_1", false)), Lines{"3 gem"});
}

TEST_F(Grants, PassesArePaidAndVipPacksFillTheirLevels) {
    EXPECT_EQ(Describe(ProductReward("pass_stage_2", true)), Lines{"7 vip"});
    // A pass without points still returns a line, "0 vip", which tells it from a product that
    // could not be granted. Its key names no event, yet the payment is stored under the running
    // event_601.
    EXPECT_EQ(Describe(ProductReward("pass_event_1", true)), Lines{"0 vip"});
    EXPECT_TRUE(KxUserData::GetPassUserData().GetPaid(ePassType::stage, 2));
    EXPECT_TRUE(KxUserData::GetPassUserData().GetPaid(ePassType::event_601, 1));
    // The pack leads from level 1 to level 3, so it gives what levels 2 and 3 need: 200 + 400 =
    // 600.
    EXPECT_EQ(Describe(ProductReward("vip_pack_1", false)), Lines{"600 vip"});
}

TEST_F(Grants, WhatCannotBeGrantedIsNotBought) {
    // The keys fail for different reasons: two have no row and no usable number, pass_nothing_1
    // has a row with points but names no kind of pass, pass_stage_9 has no row, and vip_pack_2
    // leads to level 4, which the Vip table lacks. An empty result must go with no recorded
    // purchase.
    for (const char* key : {"unknown", "pass", "pass_nothing_1", "pass_stage_9", "vip_pack_2"}) {
        EXPECT_TRUE(ProductReward(key, true).empty()) << key;
        EXPECT_FALSE(KxUserData::GetProduct(key)) << key;
    }
}

TEST_F(Grants, ARunTakesATicketIfThereIsOneAndRollsEachReward) {
    constexpr eStageType Mode = eStageType::DungeonCrystal;
    KxUserData::BuyProduct(PRODUCT_CRYSTAL_DUNGEON_ADD_PER);
    // Adding the difference leaves exactly one ticket, whatever number the player started with.
    KxUserData::AddTicketCnt(Mode, 1 - KxUserData::GetTicketCnt(Mode));
    std::vector rewards{*ReplaceRewardData("crystal", 100), *ReplaceRewardData("dice", 10),
                        *ReplaceRewardData("gem", 10)};
    // Chances are percentages: 100 is sure to pay and 0.001 practically does not. The crystals
    // have no chance set and are paid without a roll.
    rewards[1]._dungeonRewardRandPer = 100;
    rewards[2]._dungeonRewardRandPer = 0.001;
    // The first run uses the ticket. The second has none, pays the same and leaves the count at 0
    // instead of going below it. The bought product adds 20 percent, so 100 becomes 120 and 10
    // becomes 12, and two runs make 240 crystals.
    for (int run = 0; run < 2; ++run) {
        SetDungeonReward(Mode, rewards);
        EXPECT_EQ(Describe(Shown), (Lines{"120 crystal", "12 dice"}));
        EXPECT_EQ(KxUserData::GetTicketCnt(Mode), 0);
    }
    EXPECT_EQ(KxUserData::Mine().Currency()._crystal, 240);
}

TEST_F(Grants, PetsThatAreWonByChanceArrive) {
    DungeonRewardSpecData level;
    level.rand_type = "pet_char_101";
    // This type stands for a random pet. It has to be resolved to a real one before the reward is
    // shown, because the loop below looks the pet up by the _id in Shown.
    level.rand_type2 = "pet_char_random_a";
    level.rand_per = level.rand_per2 = 100;
    level.rand_count = level.rand_count2 = 1;
    SetDungeonReward(eStageType::DungeonTower, level.GetRewardDatas(eStageType::DungeonTower));
    ASSERT_EQ(Shown.size(), 2U);
    for (const RewardData& pet : Shown)
        EXPECT_TRUE(KxUserData::Mine().Pets().GetPet(pet._id)->_isHave) << pet._itemType;
}

TEST_F(Grants, ATranscendRunPaysItsOwnKillsAndKeepsTheBest) {
    // The rows are the levels in order: the first is level 1 with 10 dice, the second level 2 with
    // 20.
    LoadTable<DungeonRewardSpecData>(
        "DungeonReward",
        {{"dungeon_type", "need_power", "reward_type_01", "reward_count_01", "weakness_type"},
         {"DungeonTranscend", "10", "dice", "10", "None"},
         {"DungeonTranscend", "10", "dice", "20", "None"}});
    SetOptions({{"pack_transcend_dungeon_package_reward_1", 50}});
    KxUserData::BuyProduct(PRODUCT_KEY_TRANSCEND_DUNGEON_PACKAGE);
    SetTranscendDungeonReward(2, 15, 4);
    // The package adds 50 percent to the dice of the level, 20 to 30, but not to the 4
    // trans_exchange. In the weaker run 10 becomes 15, and a count of 0 gives no line at all.
    EXPECT_EQ(Describe(Shown), (Lines{"30 dice", "4 trans_exchange"}));
    SetTranscendDungeonReward(1, 0, 0);
    EXPECT_EQ(Describe(Shown), Lines{"15 dice"});
    const DungeonRecordData& record =
        KxUserData::GetDungeonRecordData(eStageType::DungeonTranscend);
    // The second run, with level 1 and 0, must not overwrite the record of the first.
    EXPECT_EQ(record.GetRecordValue1().ToInt(), 15);
    EXPECT_EQ(record._recordValue2, 2);
}

TEST_F(Grants, ABetterScoreCountsForItsTitleAtOnce) {
    // The better score comes first, so 30 shows that the title keeps the highest value; a sum
    // would be 50 and the latest 20.
    for (const int kills : {30, 20}) SetDungeonReward(eStageType::DungeonGold, BigInt(kills));
    EXPECT_EQ(KxUserData::GetTitleProgressData(eTitleCondiType::DungeonRecordNum_Gold)._value, 30);
}

TEST_F(Grants, LocalMailKeepsForItsDaysAndCarriesNoVouchers) {
    // Mail left from before would spoil the count below.
    KxUserData::ClearLocalPost();
    for (const char* kind : {"equipment_sss_exchange", "gem"}) {
        PostItemData item;
        item.itemType = kind;
        SendLocalPost("title", "text", 7, {item});
    }
    ASSERT_EQ(KxUserData::GetLocalPosts().size(), 1u);
    // Seven days are added to the fixture's clock, hour included. Of the two sends one leaves a
    // mail and the other an alert.
    EXPECT_EQ(KxUserData::GetLocalPosts().front().strExpirationDate, "2027-01-11 09:00:00");
    EXPECT_EQ(Alerts.size(), 1u);
}

}  // namespace
}  // namespace game
