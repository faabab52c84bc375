#pragma once

#include "Prelude.h"
#include "shell/ePopup.h"

namespace game {

// Base of the pages and panels inside popups.
class UIPopupChild : public Component {
public:
    DESCRIBE(UIPopupChild);

    virtual void OnEnableParentPopup() {}  // whenever it appears, and whenever its popup calls it
    virtual void AgainEnable(ePopup /*closedAbove*/) {}  // if its popup hands that on

protected:
    void OnEnable() override { OnEnableParentPopup(); }
};

// A small panel that pops in whenever it shows.
class PopupBounce : public UIPopupChild {
public:
    DESCRIBE(PopupBounce, UIPopupChild);

    void OnEnableParentPopup() override;
};

}  // namespace game
