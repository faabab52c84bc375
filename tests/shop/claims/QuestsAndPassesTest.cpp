#include "playerdata/progress/QuestUserData.h"
#include "services/RewardedAds.h"
#include "shop/claims/ClaimsTest.h"
#include "shop/passes/PassClaim.h"
#include "shop/quests/QuestClaim.h"

namespace game {
namespace {

class QuestsTest : public ClaimsTest {
protected:
    enum Id { Milestone = 1, Kills, Trainings, Again, Broken, OfDungeon };

    QuestsTest() {
        LoadTable<QuestSpecData>(
            "Quest", {{"rNo", "quest_type", "order_type", "quest_condition", "quest_condition_cnt",
                       "reward_type", "reward_count"},
                      {"1", "daily", "top", "100", "2", "gem", "1000"},
                      {"2", "daily", "lower", "1", "10", "gem", "15"},
                      {"3", "daily", "lower", "2", "1", "gem", "100"},
                      {"4", "repeat", "repeat", "1", "10", "gem", "1"},
                      {"5", "repeat", "repeat", "1", "0", "gem", "7"},
                      {"6", "dungeon_transcend", "lower", "1", "10", "gem", "5"}});
        StartGame();
        _gemsAtStart = Gems();
    }

    double Earned() const { return Gems() - _gemsAtStart; }
    static eClaim StateOf(Id id) { return QuestClaim(*KxSpecData::GetQuest(id)).State(); }
    static void Hush(int count) { KxUserData::AddQuestValue(eQuestCondiType::MonsterKill, count); }

    double _gemsAtStart = 0;
};

TEST_F(QuestsTest, ADailyQuestPaysOnceAndOnceMoreForAnAdvert) {
    ASSERT_TRUE(Finger::Go(ePopup::PopupQuest));
    EXPECT_FALSE(Finger::CanTap("btnClaimAll"));
    Hush(12);
    Finger::Wait(0.1);
    EXPECT_EQ(Finger::TapAll("btnClaim", 1), 1);
    EXPECT_EQ(Earned(), 15);
    EXPECT_EQ(KxUserData::GetQuestValue(Kills).cnt, 2);
    EXPECT_FALSE(KxNoti::IsShow("btn_quest/subtab_daily"));

    Finger::TapAll("btnClaim", 1);
    Finger::Wait(CountdownAds::ShowSeconds + 1);
    EXPECT_EQ(Earned(), 30);
    EXPECT_EQ(StateOf(Kills), eClaim::Taken);
    EXPECT_EQ(KxUserData::GetQuestValue(Kills).cnt, 2);
    EXPECT_EQ(KxUserData::GetQuestValue(Milestone).cnt, 1) << "the advert counts no second task";
}

TEST_F(QuestsTest, KillsRedrawAnOpenListOnceAFrameAndAClosedOneNever) {
    ASSERT_TRUE(Finger::Go(ePopup::PopupQuest));
    const ItemList& list =
        Find<ItemList>(KxUi::GetOpenPopup(ePopup::PopupQuest)->GetGameObject(), "_list");
    // Each redraw makes its claims anew; holding one keeps its address from being used again.
    const auto shown = [&] { return list.Items<ClaimItem>().front().Offer; };
    auto before = shown();
    for (int kill = 0; kill < 3; ++kill) Hush(1);
    EXPECT_EQ(shown(), before);
    Finger::Wait(0.1);
    EXPECT_NE(shown(), before);

    Finger::BackToField();
    Finger::Wait(1);
    before = shown();
    Hush(1);
    Finger::Wait(0.1);
    EXPECT_EQ(shown(), before);
}

TEST_F(QuestsTest, AllPaysMilestonesATapLaterAndRepeatsAsOftenAsIsDue) {
    Hush(35);
    KxUserData::AddQuestValue(eQuestCondiType::Training, 1);
    Finger::Go(ePopup::PopupQuest);
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Earned(), 115);
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Earned(), 1115);
    Finger::Tap("tabRepeat");
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Earned(), 1118) << "a target of 0 pays nothing";
    EXPECT_EQ(KxUserData::GetQuestValue(Again).cnt, 5);
    EXPECT_FALSE(KxNoti::IsShow("btn_quest"));

    EXPECT_TRUE(QuestClaim(*KxSpecData::GetQuest(OfDungeon)).Run());
    EXPECT_EQ(StateOf(OfDungeon), eClaim::Taken);
    EXPECT_EQ(KxUserData::GetQuestValue(OfDungeon).cnt, 35);
}

TEST_F(QuestsTest, AnAdvertAcrossMidnightIsPaidAndLeavesTheNewDayAlone) {
    Hush(10);
    ApproachHour(0, 4);
    Finger::Go(ePopup::PopupQuest);
    Finger::TapAll("btnClaim", 2);
    ASSERT_EQ(Earned(), 15);
    Finger::Wait(CountdownAds::ShowSeconds + 1);
    EXPECT_EQ(Earned(), 30);
    EXPECT_EQ(StateOf(Kills), eClaim::Locked);
    EXPECT_EQ(KxUserData::GetQuestValue(Kills).clearCnt, 0);
}

TEST_F(ClaimsTest, APassPaysItsFreeTrackAndOnceBoughtTheOther) {
    const PassSteps& steps = KxSpecData::GetPassList(ePassType::attendance)[0];
    KxUserData::Mine().Profile()._dailyCount = static_cast<int>(steps[1]->condtion_cnt);
    StartGame();
    EXPECT_TRUE(KxNoti::IsShow("btn_pass/subtab_attendance/lefttab_1"));
    const double before = Gems();
    ASSERT_TRUE(Finger::Go(ePopup::PopupPass));
    Finger::Tap("btnPaid");
    EXPECT_TRUE(WasTold("pass_desc1"));
    Finger::Tap("btnClaimAll");
    const double free = steps[0]->free_reward_count + steps[1]->free_reward_count;
    EXPECT_EQ(Gems() - before, free);
    EXPECT_FALSE(KxNoti::IsShow("btn_pass/subtab_attendance"));
    EXPECT_EQ(PassClaim(*steps[2], ePassRewardType::free).Refusal(), "pass_desc2");

    Finger::Tap("btnBuy");
    Finger::WaitUntil([] { return Finger::CanTap("btnStoreYes"); });
    Tap("btnStoreYes");
    Finger::Settle();
    EXPECT_TRUE(KxNoti::IsShow("btn_pass/subtab_attendance"));
    EXPECT_FALSE(Finger::CanTap("btnBuy"));
    const double bought = Gems();
    Finger::Tap("btnClaimAll");
    Finger::Tap("btnClaimAll");
    EXPECT_EQ(Gems() - bought, steps[0]->paid_reward_count + steps[1]->paid_reward_count);
}

}  // namespace
}  // namespace game
