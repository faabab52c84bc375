/*
 * Plays the part of an advert service with timers in real time. `Load` makes one advert ready,
 * `Show` uses it up and counts down, and `Finish` raises the closing events. Every event goes
 * through `After`, so none is raised inside the call that asked for it.
 */
#include "services/RewardedAds.h"

#include "Prelude.h"
#include "engine/base/Errors.h"
#include "engine/dev/Commands.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"

namespace game {

std::unique_ptr<RewardedAds> RewardedAds::MakeStandIn() { return std::make_unique<CountdownAds>(); }

CountdownAds* CountdownAds::InUse() { return dynamic_cast<CountdownAds*>(&Get()); }

static Routine CallLater(double seconds, std::weak_ptr<bool> life, std::function<void()> call) {
    co_await RealSeconds(seconds);
    // The service may have been replaced during the wait; its `_life` is then gone and the call,
    // which holds a bare `this`, must not run.
    if (!life.expired()) call();
}

// Not a tween: the game kills all of those when it returns to its title.
void CountdownAds::After(double seconds, std::function<void()> call) {
    Routines::Start(CallLater(seconds, _life, std::move(call)));
}

void CountdownAds::Initialize(const std::string&, const std::string&) {
    After(0, [this] { Initialized(); });
}

void CountdownAds::Load(const std::string&) {
    if (_isLoading) return;
    _isLoading = true;
    After(LoadSeconds, [this] {
        _isLoading = false;
        // Readiness is set before the event, so a listener may call `Show` at once.
        _isReady = !DoLoadsFail && Device::IsNetworkReachable();
        (_isReady ? Loaded : LoadFailed)();
    });
}

bool CountdownAds::IsReady(const std::string&) const { return _isReady; }

void CountdownAds::Show(const std::string&) {
    if (!_isReady || _isShowing) return After(0, [this] { DisplayFailed(); });
    _isReady = false;
    _isShowing = true;
    _end = Time::RealNow() + ShowSeconds;
    After(0, [this] { Displayed(); });
    // The number is taken now and compared later. If this is showing 1 and `CloseEarly` raises the
    // count to 2, the full countdown finds 1 against 2 and does nothing, so no reward is given.
    After(ShowSeconds, [this, showing = ++_showing] {
        if (showing == _showing) Finish(true);
    });
}

double CountdownAds::SecondsLeft() const {
    return _isShowing ? std::max(0.0, _end - Time::RealNow()) : 0;
}

void CountdownAds::CloseEarly() {
    if (!_isShowing) return;
    After(0, [this, showing = ++_showing] {
        if (showing == _showing) Finish(false);
    });
}

void CountdownAds::Finish(bool isRewarded) {
    // Cleared first, so that a listener of the events below already sees the advert as over.
    _isShowing = false;
    if (isRewarded) Rewarded();
    Hidden();
}

static Routine SwitchAdverts(Commands::Words words) {
    CountdownAds* ads = CountdownAds::InUse();
    if (!ads) throw DataError("the adverts are not the stand-in's");
    if (words[0] != "on" && words[0] != "off") throw DataError(words[0] + " is neither on nor off");
    ads->DoLoadsFail = words[0] == "off";
    co_return;
}

static const bool hasAdverts =
    Commands::Add("adverts on|off", "lets adverts load, or fail to", &SwitchAdverts);

}  // namespace game
