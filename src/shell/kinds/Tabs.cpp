/*
 * Switches between tabs and the pages they open. A tap on a CellTab either opens a popup or finds
 * its index in the CommonTab above it and calls Select there, which swaps the pages through
 * OnClickCell and then reports the index. Pages may be built from a template on first use and are
 * afterwards only hidden and shown. Indexes count the CellTab components below the strip, in the
 * order that Tabs returns them.
 */
#include "shell/kinds/Tabs.h"

#include "engine/ui/templates/Library.h"
#include "shell/KxUi.h"
#include "shell/UIPopupChild.h"
#include "shell/guide/UiUnlockBtn.h"

namespace game {

COMPONENT(CellTab);
COMPONENT(CommonTab);

constexpr double GlideSeconds = 0.18;
constexpr TweenId Glide = "CommonTab";

void CellTab::SetEnable(bool enable) {
    _enable = enable;
    _imgTab->Skin = enable ? "tab-on" : "tab-off";
    SetGuidePath(_guidePath);
    // Starting from the present tint lets a fade that is cut short by the next one carry on
    // without a jump.
    const Color from = _txtTitle->Tint;
    const auto tint = [this, from, to = enable ? _enableColor : _disableColor](double share) {
        _txtTitle->Tint = Mix(from, to, static_cast<float>(share));
    };
    Tween::Kill(Glide, this);
    Tween::Start(this).Animate(0, 1, GlideSeconds, tint).RealTime().Id(Glide);
}

bool CellTab::IsLocked() const { return _unlock->IsLocked(); }

void CellTab::SetGuidePath(std::string path) {
    _guidePath = std::move(path);
    // An enabled tab shows no guide mark, but its path is kept for ShowWay and for when the tab is
    // disabled again.
    _guide->SetPath(_enable ? "" : _guidePath);
}

void CellTab::OnClickSelf() {
    if (_opens != ePopup::None) {
        KxUi::OpenPopup(_opens);
    } else if (CommonTab* strip = GetGameObject().GetComponentInParent<CommonTab>()) {
        const std::vector<CellTab*> tabs = strip->Tabs();
        strip->Select(static_cast<int>(std::ranges::find(tabs, this) - tabs.begin()));
    }
}

std::vector<CellTab*> CommonTab::Tabs() const {
    return GetGameObject().GetComponentsInChildren<CellTab>();
}

// Opens the first unlocked tab, unless a selection was made before the start. Select sets
// _selected, which also ends the loop.
void CommonTab::OnStart() {
    const std::vector<CellTab*> tabs = Tabs();
    for (int idx = 0; idx < std::ssize(tabs) && _selected < 0; ++idx) {
        if (!tabs[idx]->IsLocked()) Select(idx);
    }
}

GameObject* CommonTab::PageOf(CellTab& tab) {
    if (!tab.Body && !tab._template.Name.empty()) {
        tab.Body = &tab._template.Create(&*Pages, false);
        Library::Forget(tab._template.Name);
        tab.Body->Prepare();
    }
    return tab.Body.Get();
}

// The old page goes before the new one comes. Several tabs may share one.
void CommonTab::OnClickCell(int idx) {
    const std::vector<CellTab*> tabs = Tabs();
    // An index out of range chooses nothing: all tabs are disabled and their pages hidden.
    CellTab* chosen = idx >= 0 && idx < std::ssize(tabs) ? tabs[idx] : nullptr;
    GameObject* page = chosen ? PageOf(*chosen) : nullptr;
    _selected = idx;
    for (CellTab* tab : tabs) {
        tab->SetEnable(tab == chosen);
        // Compares pages and not tabs, so that a page shared by the old and the new tab is not
        // switched off in between.
        if (tab->Body && tab->Body.Get() != page) tab->Body->SetActive(false);
    }
    if (page) page->SetActive(true);
    if (chosen && _tsLine) GlideTo(*chosen);
}

// Change comes last, when the new page already stands, and also if the same tab is selected again.
void CommonTab::Select(int idx) {
    OnClickCell(idx);
    Change(idx);
}

// The line becomes a child of the chosen tab, so its goal is 0 on the moving axis wherever that
// tab stands.
void CommonTab::GlideTo(CellTab& tab) {
    _tsLine->SetParent(&tab.GetGameObject(), true);
    _tsLine->SetSiblingIndex(0);
    _tsLine->Scale = _scale;
    _tsLine->SetActive(true);
    Tween::Kill(Glide, this);
    Tween& glide = Tween::Start(this).RealTime().Id(Glide);
    _isMoveY ? glide.MoveY(*_tsLine, 0, GlideSeconds) : glide.MoveX(*_tsLine, 0, GlideSeconds);
}

// Passes the news on to the active parts of the enabled tab's page; hidden pages hear nothing.
void CommonTab::AgainEnable(ePopup closedAbove) {
    for (const CellTab* tab : Tabs()) {
        if (!tab->IsEnable() || !tab->Body) continue;
        for (UIPopupChild* part : tab->Body->GetComponentsInChildren<UIPopupChild>()) {
            if (part->IsActiveAndEnabled()) part->AgainEnable(closedAbove);
        }
    }
}

// Selects the first unlocked tab whose path fits the way; if none does, the selection stays as it
// is.
void CommonTab::ShowWay(std::string_view guidePath) {
    for (int idx = 0; const CellTab* tab : Tabs()) {
        if (LiesOn(tab->_guidePath, guidePath) && !tab->IsLocked()) return Select(idx);
        ++idx;
    }
}

}  // namespace game
