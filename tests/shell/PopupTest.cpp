/*
 * Opens, covers, closes and reserves popups through KxUi and compares shellState.OpenPopups, whose
 * last entry is the one on top. The stack changes at once, while the closing itself takes frames,
 * so tests look both right after a call and after Run(0.5). Rewards are a case apart: they are
 * shown without an entry in the stack, yet the back key reaches them first.
 */
#include "core/rewards/Rewards.h"
#include "engine/draw/Display.h"
#include "engine/object/Scene.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "shell/PopupMessage.h"
#include "shell/PopupReward.h"
#include "shell/ShellTest.h"
#include "shell/cells/CellReward.h"

namespace game {
namespace {

using PopupTest = ShellTest;
using Stack = std::vector<ePopup>;
using enum ePopup;

TEST_F(PopupTest, BackKeyWalksDownTheStackAndThenAsksToQuit) {
    KxUi::OpenPopup(PopupSettings);
    KxUi::OpenPopup(PopupContact);
    // Opening the popup that is already on top adds no second entry.
    KxUi::OpenPopup(PopupContact);
    EXPECT_EQ(shellState.OpenPopups, (Stack{PopupSettings, PopupContact}));

    PressBack();
    EXPECT_EQ(shellState.OpenPopups, Stack{PopupSettings});
    // The render scale is lowered while a popup is open and returns to 1 with the last one. One
    // more press of the back key, with nothing left to close, opens PopupExit.
    EXPECT_LT(Display::RenderScale(), 1);
    PressBack();
    EXPECT_EQ(Display::RenderScale(), 1);
    PressBack();
    EXPECT_EQ(shellState.OpenPopups, Stack{PopupExit});
}

TEST_F(PopupTest, TheBackKeyClosesWhatHasOpenedLast) {
    KxUi::OpenPopup(PopupSettings);
    KxUi::OpenPopup(PopupContact);
    // Opening one that lies further down moves it to the top instead of listing it twice.
    KxUi::OpenPopup(PopupSettings);
    const Stack stack{PopupContact, PopupSettings};
    EXPECT_EQ(shellState.OpenPopups, stack);
    KxUi::ShowRewards({*Utils::ReplaceRewardData("gold", 5)}, 0);
    Run(0.5);
    PressBack();
    EXPECT_FALSE(KxUi::AreRewardsShown());
    EXPECT_EQ(shellState.OpenPopups, stack);
}

TEST_F(PopupTest, OneThatClosesUnderAnotherLeavesTheStackAndStops) {
    Popup* below = KxUi::OpenPopup(PopupReview);
    KxUi::OpenPopup(PopupSettings);
    // Closed while covered: it must leave the middle of the stack and also stop being active,
    // though it was not the one on top.
    below->ClosePopup();
    Run(0.5);
    EXPECT_EQ(shellState.OpenPopups, Stack{PopupSettings});
    EXPECT_FALSE(below->IsActiveAndEnabled());
}

TEST_F(PopupTest, EveryShowingIsHiddenOnceEvenByTheEndOfItsScene) {
    // This one takes its question away when it is hidden.
    Popup* contact = KxUi::OpenPopup(PopupContact);
    const auto parts = contact->GetGameObject().GetComponentsInChildren<Rect>();
    const auto named = std::ranges::find(
        parts, "_goDeletePopup", [](const Rect* part) { return part->GetGameObject().Name; });
    ASSERT_NE(named, parts.end());
    GameObject& question = (*named)->GetGameObject();

    // Switched on by hand as a marker. That it is off again proves the popup's hiding code ran,
    // here even though the popup reopens with no frame in between.
    question.SetActive(true);
    contact->ClosePopup();
    KxUi::OpenPopup(PopupContact);
    EXPECT_FALSE(question.IsActiveSelf());

    question.SetActive(true);
    // Switching off the parent hides the popup without any ClosePopup, and the same clean-up has
    // to happen.
    Scene::Root().Find("KxUi")->SetActive(false);
    EXPECT_FALSE(question.IsActiveSelf());
}

TEST_F(PopupTest, ClosesOnceHoweverOftenItIsAsked) {
    KxUi::OpenPopup(PopupSettings);
    Popup* contact = KxUi::OpenPopup(PopupContact);
    contact->ClosePopup();
    contact->ClosePopup();
    Run(0.5);
    // The first two calls fall into the closing, this one comes after it; none may take
    // PopupSettings off in its place.
    contact->ClosePopup();
    EXPECT_EQ(shellState.OpenPopups, Stack{PopupSettings});
}

TEST_F(PopupTest, OpenedWhileItClosesItStays) {
    Popup* popup = KxUi::OpenPopup(PopupReview);
    Run(0.5);
    popup->ClosePopup();
    Run();
    EXPECT_FALSE(popup->IsActive());
    KxUi::OpenPopup(PopupReview);
    // Long enough for the interrupted closing to have finished, had it gone on. The scale is
    // checked because closing could leave the root shrunk.
    Run(0.5);
    EXPECT_TRUE(popup->IsActive());
    EXPECT_EQ(popup->GetGameObject().Find("_rtRoot")->Scale, (Vector3{1, 1, 1}));
}

TEST_F(PopupTest, ReservedOnesWaitInOrderAndMayBeTheOneThatCloses) {
    KxUi::ReservePopup(PopupReview);
    Run(0.5);
    EXPECT_EQ(KxUi::GetPopupCount(), 0) << "the reward for the time away comes first";
    gameState.IsOfflineInit = true;
    ASSERT_TRUE(WaitFor("OnClickReview"));
    // PopupReview is reserved while it is itself open and must come back once closed. PopupExit is
    // reserved twice but stands in the stack once.
    for (const ePopup kind : {PopupReview, PopupExit, PopupExit}) KxUi::ReservePopup(kind);
    PressBack();
    EXPECT_TRUE(WaitFor("OnClickReview"));
    PressBack();
    Run(2.5);
    EXPECT_EQ(shellState.OpenPopups, Stack{PopupExit});
    PressBack();
    EXPECT_EQ(KxUi::GetPopupCount(), 0);
}

TEST_F(PopupTest, NothingOpensUnderATappingFingerAndItsFirstTapIsLost) {
    gameState.IsOfflineInit = true;
    KxUi::ReservePopup(PopupReview);
    // Each touch puts the opening off: one second after the last is too soon, two are enough. The
    // popup then ignores taps at first, until another half second has passed.
    for (int tap = 0; tap < 5; ++tap) {
        Touches::CountAsTouch();
        Run(1);
        EXPECT_EQ(KxUi::GetPopupCount(), 0);
    }
    Run(1);
    EXPECT_EQ(shellState.OpenPopups, Stack{PopupReview});
    EXPECT_FALSE(CanTap("OnClickReview"));
    Run(0.5);
    EXPECT_TRUE(CanTap("OnClickReview"));
}

TEST_F(PopupTest, MessageIsAnsweredOnceOrNotAtAll) {
    const auto ask = [this] {
        KxUi::OpenPopup<game::PopupMessage>(PopupMessage)->Init("?", "y", "n", [this](bool isYes) {
            Log.push_back(isYes ? "yes" : "no");
        });
    };
    ask();
    // Dismissing the question with the back key calls no answer, so the log holds just the "yes"
    // of the second one.
    PressBack();
    ask();
    // No frames run after this tap, so the popup is still closing when the other button is tried.
    Tap("_txtYes", 0);
    EXPECT_FALSE(CanTap("_txtNo"));
    EXPECT_EQ(Log, Lines{"yes"});
}

TEST_F(PopupTest, RewardsStayOffTheStackReuseCellsAndCloseDuringAPause) {
    const RewardData gold = *Utils::ReplaceRewardData("gold", 5);
    // With 0 seconds the window stays until it is closed, as the ten seconds show; with 2 it goes
    // by itself.
    KxUi::ShowRewards(std::vector(5, gold), 0);
    Run(10);
    const Popup& popup = *KxUi::GetPopup(PopupReward);
    EXPECT_TRUE(popup.IsActive());
    EXPECT_EQ(KxUi::GetPopupCount(), 0);

    const Token pause = Time::Pause();
    KxUi::ShowRewards(std::vector(4, gold), 2);
    KxUi::ShowRewards(std::vector(3, gold), 2);
    const auto cells = popup.GetGameObject().GetComponentsInChildren<CellReward>();
    // The strip made four cells for the first call and uses three of them again for the second,
    // leaving one inactive. The window's five are kept but hidden.
    EXPECT_EQ(cells.size(), 5U + 4U);  // of the window and of the strip
    EXPECT_EQ(std::ranges::count_if(cells, &CellReward::IsActiveAndEnabled), 3);
    EXPECT_FALSE(CanTap("btnRewardOk"));
    Run(2.5);
    EXPECT_FALSE(popup.IsActive());
}

}  // namespace
}  // namespace game
