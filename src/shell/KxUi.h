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

// Whether the game has this screen; if not, the player is told that it opens later.
bool RequireScreen(ePopup kind);
void ShowToBeLater();  // the same words, for a locked page of a screen

// Shows the popup above all others. Null for a screen that the game lacks (see `RequireScreen`).
Popup* OpenPopup(ePopup kind);
void OpenPopup(ePopup kind, const std::function<void(Popup&)>& onOpen);
// The popup of a kind, made hidden if there is none yet. Null for a screen that the game lacks.
Popup* GetPopup(ePopup kind);
Popup* GetOpenPopup(ePopup kind);  // null unless it is on the stack

// The same with the popup's class: `KxUi::OpenPopup<PopupFail>(ePopup::PopupFail)->Init()`.
template <class T>
T* OpenPopup(ePopup kind) {
    return dynamic_cast<T*>(OpenPopup(kind));
}
template <class T>
T* GetPopup(ePopup kind) {
    return dynamic_cast<T*>(GetPopup(kind));
}
template <class T>
T* GetOpenPopup(ePopup kind) {
    return dynamic_cast<T*>(GetOpenPopup(kind));
}

// For `Popup::ClosePopup`: takes the top off the stack, whichever popup has closed, and saves.
void ClosePopup(ePopup kind);
void CloseTopPopup();  // the back key; with none open it asks whether to quit
void AllClosePopup();

// Opens it as soon as no popup is open. One that the game lacks is passed over in silence.
void ReservePopup(ePopup kind);
void CheckReservePopupList();

// While anybody holds such a token the back key is his, and neither closes nor opens a popup.
[[nodiscard]] Token TakeBackKey();

void SetButtonLock(bool isLocked);

// A toast that tells how the hero's power has changed.
void ShowPower(const std::string& text, bool isUp, double seconds);

}  // namespace game::KxUi
