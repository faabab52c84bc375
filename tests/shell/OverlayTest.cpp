/*
 * Checks what lies over the game: the loading overlay, the toasts, the stop after a failed write
 * and the safe mode screen. The tests set shared state, such as Application::Notices or the touch
 * count, and let frames pass until the permanent objects have taken it up. Time matters
 * throughout, since toasts and safe mode both go by how long nothing was touched or shown.
 */
#include "core/enums/StageType.h"
#include "core/pools/KxPool.h"
#include "engine/device/Application.h"
#include "engine/draw/Screen.h"
#include "engine/storage/StorageNotices.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "playerdata/KeyValueUserData.h"
#include "shell/CvsLoading.h"
#include "shell/CvsSafeMode.h"
#include "shell/ShellTest.h"

namespace game {
namespace {

using OverlayTest = ShellTest;

TEST_F(OverlayTest, BlocksInputButNotItsOwnRetryButton) {
    Token block = CvsLoading::Block("request");
    PressBack();
    EXPECT_EQ(KxUi::GetPopupCount(), 0);

    CvsLoading::ShowPopup([this] { Log.push_back("retry"); });
    PressBack();
    EXPECT_EQ(KxUi::GetPopupCount(), 0);
    Tap("btnRetry");
    EXPECT_EQ(Log, Lines{"retry"});
    // The retry closes its own question only; the block lasts until the token from the start is
    // released.
    EXPECT_TRUE(Touches::IsBlocked());
    block.Release();
    EXPECT_FALSE(Touches::IsBlocked());
}

TEST_F(OverlayTest, NoticesAreShownInTurnAndToastsLeaveDuringAPause) {
    const PooledObject& toasts = *KxUiPool::instance->GetPoolItem("CellAlert");
    // Held to the end of the test, so every toast below has to come and go while game time stands
    // still.
    const Token pause = Time::Pause();
    Application::Notices = {"storage_restored_desc", "storage_lost_desc"};
    Run();
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("storage_restored_desc")});
    // One object fewer idle than created means exactly one toast is out; the second notice is
    // waiting its turn.
    EXPECT_EQ(toasts.IdleCount(), toasts.CreatedCount() - 1);
    Run(11);
    EXPECT_TRUE(WasTold("storage_lost_desc"));
    EXPECT_EQ(Application::Notices, Lines());
    EXPECT_EQ(toasts.IdleCount(), toasts.CreatedCount());

    KxUi::ShowAlert("a hint", KxUi::UntilTouched);
    Run(60);
    EXPECT_EQ(toasts.IdleCount(), toasts.CreatedCount() - 1);
    Touches::CountAsTouch();
    Run(2);
    EXPECT_EQ(toasts.IdleCount(), toasts.CreatedCount());
}

TEST_F(OverlayTest, TheGameStandsStillForAsLongAsTheDiskTakesNothing) {
    // The second round shows that a retry leaves the watch in place for the next failure.
    for (int failure = 0; failure < 2; ++failure) {
        Application::Notices = {StorageNotices::WriteFailed};
        Run();
        EXPECT_TRUE(Time::IsPaused());
        EXPECT_TRUE(CvsLoading::IsAboutStorage());
        Tap("btnRetry");
        EXPECT_FALSE(Time::IsPaused());
    }
    EXPECT_EQ(Alerts, Lines());
}

class SafeModeTest : public ShellTest {
protected:
    static void Swipe(float shareOfHeight) {
        Touches::Press(0, {10, 10});
        Run();
        Touches::Move(0, {10, 10 + shareOfHeight * Screen::Pixels().Y});
        Run();
        // Let go at the starting point, so the length of the swipe can come from the Move alone.
        Touches::Release(0, {10, 10});
        Run();
    }

    CvsSafeMode& Mode = Instantiate<CvsSafeMode>();
};

TEST_F(SafeModeTest, ComesAfterNinetyQuietSecondsAndEndsWithALongSwipe) {
    Run(80);
    // Starts the count anew at 80 seconds: 89 more are still too few, and 2 further ones pass the
    // 90. Of the two swipes, a quarter of the height is too short to end the mode and 0.35 is
    // enough.
    Touches::CountAsTouch();
    Run(89);
    EXPECT_FALSE(Mode.IsSafeMode());
    Run(2);
    Swipe(0.25F);
    EXPECT_TRUE(Mode.IsSafeMode());
    EXPECT_EQ(Application::FrameRate, 30);
    Swipe(0.35F);
    EXPECT_FALSE(Mode.IsSafeMode());
    EXPECT_EQ(Application::FrameRate, 60);
}

TEST_F(SafeModeTest, StaysAwayInTheArenaAndWhenSwitchedOff) {
    gameState.StageType = eStageType::Pvp;
    Run(100);
    // Out of the arena again, so that only the setting can keep the mode away during the second
    // wait.
    gameState.StageType = {};
    KxUserData::SetKeyValue("settings_safe", 0);
    Run(100);
    EXPECT_FALSE(Mode.IsSafeMode());
}

}  // namespace
}  // namespace game
