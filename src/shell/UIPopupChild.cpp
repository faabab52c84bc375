/*
 * Makes a panel start at half its size and spring to full in an eighth of a second whenever it
 * appears.
 */
#include "shell/UIPopupChild.h"

#include "shell/Popup.h"

namespace game {

void PopupBounce::OnEnableParentPopup() {
    GameObject& object = GetGameObject();
    object.Scale = Vector3{0.5F, 0.5F, 1};
    Tween::Kill("", this);
    Tween::Start(this).To(&object, &Transform::Scale, {1, 1, 1}, 0.125, eEase::OutBack).RealTime();
}

COMPONENT(UIPopupChild);
COMPONENT(PopupBounce);

}  // namespace game
