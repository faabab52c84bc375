/*
 * Marks the chosen tab of a strip and glides a line to it. Creation schedules a first choice 0.1
 * seconds ahead, and each choice cancels it, so a screen that chooses sooner keeps its tab.
 */
#include "shell/widgets/CommonTab.h"

namespace game {

COMPONENT(CellTab);
COMPONENT(CommonTab);

constexpr double GlideSeconds = 0.18;
constexpr TweenId Glide = "CommonTab";
constexpr TweenId FirstChoice = "CommonTabAwake";

void CellTab::SetEnable(bool enable) {
    _enable = enable;
    _imgTab->Skin = enable ? "tab-on" : "tab-off";
    // The fade begins at the tint shown now, so a change in mid-fade does not jump.
    const Color from = _txtTitle->Tint;
    const auto tint = [this, from, to = enable ? _enableColor : _disableColor](double share) {
        _txtTitle->Tint = Mix(from, to, static_cast<float>(share));
    };
    Tween::Kill(Glide, this);
    Tween::Start(this).Animate(0, 1, GlideSeconds, tint).RealTime().Id(Glide);
}

void CommonTab::OnCreate() {
    if (Tween::IsRunning(Glide, this)) return;
    Tween::After(0.1, this, [this] { OnClickCell(0); }).RealTime().Id(FirstChoice);
}

void CommonTab::CancelAwakeGlide() { Tween::Kill(FirstChoice, this); }

void CommonTab::OnClickCell(int idx) {
    CancelAwakeGlide();
    // An index outside the strip, such as -1, leaves all tabs off and the line where it was.
    for (int i = 0; i < std::ssize(_cells); ++i) _cells[i]->SetEnable(i == idx);
    Tween::Kill(Glide, this);
    Tween& glide = Tween::Start(this).RealTime().Id(Glide);
    if (!_tsLine || idx < 0 || idx >= std::ssize(_cells)) return;
    // Once the line is a child of the tab, gliding to 0 brings it there.
    _tsLine->SetParent(&_cells[idx]->GetGameObject(), true);
    _tsLine->SetSiblingIndex(0);
    _tsLine->Scale = _scale;
    _tsLine->SetActive(true);
    _isMoveY ? glide.MoveY(*_tsLine, 0, GlideSeconds) : glide.MoveX(*_tsLine, 0, GlideSeconds);
}

}  // namespace game
