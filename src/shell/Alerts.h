#pragma once

#include <limits>
#include <string>
#include <vector>

#include "Prelude.h"

namespace game {

struct ProductUserData;
struct RewardData;
enum class ePopup : int;

// What the other subsystems know of the screens and ask of them. Without screens nobody follows the
// events, and nothing happens.
struct ShellState {
    std::vector<ePopup> OpenPopups;  // the last is the top
    bool IsUiMode = false;           // the buttons are hidden, as in all modes but the stage's
    bool IsSafeMode = false;         // the power-saving screen shows
    bool IsCameraOff = false;
    bool (*IsHudDrawn)() = [] { return true; };  // false while its whole canvas is switched off

    Event<std::string, double> ShowAlert;
    Event<std::vector<RewardData>, double, std::string> ShowRewards;
    Event<std::function<void()>> ShowRetryOrQuitPopup;
    Event<ePopup> ClosePopup;  // if it is open
    Event<> OfferAttendance;   // the attendance popups open, if they have not yet today
    Event<> RefreshDayPack;
    Event<> RefreshEventButtons;
    Event<> ReloadEventData;
    Event<> RefreshRemoveAdsButton;
    Event<> RefreshAttendance;
    Event<ProductUserData*> ShowVipPackage;  // whoever shows the offer sets its `isShow`
};

inline ShellState shellState;

namespace KxUi {

constexpr double AlertSeconds = 0.85;
constexpr double UntilTouched = std::numeric_limits<double>::infinity();

// Tells the player something for a moment, as why an action was refused; or until he touches the
// screen again.
inline void ShowAlert(const std::string& text, double seconds = AlertSeconds) {
    shellState.ShowAlert(text, seconds);
}

// The popup closes by itself after some seconds.
inline void ShowRewards(const std::vector<RewardData>& rewards, double seconds,
                        const std::string& titleKey = "") {
    shellState.ShowRewards(rewards, seconds, titleKey);
}

inline void ShowRetryOrQuitPopup(const std::function<void()>& retry) {
    shellState.ShowRetryOrQuitPopup(retry);
}

inline int GetPopupCount() { return static_cast<int>(shellState.OpenPopups.size()); }

inline bool IsPopupActive(ePopup popup) {
    return std::ranges::count(shellState.OpenPopups, popup) > 0;
}

}  // namespace KxUi

}  // namespace game
