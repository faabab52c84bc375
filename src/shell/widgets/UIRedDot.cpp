#include "shell/widgets/UIRedDot.h"

#include "engine/ui/widgets/Button.h"
#include "shell/KxNoti.h"

namespace game {

COMPONENT(UIRedDot);

void UIRedDot::SetPath(std::string path) {
    _myPath = std::move(path);
    Refresh();
}

void UIRedDot::Refresh() {
    const auto isLit = [](const UIRedDot* dot) { return KxNoti::IsShow(dot->_myPath); };
    Show(isLit(this) ||
         (_goMenu && std::ranges::any_of(_goMenu->GetComponentsInChildren<UIRedDot>(), isLit)));
}

void UIRedDot::ClearNoti() {
    KxNoti::ClearNoti(_myPath);
    Show(false);
}

// However many paths a frame changes, each dot looks once.
void UIRedDot::OnLateUpdate() {
    if (_version != KxNoti::Version()) Refresh();
}

void UIRedDot::Show(bool isLit) {
    _version = KxNoti::Version();
    _goRedDot->SetActive(isLit);
    if (_uiButton) _uiButton->LooksEnabled = isLit;
}

}  // namespace game
