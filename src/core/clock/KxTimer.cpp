#include "core/clock/KxTimer.h"

#include "backend/Backend.h"
#include "core/clock/ServerZone.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/device/Application.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "playerdata/KxUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/collection/CloverUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "shell/CvsLoading.h"
#include "shell/KxNoti.h"
#include "tables/guide/GuideTables.h"
#include "tables/loading/TableLoading.h"

namespace game::KxTimer {
namespace {

using namespace std::chrono_literals;

constexpr DateTime STANDARD_WEEK_DATE = std::chrono::sys_days(2023y / 10 / 2) + 5h;
constexpr double QuietRetrySeconds = 60;
constexpr auto OverlayKey = "TimeCheck";

// The routines and handlers of the clock belong to this object, and end with it.
struct State : Object {
    // The time of the last answer, and what the steady clock showed then.
    std::optional<DateTime> Answered;
    double AnsweredAt = 0;

    bool IsNetworking = false;
    bool IsAppPause = false;  // a check that holds up the game has not succeeded yet
    bool WaitsForRetry = false;
    bool FollowsResume = false;
    Token Pause;
    Token Block;

    int Check = 0;  // the one routine that may ask; an older one's answer is never read
    int Ticks = 0;
    std::vector<std::function<void(DateTime)>> Receivers;
    std::vector<std::function<void()>> Continuations;
};

// Not freed at the end of the program, where the objects' registry may be gone before it.
State* state = nullptr;

State& Get() {
    if (!state) state = new State;
    return *state;
}

void Replace(int& running, Routine routine) {
    Routines::Stop(running);
    running = Routines::Start(std::move(routine), Lifetime(&Get(), eSpan::Existence));
}

void PassSecond() {
    if (!KxUserData::IsLoaded()) return;
    KxUserData::AddCloverTimer(-1);
    KxUserData::UpdateProductCoolTime();
    if (KxSpecData::IsInit()) KxUserData::Mine().Event().IsActiveSpecialBuff();  // ends it in time
}

Routine Tick() {
    for (int second = 1;; second = second % 60 + 1) {
        co_await RealSeconds(1);
        Guard(PassSecond);
        if (second == 60 && KxUserData::IsLoaded()) KxNoti::Check(eNoti::CheckPetAdventureNoti);
    }
}

void HoldGame(bool holds) {
    Get().Pause = holds ? Time::Pause() : Token();
    Get().Block = holds ? CvsLoading::Block(OverlayKey) : Token();
}

void WelcomeBack() {
    gameState.OfflineRewardCheck();
    gameState.ShowSpeech(eSpeechType::background_return, -1);
    KxUserData::Check5HourPass();
}

void Succeed(DateTime utcNow) {
    State& clock = Get();
    const bool wasAppPause = std::exchange(clock.IsAppPause, false);
    SetTime(utcNow + ServerZone);
    clock.IsNetworking = false;
    HoldGame(false);
    Replace(clock.Ticks, Tick());

    for (const auto& receiver : std::exchange(clock.Receivers, {}))
        Guard([&] { receiver(GetTime()); });
    if (wasAppPause && gameState.HasDriver) Guard(WelcomeBack);
    for (const auto& done : std::exchange(clock.Continuations, {})) Guard(done);
}

// A request that is out is replaced at once: the overlay may be the clock's own.
bool MayAsk() {
    if (IsNetworking()) return true;
    return Backend::IsInitialized() && !CvsLoading::IsActive() &&
           !CvsLoading::IsActiveNetworkError();
}

// Asks until an answer comes.
Routine Check() {
    State& clock = Get();
    for (;;) {
        while (!MayAsk()) co_await NextFrame();
        Routines::Stop(clock.Ticks);
        if (clock.IsAppPause) HoldGame(true);
        clock.IsNetworking = true;

        const BackendReply reply = co_await Backend::GetServerTime();
        const std::optional<DateTime> utcNow = ParseAnyDateTime(reply.Body["utcTime"].ToText());
        if (reply.IsSuccess() && utcNow) {
            Succeed(*utcNow);
            co_return;
        }

        if (clock.IsAppPause) {
            clock.WaitsForRetry = true;
            Utils::ProtocolFail(false, true, [] { Get().WaitsForRetry = false; });
            while (clock.WaitsForRetry) co_await NextFrame();
        } else {
            // The game goes on from the old time, and saves.
            clock.IsNetworking = false;
            Replace(clock.Ticks, Tick());
            co_await RealSeconds(QuietRetrySeconds);
        }
    }
}

}  // namespace

void TimeCheck(bool isAppPause, std::function<void()> done) {
    if (CvsLoading::IsForceError()) return;
    State& clock = Get();
    if (!std::exchange(clock.FollowsResume, true)) {
        Application::CallPause.Add(&clock, [](bool isPaused) {
            if (!isPaused) TimeCheck(true);
        });
    }
    if (done) clock.Continuations.push_back(std::move(done));
    clock.IsAppPause |= isAppPause;
    if (!clock.WaitsForRetry) Replace(clock.Check, Check());
}

DateTime GetTime() {
    const State& clock = Get();
    return clock.Answered ? AddSeconds(*clock.Answered, Clock::Steady() - clock.AnsweredAt)
                          : MinimumDateTime;
}

void GetTime(std::function<void(DateTime)> receiver) {
    if (IsKnown() && !IsNetworking()) {
        receiver(GetTime());
    } else {
        Get().Receivers.push_back(std::move(receiver));
    }
}

bool IsKnown() { return Get().Answered.has_value(); }

bool IsWakingUp() { return Get().IsAppPause; }

bool IsNetworking() { return Get().IsNetworking; }

std::string ToStringTime() { return ToDateString(GetTime()); }

std::string ToStringDayFromYear() { return game::ToStringDayFromYear(GetTime()); }

int GetNowWeekNumber() { return PartsOf(GetTime() - STANDARD_WEEK_DATE).Days / 7; }

void SetTime(DateTime now) {
    Get().Answered = now;
    Get().AnsweredAt = Clock::Steady();
}

void Reset() {
    if (!state) return;
    HoldGame(false);
    Routines::StopAll(*state);
    delete std::exchange(state, nullptr);
}

}  // namespace game::KxTimer
