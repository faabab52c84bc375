/*
 * Checks what a player collects over days: attendance calendars, stage rewards for adverts, mail,
 * passes, summon counters and dungeon tickets. Small tables and options give every reward a size
 * that can be added up by hand, and the gems or mail received show which steps were paid. Most
 * rewards are claimed twice or with the clock moved, because the rule under test is that each is
 * paid once. The attendance and advert tests keep their progress in the player's record, so the
 * order of calls within a test matters.
 */
#include "FeatureTest.h"
#include "core/enums/StageType.h"
#include "core/enums/SummonType.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/progress/HeroProgress.h"
#include "tables/live/PassTables.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

using namespace KxUserData;

class AttendanceRecordTest : public FeatureTest {
protected:
    static constexpr auto Plain = ePassType::attendance_check;
    static constexpr auto Continuous = ePassType::special_continuous_attendance_check;

    // Day N of either calendar gives N gems; the plain one repeats.
    AttendanceRecordTest() {
        // The header is already in the list, so rows.size() numbers the data rows from 1.
        std::vector<Lines> rows{{"rNo", "pass_type", "pass_id", "pass_idx", "condtion_cnt",
                                 "free_reward_type", "free_reward_count"}};
        for (ePassType type : {Plain, Continuous}) {
            for (int day = 1; day <= 4; ++day) {
                rows.push_back({ToText(rows.size()), std::string(ToName(type)), "1", "1",
                                ToText(day), "gem", ToText(day)});
            }
        }
        LoadTable<PassSpecData>("Pass", rows);
        // The old tracks must go first, so that the reload builds them from the table loaded just
        // above.
        GetAttendanceCheckList().clear();
        ReloadAttendanceCheck();
        // This costume stat makes the plain calendar pay tenfold. The continuous one must ignore
        // it.
        Data()._costume._newStatDic[113] = {10, 0};
    }
};

TEST_F(AttendanceRecordTest, AllDaysDueArePaidOnceAndTheLastStartsTheCalendarOver) {
    AttendanceCheckUserData& track = *GetAttendanceCheckData(Plain, 1);
    // Days 1 and 2 give 3 gems, paid as 30, and the second claim adds nothing. Days 3 and 4 then
    // add 70. Day 4 is the last, so both counters return to 0.
    track._day = 2;
    ReceiveAttendanceCheckReward(Plain, 1);
    ReceiveAttendanceCheckReward(Plain, 1);
    EXPECT_EQ(GetGem(), 30);
    track._day = 4;
    ReceiveAttendanceCheckReward(Plain, 1);
    EXPECT_EQ(GetGem(), 100);
    EXPECT_EQ((Ints{track._day, track._recivedDay}), (Ints{0, 0}));
}

TEST_F(AttendanceRecordTest, TheContinuousCalendarPaysTheLongestRunWithoutTheCostume) {
    AttendanceCheckUserData& track = *GetAttendanceCheckData(Continuous, 1);
    // Days 1 and 2 are already received and the longest run is 4, so days 3 and 4 pay 3 + 4 = 7.
    // The plain _day of 9 plays no part, and the second claim shows no rewards.
    track._recivedDay = 2;
    track._maxContinuousDay = 4;
    track._day = 9;
    Watch(shellState.ShowRewards, "rewards");
    ReceiveAttendanceCheckReward(Continuous, 1);
    ReceiveAttendanceCheckReward(Continuous, 1);
    EXPECT_EQ(GetGem(), 7);
    EXPECT_EQ(track._recivedDay, 4);
    EXPECT_EQ(TakeLog(), Lines{"rewards"});
}

class StageClearAdsTest : public FeatureTest {
protected:
    StageClearAdsTest() {
        // The steps start at stage 20 and lie 10 stages apart. The first pays 100 gems and each
        // later one 50 more.
        LoadOptions({{"stage_clear_ads_reward", "20", "10", "100", "50"}});
        LoadTable<ShopSpecData>("Shop", {{"rNo", "product_key"}, {"1", "pack_ads_remove"}});
    }

    StageClearAdsUserData& Ads = Data()._profile._stageClearAdsData;
};

TEST_F(StageClearAdsTest, StepsLieJustBehindTheMilestones) {
    // A step belongs to the stage right after a milestone: 21 is step 1 and 31 is step 2. Stage 11
    // lies before the start, and 20 and 25 are not just behind one, so all three give -1.
    const std::pair<int, int> cases[] = {{1, -1}, {11, -1}, {20, -1}, {21, 1}, {25, -1}, {31, 2}};
    for (const auto& [bestStage, step] : cases) {
        Data()._profile._bestStage = bestStage;
        EXPECT_EQ(Ads.GetStageToStep(), step) << bestStage;
    }
    // A distance of 0 would otherwise divide by zero; it means that there are no steps.
    LoadOptions({{"stage_clear_ads_reward", "20", "0"}});
    EXPECT_EQ(Ads.GetStageToStep(), -1);
}

