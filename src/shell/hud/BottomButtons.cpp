/*
 * Runs the tab bar so that one tab's screen is open at a time. A tap goes through the stage mode
 * check to OpenPopup, which closes the old screen, opens the new one and remembers both tab and
 * popup. The popup's close callback leads back to ForgetScreen, so the tab also drops when the
 * screen is closed by other means.
 */
#include "shell/hud/BottomButtons.h"

#include <algorithm>

#include "shell/KxUi.h"
#include "shell/guide/GuidContent.h"
#include "shell/hud/CvsInGame.h"
#include "shell/hud/ScreenDoor.h"

namespace game {

// One tab. While its screen is open it stands higher and carries the cross.
class BottomButton : public Component, public ScreenDoor {
public:
    DESCRIBE(BottomButton);

    FIELD(ePopup, _popupType) = ePopup::None;

    ePopup LeadsTo() const override { return _popupType; }

    void ShowOpen(bool isOpen) {
        _tsCloseBtn->SetActive(isOpen);
        _guide->SetEnabled(!isOpen);  // or the hand would ask to close the screen again
        if (!isOpen) return;
        // Flattened to zero height first, so that the cross unfolds vertically.
        _tsCloseBtn->Scale = {1, 0, 1};
        Tween::Start(this)
            .To(_tsCloseBtn, &Transform::Scale, {1, 1, 1}, UnfoldSeconds, eEase::OutBack)
            .RealTime();
    }

private:
    static constexpr double UnfoldSeconds = 0.245;

    FIELD(Ref<GameObject>, _tsCloseBtn);
    FIELD(Ref<GuidContent>, _guide);

    HANDLER(OnClickOpenPopup) {
        if (RequireStageMode()) BottomButtons::ins->OpenPopup(_popupType);
    }
};

COMPONENT(BottomButton);
COMPONENT(BottomButtons);

Popup* BottomButtons::OpenPopup(ePopup screen) {
    const auto tab =
        std::ranges::find(_buttons, screen, [](const auto& button) { return button->_popupType; });
    if (tab == _buttons.end()) return nullptr;

    // Must be read before ForgetScreen clears _lastButton, or a second tap would reopen the screen
    // instead of closing it.
    const bool wasOpen = *tab == _lastButton;
    if (_lastOpenPopup) _lastOpenPopup->ClosePopup();
    ForgetScreen();
    Popup* popup = wasOpen ? nullptr : KxUi::OpenFromHud(screen);
    if (!popup || !popup->IsActive()) return nullptr;

    _lastButton = *tab;
    _lastButton->ShowOpen(true);
    _lastOpenPopup = popup;
    // The comparison keeps a late close of an earlier popup from lowering the tab of the current
    // one.
    popup->_callBackClose = [](const Popup& closing) {
        if (ins && ins->_lastOpenPopup.Get() == &closing) ins->ForgetScreen();
    };
    return popup;
}

void BottomButtons::ForgetScreen() {
    if (_lastButton) _lastButton->ShowOpen(false);
    _lastButton = {};
    _lastOpenPopup = {};
}

}  // namespace game
