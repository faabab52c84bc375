/*
 * Keeps one flag and mirrors it in an optional object and in the button's look.
 */
#include "shell/widgets/UIButton.h"

namespace game {

COMPONENT(UIButton);

void UIButton::SetEnable(bool enable) {
    _enable = enable;
    if (_goObj) _goObj->SetActive(enable);
    if (Button* button = GetGameObject().GetComponent<Button>()) button->LooksEnabled = enable;
}

}  // namespace game
