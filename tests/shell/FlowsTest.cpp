/*
 * Covers flows that many screens share: claiming rewards with and without adverts, lighting dots,
 * paying for a chance, holding a button inside a list and asking the backend from a popup. Small
 * types and templates made here take the place of real quests and pages, and results are read from
 * the balance, from counters or from Log.
 */
#include "backend/Backend.h"
#include "backend/BackendFaults.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "services/RewardedAds.h"
#include "shell/Screen.h"
#include "shell/ShellTest.h"

namespace game {
namespace {

class FlowsTest : public ShellTest {
protected:
    static double Gems() { return Wallet::Count(eItemType::gem); }
};

// A claim whose ordinary take costs 10 of Count. One that does not repeat goes from Locked to
// Ready, then to Advert and at last to Taken; one that repeats is Ready again as long as 10 are
// left.
struct CountedQuest : Claim {
    int Count = 0;
    int Taken = 0;
    bool Repeats = false;

    eClaim State() const override {
        if (!Repeats && Taken > 0) return Taken == 1 ? eClaim::Advert : eClaim::Taken;
        return Count >= 10 ? eClaim::Ready : eClaim::Locked;
    }
    std::vector<RewardData> Offer() const override { return {*Utils::ReplaceRewardData("gem", 5)}; }
    std::string DotPath() const override { return Repeats ? "" : "btn_test/once"; }
    void Take() override {
        // The state is read before Taken grows, since that changes the answer. A take by advert
        // leaves Count as it is.
        if (State() == eClaim::Ready) Count -= 10;
        ++Taken;
    }
};

TEST_F(FlowsTest, ClaimAllTakesWhatIsReadyAndOnlyAWatchedAdvertTheRest) {
    const auto once = std::make_shared<CountedQuest>();
    const auto repeated = std::make_shared<CountedQuest>();
    repeated->Repeats = true;
    const double before = Gems();
    ClaimAll all({once, repeated});
    EXPECT_FALSE(all.Run());

    // From 35 the repeating quest pays three times and keeps 5, and the other pays once. Four
    // times 5 gems make 20, merged into a single entry of Rewards.
    once->Count = repeated->Count = 35;
    once->RefreshDot();
    EXPECT_TRUE(KxNoti::IsShow("btn_test"));
    EXPECT_TRUE(all.Run());
    EXPECT_EQ(all.Rewards().size(), 1U);
    EXPECT_EQ(Gems() - before, 20);
    EXPECT_EQ(repeated->Count, 5);
    EXPECT_FALSE(KxNoti::IsShow("btn_test"));
    EXPECT_FALSE(all.Run() || once->Run());

    Run(2);
    // The first tap pays 5 more gems, but only after the advert has been watched. The second finds
    // the claim Taken and changes nothing.
    for (int tap = 0; tap < 2; ++tap) {
        KxUi::TryClaim(once, nullptr, [this] { Log.push_back("taken"); });
        EXPECT_EQ(Log.size(), tap);
        Run(CountdownAds::ShowSeconds + 2);
    }
    EXPECT_EQ(Log, Lines{"taken"});
    EXPECT_EQ(Gems() - before, 25);
}

TEST_F(FlowsTest, EveryRuleOfADotRuns) {
    // Rules stay for good, so these heed only a subject that the game never names.
    constexpr int Subject = -77;
    KxNoti::AddRule(eNoti::CheckNotice,
                    [](int id) { KxNoti::Set(id == Subject ? "one" : "", true); });
    KxNoti::AddRule(eNoti::CheckNotice,
                    [](int id) { KxNoti::Set(id == Subject ? "two" : "", true); });
    KxNoti::Check(eNoti::CheckNotice, Subject);
    EXPECT_TRUE(KxNoti::IsShow("one") && KxNoti::IsShow("two"));
}

TEST_F(FlowsTest, AChanceIsPaidForWhateverComesOfIt) {
    struct Gamble : ChanceAction {
        double Chance = 0;
        int Wins = 0;
        double Percent() const override { return Chance; }
        std::vector<Price> Prices() const override { return {{eItemType::dice, 1}}; }
        void OnSuccess() override { ++Wins; }
    };
    // 2000 dice at one each buy 2000 tries, so 20 wins are expected for each percent. 0 and 100
    // must come out exactly; 37 gives about 740 and may stray by 100.
    for (const double percent : {0, 37, 100}) {
        Grant({*Utils::ReplaceRewardData("dice", 2000)});
        Gamble gamble;
        gamble.Chance = percent;
        while (gamble.Run()) continue;
        EXPECT_NEAR(gamble.Wins, 20 * percent, percent == 37 ? 100 : 0);
    }
}

TEST_F(FlowsTest, AHoldActsKeepsItsListStillAndIsDoneOnce) {
    // The tall box under the button gives the list something to scroll.
    Templates::Load("test.ui",
                    "canvas #HeldPage\n  scroll\n    col\n      hold h=1000 rising\n"
                    "      box h=2000");
    GameObject& page = Templates::Create("HeldPage");
    HoldButton& button = *page.GetComponentsInChildren<HoldButton>().front();
    const ScrollArea& list = *page.GetComponentsInChildren<ScrollArea>().front();
    int acts = 0;
    button.Act.Add(&button, [&] {
        if (++acts == 50) page.SetActive(false);
    });
    button.Done.Add(&button, [&] { Log.push_back(ToText(acts)); });
    // Holds first and drags afterwards, so the length of the hold decides whether the button or
    // the list gets the drag. An endY of 640 means no drag.
    const auto stroke = [](double seconds, float endY) {
        Touches::Press(0, {360, 640});
        Run(seconds);
        Touches::Move(0, {360, endY});
        Run();
        Touches::Release(0, {360, endY});
        Run();
    };
    Canvas::LayOutAll();
    // The tap acts once. The longer hold acts twice more, and the drag after it leaves the list at
    // the top. The last hold reaches act 50, which hides the page under the finger, and still
    // reports Done just once.
    stroke(0.1, 640);
    stroke(0.55, 300);
    EXPECT_EQ(list.Position().Y, 1);
    stroke(3.5, 640);
    EXPECT_EQ(Log, (Lines{"1", "3", "50"}));

    page.SetActive(true);
    Canvas::LayOutAll();
    // After so short a hold the drag belongs to the list, and the button reports no Done.
    stroke(0.1, 300);
    EXPECT_LT(list.Position().Y, 1);
    EXPECT_EQ(Log.size(), 3U);
}

TEST_F(FlowsTest, APageHearsOfAnAnswerOnlyWhileItShows) {
    ASSERT_TRUE(SignInAndLoad());
    Popup& page = *KxUi::OpenPopup(ePopup::PopupReview);
    const auto note = [this](const BackendReply&) { Log.push_back("answer"); };

    KxUi::Ask(page, "time", Backend::GetServerTime(), note);
    EXPECT_TRUE(CvsLoading::IsActive("time"));
    Run(1);
    // A failed request shows its error and never reaches the callback, so the log gets one answer
    // from two requests.
    BackendFaults::Fail(1, eFailure::Other);
    KxUi::Ask(page, "time", Backend::GetServerTime(), note);
    Run(1);
    EXPECT_TRUE(WasTold("network_error_2"));
    EXPECT_EQ(TakeLog(), Lines{"answer"});

    // The delayed request belongs to the page, so closing it takes away the loading sign and drops
    // the late answer. Send is tied to no page, and its answer is the one that arrives.
    BackendFaults::Delay(1, 3);
    KxUi::Ask(page, "time", Backend::GetServerTime(), note);
    KxUi::Send("change", Backend::GetServerTime(), note);
    page.ClosePopup();
    Run(1);
    EXPECT_FALSE(CvsLoading::IsActive("time"));
    Run(4);
    EXPECT_EQ(TakeLog(), Lines{"answer"});
}

}  // namespace
}  // namespace game
