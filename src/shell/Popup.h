#pragma once

#include <functional>
#include <optional>

#include "Prelude.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Rect.h"
#include "engine/ui/widgets/Group.h"
#include "shell/ePopup.h"

namespace game {

// The layer of a popup, and with it the way in which it comes and goes: `BottomBarBack` slides up
// behind the bottom bar, `FrontFade` fades, the others grow. `None` is not managed by `KxUi`.
ENUM(ePopupParent, None, BottomBarBack, Front, FrontFade);

// What the back key and close buttons act on.
class Closable : public Component {
public:
    virtual void ClosePopup() = 0;
};

// Base of all that `KxUi::Open` shows. There is one of a kind, and it is kept for the next time.
// Its objects are active from the open until the close animation ends, so `OnEnable` and
// `OnDisable` run once for each showing, in all its pages and cells too. What must go on while it
// is closed subscribes in `OnCreate`.
class Popup : public Closable {
public:
    DESCRIBE(Popup);

    std::function<void()> CallBackEnable;
    std::function<void()> CallBackDisable;
    std::function<void()> CallBackRefresh;  // for popups that report a change to their opener
    std::function<void(Popup&)> _callBackClose;

    ePopup Kind() const { return _popupType; }
    bool IsActive() const;  // shown, and not on its way out
    bool IsPlayingCloseTween() const;
    void SetActiveCanvas(bool isShown);

    // Does nothing while the popup is closing or closed.
    HANDLER(ClosePopup) override;

    // In the order in which they run. Overrides call the base.
    virtual void Opened();             // starts the animation
    virtual void OnEnablePopup();      // on every open, also of a popup that shows already
    virtual void OnOpenedFromHud() {}  // by a button or tab that calls no `Init`
    virtual void AgainEnable(ePopup /*closedAbove*/) {}  // it is the top again
    virtual void OnClosed() {}                           // a close begins
    virtual void OnDisablePopup();
    // Ends every showing once: after the animation, and also when the scene ends under the popup.
    virtual void OnHidden() {}

protected:
    FIELD(ePopup, _popupType) = ePopup::None;  // `KxUi` sets it for the popups that it creates
    FIELD(ePopupParent, _popupParentType) = ePopupParent::Front;
    FIELD(bool, _isDestroyPopup) = false;  // is made anew for every open
    FIELD(Ref<Canvas>, _cvs, eRule::Optional);
    FIELD(Ref<Group>, _cg, eRule::Optional);
    FIELD(Ref<GameObject>, _rtRoot, eRule::Optional);  // what moves; no animation without it

private:
    friend class PopupManager;

    // Both take the share of the way from gone (0) to shown (1).
    void ShowShare(double share);
    void Fade(double share);
    void PlayClose();

    std::optional<Vector3> _scale;  // of the root, at rest
    bool _isShown = false;
};

}  // namespace game
