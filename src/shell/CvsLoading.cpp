/*
 * Keeps the one state behind the waiting overlay and its two panels, and raises CallChanged when
 * keys, the error or the retries change. Input counts as blocked while a key is in the multiset; a
 * key leaves it when its token goes. SetActive builds on Block by storing the token beside its
 * owner's lifetime, and a routine sweeps out the entries whose owner is gone.
 */
#include "shell/CvsLoading.h"

#include <optional>
#include <set>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/TakeIf.h"
#include "engine/time/Time.h"

namespace game::CvsLoading {

namespace {

struct OwnedKey {
    Lifetime Until;
    std::string Key;
    // The block itself: destroying the entry releases the key.
    Token Held;
};

struct State {
    // One entry for each holder, so two waits with the same key do not end each other.
    std::multiset<std::string, std::less<>> Keys;
    std::vector<std::unique_ptr<OwnedKey>> SetKeys;
    int Sweeper = 0;
    bool HidesBackground = false;
    std::optional<std::string> Error;
    bool OffersSupport = false;
    Token Pause;
    std::vector<std::function<void()>> Retries;
    bool IsAboutStorage = false;
};

// Never destroyed, since routines may still hold keys when the program ends.
State& state = *new State;

// Looks once a frame and ends with the last entry; SetActive starts it anew when it is needed.
Routine SweepKeys() {
    while (!state.SetKeys.empty()) {
        co_await NextFrame();
        TakeIf(state.SetKeys, [](const auto& set) { return set->Until.IsOver(); });
    }
}

}  // namespace

Token Block(const std::string& key, bool hidesBackground) {
    const auto held = state.Keys.insert(key);
    state.HidesBackground = hidesBackground;
    CallChanged();
    return Token([held] {
        // Erases by iterator, which takes out this holder's entry alone. Erasing by key would end
        // all blocks of that name.
        state.Keys.erase(held);
        CallChanged();
    });
}

void SetActive(const Component& owner, bool isActive, const std::string& key) {
    // An earlier entry of this owner and key goes first, so setting it twice still leaves one to
    // clear.
    TakeIf(state.SetKeys,
           [&](const auto& set) { return set->Until.Owner().Get() == &owner && set->Key == key; });
    if (!isActive) return;
    state.SetKeys.push_back(
        std::make_unique<OwnedKey>(OwnedKey{Lifetime(&owner, eSpan::Enabled), key, Block(key)}));
    if (!Routines::IsRunning(state.Sweeper)) state.Sweeper = Routines::Start(SweepKeys());
}

bool IsActive() { return !state.Keys.empty(); }
bool IsActive(std::string_view key) { return state.Keys.contains(key); }
bool HidesBackground() { return state.HidesBackground; }

void ShowNetworkError(const std::string& text, bool offersSupport) {
    state.Error = text;
    state.OffersSupport = offersSupport;
    state.Pause = Time::Pause();
    CallChanged();
}

bool IsForceError() { return state.Error.has_value(); }
bool OffersSupport() { return state.OffersSupport; }

const std::string& NetworkErrorText() {
    static const std::string none;
    return state.Error ? *state.Error : none;
}

static void OfferRetry(std::function<void()> retry, bool isAboutStorage) {
    // Requests add up until the tap, but the newest alone decides whether the disk is blamed.
    state.Retries.push_back(std::move(retry));
    state.IsAboutStorage = isAboutStorage;
    CallChanged();
}

void ShowPopup(std::function<void()> retry) { OfferRetry(std::move(retry), false); }
void ShowStoragePopup(std::function<void()> retry) { OfferRetry(std::move(retry), true); }

bool IsActiveNetworkError() { return !state.Retries.empty(); }
bool IsAboutStorage() { return state.IsAboutStorage; }

void Retry() {
    // The list is emptied before the calls, so a retry that fails again and asks for the popup
    // joins a new list, not the one being walked.
    const auto retries = std::exchange(state.Retries, {});
    CallChanged();
    for (const auto& retry : retries) {
        if (retry) Guard(retry);
    }
}

void Reset() {
    state.Retries.clear();
    state.SetKeys.clear();
    state.Error.reset();
    state.Pause.Release();
}

}  // namespace game::CvsLoading
