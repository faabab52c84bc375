#pragma once

#include <functional>
#include <optional>

#include "Prelude.h"
#include "shell/ePopup.h"

namespace engine {
class Canvas;
class Group;
class Rect;
}  // namespace engine

namespace game {

// The layer of a popup, and with it the way in which it comes and goes: `BottomBarBack` slides up
// behind the bottom bar, `FrontFade` fades, the others grow. `None` is not managed by `KxUi`.
ENUM(ePopupParent, None, BottomBarBack, Front, FrontFade);

// What the back key and close buttons act on.
class Closable : public Component {
public:
    virtual void ClosePopup() = 0;
};

// Base of all that `KxUi::OpenPopup` shows. There is one of a kind, and it is kept for the next
// time. With a canvas its objects stay active while it is hidden: work that belongs to showing and
// hiding goes into the hooks below, not into `OnEnable` and `OnDisable`.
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
    virtual void Opened();         // starts the animation
    virtual void OnEnablePopup();  // on every open, also of a popup that shows already
    virtual void AgainEnable(ePopup /*closedAbove*/) {}
    virtual void OnClosed() {}  // a close begins
    virtual void OnDisablePopup();
    virtual void OnHidden() {}  // the animation has ended

protected:
    FIELD(ePopup, _popupType) = ePopup::None;  // `KxUi` sets it for the popups that it creates
    FIELD(ePopupParent, _popupParentType) = ePopupParent::Front;
    FIELD(bool, _isDestroyPopup) = false;  // is made anew for every open
    FIELD(Ref<Canvas>, _cvs, eRule::Optional);
    FIELD(Ref<Group>, _cg, eRule::Optional);
    FIELD(Ref<Rect>, _rtRoot, eRule::Optional);         // what moves; no animation without it
    FIELD(Ref<GameObject>, _goPopup, eRule::Optional);  // what hides when there is no canvas

private:
    friend class PopupManager;

    struct Pose {
        Vector2 At;
        Vector3 Scale;
    };

    // Both take the share of the way from gone (0) to shown (1).
    void ShowShare(double share);
    void Fade(double share);
    void PlayClose();

    std::optional<Pose> _rest;  // of the root
};

}  // namespace game
