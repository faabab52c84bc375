#pragma once

#include <functional>
#include <string>

#include "engine/base/Token.h"
#include "shell/Alerts.h"
#include "shell/Popup.h"

// Opens and closes the popups of the game scene, which holds the template "KxUi" for that. Without
// it nothing opens. What lower layers ask, too, stands in "Alerts.h".
//
// The orders of the canvases, from back to front: 0 the HUD, 10 popups behind the bottom bar, 20
// the bottom bar, 30 other popups, 40 to 60 guides and tooltips, 70 the input lock, 80 the
// power-saving screen, 85 adverts, 90 the loading overlay with its toasts.
namespace game::KxUi {

// Shows the popup above all others.
Popup* OpenPopup(ePopup kind);
void OpenPopup(ePopup kind, const std::function<void(Popup&)>& onOpen);
// The popup of a kind, made hidden if there is none yet.
Popup* GetPopup(ePopup kind);
Popup* GetOpenPopup(ePopup kind);  // null unless it is on the stack

Popup* OpenFromHud(ePopup kind);  // lets it set itself up: `Popup::OnOpenedFromHud`

ePopup KindCalled(std::string_view name);  // throws for a name that is none

// A class that is not called like its `ePopup` says `static constexpr ePopup OwnKind`.
template <class T>
ePopup KindOf() {
    if constexpr (requires { T::OwnKind; }) {
        return T::OwnKind;
    } else {
        return KindCalled(T::TypeName);
    }
}

// Opens a popup and hands the arguments to its `Init`, if it has one:
// `KxUi::Open<PopupFail>(mode)`. Null when it could not be opened, or has closed itself at once.
template <class T, class... Arguments>
T* Open(Arguments&&... arguments) {
    const Ref<T> popup = dynamic_cast<T*>(OpenPopup(KindOf<T>()));
    if constexpr (
        sizeof...(Arguments) > 0 || requires { &T::Init; } || requires(T & it) { it.Init(); }) {
        if (popup && popup->IsActive()) popup->Init(std::forward<Arguments>(arguments)...);
    }
    return popup && popup->IsActive() ? popup.Get() : nullptr;
}

template <class T>
T* GetPopup(ePopup kind = KindOf<T>()) {
    return dynamic_cast<T*>(GetPopup(kind));
}
template <class T>
T* GetOpenPopup(ePopup kind = KindOf<T>()) {
    return dynamic_cast<T*>(GetOpenPopup(kind));
}
// For a popup that is filled later, or by another function than `Init`.
template <class T>
T* OpenPopup(ePopup kind = KindOf<T>()) {
    return dynamic_cast<T*>(OpenPopup(kind));
}

// A question with Yes and No. The answer may come after the asker is gone.
void Confirm(const std::string& question, const std::function<void()>& onYes);

// For `Popup::ClosePopup`: takes the kind off the stack, and saves.
void ClosePopup(ePopup kind);
void CloseTopPopup();  // the back key; with none open it asks whether to quit
void AllClosePopup();

// For all that opens by itself. Its turn comes on the stage, when no popup, dialogue, menu or
// reward shows and the player has let go for a moment; then it is opened as from the HUD, or by
// `open`, which may also find it needless by now. A kind waits once, with its newest `open`.
void ReservePopup(ePopup kind, std::function<void()> open = {});
// The same at once, also above the player's own screens. Null while a dialogue or another such
// popup shows.
Popup* OpenUnasked(ePopup kind);
bool IsUnaskedOpen();
// For what comes up under a finger: for half a second no touch counts.
void SleepAtFirst();

// For rewards that follow from others: they show after those, and not while a token is held.
void ShowRewardsLater(const std::vector<RewardData>& rewards, double seconds,
                      const std::string& titleKey);
[[nodiscard]] Token HoldLaterRewards();
bool AreRewardsShown();

// While anybody holds such a token the back key is his, and neither closes nor opens a popup.
[[nodiscard]] Token TakeBackKey();
bool IsBackKeyTaken();

void SetButtonLock(bool isLocked);

// A toast that tells how the hero's power has changed.
void ShowPower(const std::string& text, bool isUp, double seconds);

}  // namespace game::KxUi
