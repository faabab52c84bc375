#pragma once

#include <vector>

#include "Prelude.h"
#include "engine/object/Manager.h"
#include "shell/ePopup.h"

namespace game {

class BottomButton;
class Popup;

// The bar of tabs that open the six main screens, one at a time.
class BottomButtons : public Manager<BottomButtons> {
public:
    DESCRIBE(BottomButtons);

    // As a tap on the screen's tab, but in any battle mode. Null when it closed the screen that
    // was open already, and for a screen without a tab.
    Popup* OpenPopup(ePopup screen);

private:
    FIELD(std::vector<Ref<BottomButton>>, _buttons);

    void ForgetScreen();

    Ref<BottomButton> _lastButton;
    Ref<Popup> _lastOpenPopup;
};

}  // namespace game
