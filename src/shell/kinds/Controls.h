#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

// `check-box "key" change=Handler`, which gets the new state.
class CheckBox : public Component {
public:
    DESCRIBE(CheckBox);

    bool IsCheck() const { return _goOn->IsActiveSelf(); }
    void SetCheckBox(bool isCheck, bool isCallCallback = false);

    FIELD(Event<bool>, Change);

private:
    FIELD(Ref<GameObject>, _goOn);
    HANDLER(OnClickCheckBox) { SetCheckBox(!IsCheck(), true); }
};

// `stepper min= max= change=Handler`: a number between two buttons that repeat while held. Only
// the player's steps call the handler.
class Stepper : public Component {
public:
    DESCRIBE(Stepper);

    void SetRange(int min, int max);  // keeps the number in it
    void SetValue(int value);
    int Value() const { return _value; }

    std::function<std::string(int value)> Wording;  // in place of the plain number

private:
    FIELD(int, Min) = 1;
    FIELD(int, Max) = 1;
    FIELD(Event<int>, Change);
    FIELD(Ref<Text>, _txtValue);
    FIELD(std::vector<Ref<Button>>, _btnsLess);
    FIELD(std::vector<Ref<Button>>, _btnsMore);
    HANDLER(OnStep, int step) { MoveTo(_value + step); }
    HANDLER(OnClickMin) { MoveTo(Min); }
    HANDLER(OnClickMax) { MoveTo(Max); }

    void OnEnable() override { SetValue(_value); }
    void MoveTo(int value);

    int _value = 0;
};

// `presets count= change=Handler`, which gets the index. The screen may refuse, so it marks the
// one in use itself.
class PresetStrip : public Component {
public:
    DESCRIBE(PresetStrip);

    void Show(int inUse, bool (*isEmpty)(int preset) = nullptr);

private:
    FIELD(int, Count) = 5;  // at most
    FIELD(Event<int>, Change);
    FIELD(std::vector<Ref<GameObject>>, _goMarks);
    FIELD(std::vector<Ref<Text>>, _txtNumbers);
    HANDLER(OnClickPreset, int index) { Change(index); }

    void OnCreate() override;
};

}  // namespace game
