/*
 * Lights or puts out a dot by comparing the version of its last look with that of KxNoti in every
 * late update, and on a mismatch asks its own path or, with a menu set, the dots inside that menu.
 */
#include "shell/widgets/UIRedDot.h"

#include "core/KxEventHandler.h"
#include "engine/ui/widgets/Button.h"
#include "shell/KxNoti.h"
#include "shell/guide/UiUnlockBtn.h"

namespace game {

COMPONENT(UIRedDot);

void UIRedDot::OnCreate() {
    // Marks the last look as outdated, so that the next late update refreshes even if no path has
    // changed.
    KxEventHandler::CallMissionClear.Add(this, [this] { _version = -1; });
    KxEventHandler::CallHeroLevelUp.Add(this, [this] { _version = -1; });
}

void UIRedDot::SetPath(std::string path) {
    _myPath = std::move(path);
    Refresh();
}

void UIRedDot::Refresh() {
    // Asks for the inner dots' paths and locks, not whether they are lit, so the order in which
    // dots refresh does not matter.
    const auto leadsOn = [](const UIRedDot* dot) { return dot->LeadsOn(); };
    Show(_goMenu ? std::ranges::any_of(_goMenu->GetComponentsInChildren<UIRedDot>(), leadsOn)
                 : LeadsOn());
}

bool UIRedDot::LeadsOn() const {
    if (!KxNoti::IsShow(_myPath)) return false;
    const auto* lock = GetGameObject().GetComponentInParent<UiUnlockBtn>();
    return !lock || !lock->IsLocked();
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
