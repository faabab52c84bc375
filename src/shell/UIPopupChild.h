#pragma once

#include "Prelude.h"
#include "shell/ePopup.h"

namespace game {

// Base of the pages and panels inside popups. Overrides of the two hooks call the base first.
class UIPopupChild : public Component {
public:
    DESCRIBE(UIPopupChild);

    bool IsEnable() const { return _isEnable; }

    // Run when the panel's object is switched, and whenever its popup calls them.
    virtual void OnEnableParentPopup() { _isEnable = true; }
    virtual void OnDisableParentPopup() { _isEnable = false; }
    virtual void AgainEnable(ePopup /*closedAbove*/) {}  // if its popup hands that on

protected:
    void OnEnable() override { OnEnableParentPopup(); }
    void OnDisable() override { OnDisableParentPopup(); }

private:
    bool _isEnable = false;
};

// A small panel that pops in whenever it shows.
class PopupBounce : public UIPopupChild {
public:
    DESCRIBE(PopupBounce, UIPopupChild);

    void OnEnableParentPopup() override;
};

}  // namespace game