TEST_F(StageClearAdsTest, AStepIsOfferedOnceAndPaidOnce) {
    SetBestStage(31);
    SetBestStage(31);
    EXPECT_EQ(Ads.PopNoShowStep(), 2);
    EXPECT_EQ(Ads.PopNoShowStep(), -1);
    // The best stage went straight to 31, so only step 2 was earned. Step 1 pays nothing, step 2
    // pays 100 + 50, and its repeat is ignored.
    for (int step : {1, 2, 2}) Ads.ReceiveReward(step);
    EXPECT_EQ(GetGem(), 150);
}

TEST_F(StageClearAdsTest, RemovingTheAdvertsMailsWhatWasMissedAndEachLaterStep) {
    SetBestStage(21);
    SetBestStage(31);
    // Steps 1 and 2 were reached but not claimed, so the purchase mails 100 + 150 = 250 in one
    // post. From then on a step is mailed as it is reached: stage 41 is step 3 and sends 200.
    BuyProduct("pack_ads_remove");
    SetBestStage(41);
    ASSERT_EQ(GetLocalPosts().size(), 2u);
    EXPECT_EQ(GetLocalPosts().front().items.at(0).itemCount, 250);
    EXPECT_EQ(GetLocalPosts().back().items.at(0).itemCount, 200);
    EXPECT_EQ(Ads._haveStepList, (Ints{1, 2, 3}));
    EXPECT_EQ(Ads._missingStepList, Ints());
}

using DailyTest = FeatureTest;

TEST_F(DailyTest, MailLastsUntilItsDate) {
    // The dates are one second apart, so the check pins the exact limit: only the later mail
    // outlasts the fixture's current time.
    for (auto date : {"2027-01-04 08:59:59", "2027-01-04 09:00:00"}) {
        PostData post;
        post.strExpirationDate = date;
        AddLocalPost(post);
    }
    ExpireLocalPostCheck();
    ASSERT_EQ(GetLocalPosts().size(), 1u);
    EXPECT_EQ(GetLocalPosts().front().strExpirationDate, "2027-01-04 09:00:00");
}

TEST_F(DailyTest, BothRewardsOfAPassStepShareOneEntry) {
    PassUserData& pass = GetPassUserData();
    pass.SetReward(ePassType::level, 1, 3, ePassRewardType::free);
    pass.SetReward(ePassType::level, 1, 3, ePassRewardType::paid);
    EXPECT_EQ(ToJson(pass._rewardList), R"([{"_type":1,"_id":1,"_idx":3,"_free":1,"_pass":1}])");
    // Asking for a pass without an entry gives null and does not create one.
    EXPECT_EQ(pass.GetReward(ePassType::stage, 1, 3), nullptr);
}

TEST_F(DailyTest, CountersStopAtTheirEnds) {
    ResetFreeSpinCoolTime();
    AddFreeSpinCoolTime(-301);
    EXPECT_EQ(GetFreeSpinCoolTime(), 0);
    // Twice 2,000,000,000 does not fit into an int, so the sum stops at the largest one instead of
    // turning negative.
    AddSummonCount(2'000'000'000);
    AddSummonCount(2'000'000'000);
    EXPECT_EQ(GetSummonCount(), 2'147'483'647);
    Data()._profile._firstSummon.clear();
    // Card has index 2, so the emptied list must first grow to three places, the others filled
    // with 0.
    SetFirstSummon(eSummonType::card);
    EXPECT_EQ(Data()._profile._firstSummon, (Ints{0, 0, 1}));
}

TEST_F(DailyTest, DungeonTicketsAreRefilledOnceHoweverManyMidnightsHavePassed) {
    Data()._dungeon = {};
    Data()._currency = {};
    // A fresh record starts with 2 tickets, and the next midnight adds 2. Turning the clock back
    // to the 2nd, or returning to the 5th, adds nothing. Four midnights later there are still only
    // 2 more, not 8.
    const std::pair<const char*, int> cases[] = {{"2027-01-04 23:59:59", 2},
                                                 {"2027-01-05 00:00:00", 4},
                                                 {"2027-01-02 12:00:00", 4},
                                                 {"2027-01-05 12:00:00", 4},
                                                 {"2027-01-09 12:00:00", 6}};
    for (const auto& [now, tickets] : cases) {
        SetNow(now);
        Data()._dungeon.GetDungeonResetTime(true);
        EXPECT_EQ(GetTicketCnt(eStageType::DungeonGold), tickets) << now;
    }
}

TEST_F(DailyTest, DungeonRecordsOfAnySizeAndAgeAreRead) {
    // A number of 400 digits is beyond the range of a double, so it must travel as text from end
    // to end.
    const std::string huge(400, '7');
    const std::pair<std::string, std::string> cases[] = {
        {R"({"_recordValue":12345.0})", "12345"},
        {R"({"_recordValueStr":")" + huge + R"("})", huge},
        {R"({"_recordValueStr":"12x"})", "0"},
        {R"({"_recordValue":NaN})", "0"}};
    for (const auto& [json, value] : cases) {
        // Init runs again after a save and load, so the value must survive both its first reading
        // and the form in which it is stored. A text that is no number, and NaN, read as 0.
        auto record = FromJson<DungeonRecordData>(json);
        record->Init();
        record = Reloaded(*record);
        record->Init();
        EXPECT_EQ(record->GetRecordValue1().ToText(), value) << json;
    }
    EXPECT_EQ(std::exchange(Errors, {}).size(), 1u);
}

}  // namespace
}  // namespace game
