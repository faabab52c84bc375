/*
 * Checks that game time comes from the server and survives failures, pauses and changes of the
 * device's date, and that the event hub ticks once a second. A start check holds the game behind
 * the loading overlay until the answer arrives, then calls those who waited; a routine check runs
 * without holding anything. BackendFaults makes answers fail or come late, Run lets time pass, and
 * Log keeps the order of the callbacks.
 */
#include "core/clock/KxTimer.h"

#include "CoreTest.h"
#include "core/KxEventHandler.h"
#include "engine/device/Application.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "playerdata/shop/ProductUserData.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

class ServerClock : public CoreTest {
protected:
    ServerClock() {
        SignInAndLoad();
        // The reset comes after loading, so that each test begins without a known time.
        KxTimer::Reset();
    }

    void Start() {
        KxTimer::TimeCheck(true, [this] { Log.push_back("started"); });
    }

    static void Resume(double secondsAway = 0) {
        Application::SetPaused(true);
        // The device clock jumps while the application is paused, as it does when a player leaves
        // and comes back later.
        Clock::Skip(secondsAway);
        Application::SetPaused(false);
    }

    // By how much a product's cool time falls in ten seconds.
    static int CountTicks() {
        LoadTable<ShopSpecData>("Shop", {{"product_key"}, {"pack"}});
        ProductUserData& product = *KxUserData::BuyProduct("pack");
        // 100 is more than ten seconds can use up. A result of 10 means one tick a second; 20
        // would mean that two tick loops are running, and 0 that time stands still.
        product.coolTime = 100;
        Run(10);
        return 100 - product.coolTime;
    }

    static double SecondsOff() {
        // Game time is nine hours ahead of UTC, so those 9 * 3600 seconds are taken off before the
        // error is measured.
        return std::abs((KxTimer::GetTime() - Clock::UtcNow()).count() - 9 * 3600);
    }
};

TEST_F(ServerClock, HoldsTheGameUntilItKnowsTheTime) {
    Start();
    for (const char* name : {"first", "second"})
        KxTimer::GetTime([=, this](DateTime) { Log.push_back(name); });
    // Until the answer comes, the direct call returns MinimumDateTime, while the calls with a
    // callback wait and are served in order, ahead of the start itself.
    EXPECT_EQ(KxTimer::GetTime(), MinimumDateTime);
    EXPECT_TRUE(Time::IsPaused() && CvsLoading::IsActive() && KxTimer::IsNetworking());
    Run(0.5);
    EXPECT_EQ(Log, (Lines{"first", "second", "started"}));
    EXPECT_FALSE(Time::IsPaused() || CvsLoading::IsActive() || KxTimer::IsNetworking());
    EXPECT_LE(SecondsOff(), 1);
}

TEST_F(ServerClock, DoesNotFollowTheDevicesDate) {
    Start();
    Run(0.5);
    const DateTime before = KxTimer::GetTime();
    // The device goes back by a whole day, yet game time must advance by exactly the five seconds
    // that were run.
    Clock::Skip(-86400);
    Run(5);
    EXPECT_EQ(KxTimer::GetTime() - before, TimeSpan(5));
}

TEST_F(ServerClock, WaitsForOtherOverlaysAndKeepsTheStartThroughAResume) {
    // While another overlay is up the check is not sent. The resume in between must neither lose
    // the waiting start nor add a second one, hence the single "started".
    Token signIn = CvsLoading::Block("SignIn");
    Start();
    Run(1);
    Resume();
    EXPECT_FALSE(KxTimer::IsNetworking());
    signIn.Release();
    Run(0.5);
    EXPECT_EQ(Log, Lines{"started"});
}

TEST_F(ServerClock, AFailedStartWaitsForTheRetry) {
    BackendFaults::Fail(1, eFailure::Client);
    Start();
    Run(1);
    // A resume must not get past the error panel: the game stays paused until Retry, which still
    // carries the callback of the first attempt.
    Resume();
    Run(1);
    EXPECT_TRUE(CvsLoading::IsActiveNetworkError() && Time::IsPaused() && Log.empty());
    CvsLoading::Retry();
    Run(0.5);
    EXPECT_EQ(Log, Lines{"started"});
    EXPECT_FALSE(Time::IsPaused() || CvsLoading::IsActive());
}

TEST_F(ServerClock, AFailedRoutineCheckFreezesNothingAndIsRepeated) {
    Start();
    Run(0.5);
    BackendFaults::Fail(1, eFailure::Client);
    KxTimer::TimeCheck(false, [this] { Log.push_back("checked"); });
    Run(0.5);
    EXPECT_FALSE(KxTimer::IsNetworking() || CvsLoading::IsActiveNetworkError());
    EXPECT_EQ(CountTicks(), 10);
    // With the 10 seconds of CountTicks and the half before it, this makes about a minute, after
    // which the check is repeated and its callback finally runs.
    Run(51);
    EXPECT_EQ(Log, (Lines{"started", "checked"}));
}

TEST_F(ServerClock, AnAnswerFromBeforeTheResumeIsIgnored) {
    // The first answer takes two seconds and so arrives after the resume, when an hour has been
    // skipped. Taking it would put the clock an hour off; starting twice would double the ticks.
    BackendFaults::Delay(1, 2);
    Start();
    Run(0.5);
    Resume(3600);
    Run(3);
    EXPECT_LE(SecondsOff(), 1);
    EXPECT_EQ(Log, Lines{"started"});
    EXPECT_EQ(CountTicks(), 10);
}

using EventHub = CoreTest;

TEST_F(EventHub, TicksWhileEnabledAndThenForgetsTheHandlersOfTheScene) {
    auto& hub = GameObject::Create("hub").AddComponent<KxEventHandler>();
    KxEventHandler::CallOneSecend.Add(&Owner, [this] { Log.push_back("second"); });
    KxEventHandler::CallGoldCntRefresh.Add(&Owner, [this] { Log.push_back("gold"); });
    // The ticks must go on while game time is paused, so the token is kept for the whole test.
    const Token pause = Time::Pause();
    Run(2.5);
    KxEventHandler::CallGoldCntRefresh();
    EXPECT_EQ(TakeLog(), (Lines{"second", "second", "gold"}));

    // Disabling stops the ticks and drops the gold handler. The handler for seconds stays and is
    // called again once the hub is enabled.
    hub.SetEnabled(false);
    Run(2);
    KxEventHandler::CallGoldCntRefresh();
    EXPECT_TRUE(KxEventHandler::CallOneHour.IsEmpty());
    hub.SetEnabled(true);
    Run(1.5);
    EXPECT_EQ(TakeLog(), Lines{"second"});
}

}  // namespace
}  // namespace game
