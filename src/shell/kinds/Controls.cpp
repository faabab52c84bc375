/*
 * Keeps what a few small controls draw in step with their state. A player's step goes through
 * MoveTo, which lets SetValue clamp and redraw and reports only a number that really moved;
 * SetRange and SetValue never call the handler.
 */
#include "shell/kinds/Controls.h"

#include "engine/base/Text.h"

namespace game {

COMPONENT(CheckBox);
COMPONENT(Stepper);
COMPONENT(PresetStrip);

void CheckBox::SetCheckBox(bool isCheck, bool isCallCallback) {
    _goOn->SetActive(isCheck);
    if (isCallCallback) Change(isCheck);
}

void Stepper::SetRange(int min, int max) {
    Min = min;
    Max = max;
    SetValue(_value);
}

void Stepper::SetValue(int value) {
    // Min is applied last, so it wins over a smaller Max: 5 in a range of 1 to 0 becomes 1.
    _value = std::max(std::min(value, Max), Min);
    _txtValue->Value = Wording ? Wording(_value) : ToText(_value);
    for (const Ref<Button>& button : _btnsLess) button->LooksEnabled = _value > Min;
    for (const Ref<Button>& button : _btnsMore) button->LooksEnabled = _value < Max;
}

void Stepper::MoveTo(int value) {
    const int before = _value;
    SetValue(value);
    if (_value != before) Change(int{_value});
}

void PresetStrip::OnCreate() {
    for (int i = Count; i < std::ssize(_goMarks); ++i) _goMarks[i]->Parent()->SetActive(false);
}

void PresetStrip::Show(int inUse, bool (*isEmpty)(int preset)) {
    constexpr Color Faint{1, 1, 1, 0.35F};
    for (int i = 0; i < std::ssize(_goMarks); ++i) {
        _goMarks[i]->SetActive(i == inUse);
        // The preset in use stays white even when it is empty.
        _txtNumbers[i]->Tint = i != inUse && isEmpty && isEmpty(i) ? Faint : White;
    }
}

}  // namespace game
