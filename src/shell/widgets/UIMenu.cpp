/*
 * Opens and closes a panel by a vertical unfolding and a fade, flipping the open flag at once but
 * leaving the object active until the fade out has ended.
 */
#include "shell/widgets/UIMenu.h"

#include "engine/ui/input/Touches.h"
#include "shell/KxUi.h"

namespace game {

COMPONENT(UIMenu);

constexpr double MenuFadeSeconds = 0.23;
constexpr double MenuFoldSeconds = 0.145;

void UIMenu::SetActive(bool isActive) {
    Tween::Kill("", this);
    _isOpen = isActive;
    _cg->BlocksTouches = isActive;
    if (isActive) {
        GetGameObject().SetActive(true);
        _cg->Alpha = 0;
        _root->Scale = {1, 0, 1};
    }
    const float end = isActive ? 1 : 0;
    Tween::Start(this).To(_root, &Transform::Scale, {1, end, 1}, MenuFoldSeconds);
    Tween& fade = Tween::Start(this).To(_cg, &Group::Alpha, end, MenuFadeSeconds).RealTime();
    if (!isActive) fade.Call([this] { GetGameObject().SetActive(false); });
}

void UIMenu::OnEnable() { _backKey = KxUi::TakeBackKey(); }

void UIMenu::OnDisable() {
    _isOpen = false;
    _backKey.Release();
}

void UIMenu::OnUpdate() {
    // Without the flag, a back key held during the fade out would start the closing tweens afresh
    // on every update.
    if (_isOpen && Touches::IsBackHeld()) SetActive(false);
}

}  // namespace game
