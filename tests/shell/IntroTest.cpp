/*
 * Plays the way from the intro to the start button, for new and returning players, while the
 * network, the backend or the disk fails at chosen moments. The fixture logs out before the scene
 * loads, so each test begins with a player who has to sign up; calling EnterIntro again stands for
 * a later start of the program. Most tests succeed when btnStart can be reached.
 */
#include "TempFolder.h"
#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "engine/device/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageFaults.h"
#include "playerdata/store/Loading.h"
#include "shell/CvsLoading.h"
#include "shell/ShellTest.h"
#include "shell/intro/SignIn.h"

namespace game {
namespace {

class IntroTest : public ShellTest {
protected:
    IntroTest() : ShellTest(false) {
        KxUserData::LogOut();
        EnterIntro();
    }

    static void EnterIntro() {
        Scene::Load("Intro");
        Run();
    }

    static void SignUp() {
        Tap("btnGuest");
        Tap("btnGuestYes");
    }

    static void GiveName(const std::string& name) {
        Write("inputName", name);
        Tap("btnName");
    }

    static void ReachStart() {
        SignUp();
        GiveName("Ann");
        // A failed ASSERT leaves only this helper, and the calling test goes on.
        ASSERT_TRUE(WaitFor("btnStart"));
    }
};

TEST_F(IntroTest, FirstStartAsksAndLaterOnesDoNot) {
    // Unsent play lies under a key in the form of a date. Signing up clears the other preferences
    // but must spare it.
    const std::string saveKey = "2026-05-01T10:00:00.000Z";
    Preferences::SetText(saveKey, "unsent play");
    Preferences::SetText("other", "x");
    ReachStart();
    EXPECT_TRUE(Preferences::Has(saveKey));
    EXPECT_FALSE(Preferences::Has("other"));
    EXPECT_TRUE(KxUserData::IsLoaded());
    EXPECT_NE(KxUserData::Mine().CountryCode(), "");

    // No sign-up this time: the remembered sign-in has to be enough.
    EnterIntro();
    EXPECT_TRUE(WaitFor("btnStart"));
}

TEST_F(IntroTest, NothingLoadsWithoutAGoodNickname) {
    // Another account takes the name and signs out again, so that the last case below meets a
    // nickname in use.
    Await(Backend::Initialize());
    Await(Backend::SignUp("other", "password of other"));
    Await(Backend::ChangeNickname("Taken"));
    Await(Backend::SignOut());
    SignUp();
    for (const auto& [name, alert] : {std::pair("", "nick_alert_1"),
                                      {"A", "nick_alert_2"},
                                      {"two words", "nick_alert_2"},
                                      {"Taken", "nick_alert_4"}}) {
        GiveName(name);
        EXPECT_TRUE(WasTold(alert)) << name;
    }
    // Going back from the name leads to the choice of sign-in, with nothing loaded.
    PressBack();
    EXPECT_TRUE(CanTap("btnGuest"));
    EXPECT_FALSE(KxUserData::IsLoaded());
}

TEST_F(IntroTest, LostConnectionKeepsTheSignInAndABlockEndsIt) {
    ReachStart();
    const std::string account = Backend::UserInDate();
    Device::SetNetworkReachable(false);
    EnterIntro();
    // Retrying without a network fails again, but must not make the device forget the account.
    Tap("btnRetry");
    EXPECT_TRUE(SignIn::IsRemembered());
    Device::SetNetworkReachable(true);
    Tap("btnRetry");
    EXPECT_TRUE(WaitFor("btnStart"));

    Await(Operator::SetBlocked(account, true));
    EnterIntro();
    ASSERT_TRUE(WaitFor("btnGuest"));
    EXPECT_TRUE(WasTold("차단된 유저"));
    EXPECT_FALSE(SignIn::IsRemembered());
    // The block also holds for a fresh attempt as a guest, which ends before the confirmation.
    Tap("btnGuest");
    EXPECT_TRUE(WasTold("차단된 유저"));
    EXPECT_FALSE(CanTap("btnGuestYes"));
}

TEST_F(IntroTest, OnlyAnOfferedUpdateCanBeDeclined) {
    // With false the update is an offer, and with true, further down, it is a must that leaves no
    // button for later.
    Operator::SetLatestVersion("99.00", false);
    SignUp();
    GiveName("Ann");
    Tap("btnUpdateLater");
    EXPECT_TRUE(WaitFor("btnStart"));

    Await(Operator::SetLatestVersion("99.00", true));
    EnterIntro();
    Tap("btnUpdate");
    EXPECT_EQ(Device::LastLink(), "market://details?id=" + Device::PackageId());
    EXPECT_FALSE(CanTap("btnUpdateLater"));
}

// Whichever request fails, the player gets on without starting the program again.
TEST_F(IntroTest, NoFailedRequestLeavesThePlayerWaiting) {
    ReachStart();
    // Each round breaks a different one of the first ten requests. Retry is tapped whenever it
    // shows, and the limit of 1000 steps turns a hang into a failure.
    for (int request = 1; request <= 10; ++request) {
        SCOPED_TRACE(request);
        BackendFaults::Fail(request, eFailure::Client);
        EnterIntro();
        for (int frame = 0; frame < 1000 && !CanTap("btnStart"); ++frame) {
            CanTap("btnRetry") ? Tap("btnRetry") : Run();
        }
        EXPECT_TRUE(CanTap("btnStart"));
    }
}

// On the way of a new player, whichever of his first writes meets a full disk.
TEST_F(IntroTest, RoomOnTheDiskIsAskedForAndThenTheStartGoesOn) {
    int retries = 0;
    // Each round fails a later write. Once a fault is still set after a whole start, that start
    // made fewer writes than this, and all of them have been tried.
    for (int write = 1; !StorageFaults::IsSet(); ++write) {
        SCOPED_TRACE(write);
        KxUserData::LogOut();
        // An empty backend makes the player new in every round, so the name Ann is free again.
        Backend::OpenInMemory();
        EnterIntro();
        // Set after the scene has loaded, so only writes from here on count.
        StorageFaults::Fail(write);
        for (int frame = 0; frame < 1000 && !CanTap("btnStart"); ++frame) {
            retries += CvsLoading::IsActiveNetworkError() && CvsLoading::IsAboutStorage();
            for (const char* button : {"btnRetry", "btnGuestYes", "btnGuest"}) {
                if (CanTap(button)) Tap(button);
            }
            CanTap("btnName") ? GiveName("Ann") : Run();
        }
        EXPECT_TRUE(CanTap("btnStart"));
    }
    // Guards against a pass in which no message about storage ever appeared.
    EXPECT_GT(retries, 0);
}

TEST_F(IntroTest, ALinkThatTheDeviceNeverHeardOfKeepsTheAccount) {
    const TempFolder folder;
    // Declared after the folder and therefore destroyed before it, so the backend closes before
    // its files go.
    const Token closing(&Backend::Close);
    Backend::Open(folder.Path);
    ReachStart();
    const std::string account = Backend::UserInDate();
    // The link is made at the backend alone, so the device still takes the account for a guest's.
    // The next start has to find the same account and learn its new mode.
    Await(Backend::LinkOutside("test:ann", static_cast<int>(eAccountMode::Google)));
    KxUserData::LogOut();
    Backend::Open(folder.Path);
    EnterIntro();
    EXPECT_TRUE(WaitFor("btnStart"));
    EXPECT_EQ(Backend::UserInDate(), account);
    EXPECT_EQ(SignIn::AccountMode(), eAccountMode::Google);
}

TEST_F(IntroTest, LostAnswersAtSignUpAndNamingAreMadeGoodByRetrying) {
    Tap("btnGuest");
    // The backend carries out the request and only the answer is lost. The retry therefore meets
    // an account that already exists, and later a name that the player already has, and both must
    // count as success.
    BackendFaults::LoseAnswer(1);
    Tap("btnGuestYes");
    Tap("btnRetry");
    BackendFaults::LoseAnswer(1);
    GiveName("Ann");
    Tap("btnRetry");
    EXPECT_TRUE(WaitFor("btnStart"));
    EXPECT_EQ(Backend::Nickname(), "Ann");
}

}  // namespace
}  // namespace game
