#pragma once

#include "shell/Screen.h"
#include "shop/wheel/Spin.h"

namespace game {

// The wheel as it is seen: it turns to a slice that is drawn and paid already.
class SpinWheelManager : public Component {
public:
    DESCRIBE(SpinWheelManager);

    void SetItems(const std::vector<SpinItem>& items);
    void TurnTo(int slice);
    bool IsWheelSpinning() const { return _isSpinning; }
    int SliceUnderPointer() const;

private:
    FIELD(Event<>, Finished);
    FIELD(Ref<GameObject>, _wheel);
    FIELD(Ref<GameObject>, _handle);
    FIELD(Ref<ItemList>, _slices);
    FIELD(double, _spinSpeed) = 400;  // degrees a second
    FIELD(double, _minSpinSpeed) = 40;
    FIELD(int, _spinRounds) = 7;

    void OnDisable() override { _isSpinning = false; }
    Routine Turn(int slice);
    void ShowTurned(double degrees);
    double ItemDegree() const { return 360.0 / std::max(_slices->Count(), 1); }

    double _turned = 0;  // clockwise
    bool _isSpinning = false;
};

}  // namespace game
