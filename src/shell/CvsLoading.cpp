#include "shell/CvsLoading.h"

#include <map>
#include <optional>
#include <set>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/time/Time.h"

namespace game::CvsLoading {

namespace {

struct State {
    std::multiset<std::string, std::less<>> Keys;
    std::map<std::string, Token> SetKeys;
    bool HidesBackground = false;
    std::optional<std::string> Error;
    Token Pause;
    std::vector<std::function<void()>> Retries;
};

// Never destroyed, since routines may still hold keys when the program ends.
State& state = *new State;

}  // namespace

Token Block(const std::string& key, bool hidesBackground) {
    const auto held = state.Keys.insert(key);
    state.HidesBackground = hidesBackground;
    CallChanged();
    return Token([held] {
        state.Keys.erase(held);
        CallChanged();
    });
}

void SetActive(bool isActive, const std::string& key, bool hidesBackground) {
    if (isActive) {
        state.SetKeys[key] = Block(key, hidesBackground);
    } else {
        state.SetKeys.extract(key);
    }
}

bool IsActive() { return !state.Keys.empty(); }
bool IsActive(std::string_view key) { return state.Keys.contains(key); }
bool HidesBackground() { return state.HidesBackground; }

void ShowNetworkError(const std::string& text) {
    state.Error = text;
    state.Pause = Time::Pause();
    CallChanged();
}

bool IsForceError() { return state.Error.has_value(); }

const std::string& NetworkErrorText() {
    static const std::string none;
    return state.Error ? *state.Error : none;
}

void ShowPopup(std::function<void()> retry) {
    state.Retries.push_back(std::move(retry));
    CallChanged();
}

bool IsActiveNetworkError() { return !state.Retries.empty(); }

void Retry() {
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
