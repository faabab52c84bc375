/*
 * Draws the prize wheel and turns it to a slice that the caller names. The slices share the circle
 * equally, and a routine moves the angle frame by frame until the middle of that slice lies under
 * the pointer. The angle changes only in ShowTurned, which sets wheel, rewards and pointer
 * together. SetItems has to come before TurnTo, because the number of slices fixes the angles.
 */
#include "shop/wheel/SpinWheelManager.h"

#include "engine/time/Time.h"

namespace game {

struct SliceItem {
    RewardData Reward;
    float Degrees;
};

// They follow each other against the clock, beginning at the pointer.
class WheelSlice : public ListCell<SliceItem> {
public:
    DESCRIBE(WheelSlice);

    void Show(const SliceItem& slice) override {
        // With 8 slices of 45 degrees the first is centred at 22.5 and the second at 67.5.
        GetGameObject().Rotation = slice.Degrees * (static_cast<float>(Index()) + 0.5F);
        _imgSlice->Amount = slice.Degrees / 360;
        _imgSlice->WedgeStart = -slice.Degrees / 2;
        _imgSlice->Tint = _colors[Index() % _colors.size()];
        _edges.front()->Rotation = slice.Degrees / -2;
        _edges.back()->Rotation = slice.Degrees / 2;
        _cellReward->Show(slice.Reward);
    }

    void KeepUpright(float wheel) {
        // Takes back the slice's own rotation as well as the wheel's, so the reward stays level at
        // any angle.
        _cellReward->GetGameObject().Rotation = -(GetGameObject().Rotation + wheel);
    }

    void Cheer() {
        Celebrate({.Sparks = &_cellReward->GetGameObject(),
                   .Flash = &_cellReward->GetGameObject(),
                   .Pop = &_cellReward->GetGameObject(),
                   .Sound = "chest"});
    }

private:
    FIELD(std::vector<Color>, _colors);
    FIELD(Ref<Image>, _imgSlice);
    FIELD(std::vector<Ref<GameObject>>, _edges);
    FIELD(Ref<CellReward>, _cellReward);
};

COMPONENT(WheelSlice);
COMPONENT(SpinWheelManager);

void SpinWheelManager::SetItems(const std::vector<SpinItem>& items) {
    std::vector<SliceItem> slices;
    for (const SpinItem& item : items)
        slices.push_back({item.Reward, 360.0F / static_cast<float>(items.size())});
    _slices->Show(std::move(slices));
    ShowTurned(ItemDegree() / 2);
}

void SpinWheelManager::TurnTo(int slice) {
    _isSpinning = true;
    StartRoutine(Turn(slice));
}

int SpinWheelManager::SliceUnderPointer() const {
    // With 8 slices, 460 degrees leave 100, and 100 / 45 cuts to slice 2.
    return static_cast<int>(std::fmod(_turned, 360) / ItemDegree());
}

// At full speed until two rounds are left; from there it slows with the way that it has come.
Routine SpinWheelManager::Turn(int slice) {
    constexpr int SlowingRounds = 2;
    constexpr double SecondsBeforeTurn = 0.2;
    // With 7 rounds, 8 slices and slice 2 this is 2520 + 112.5 = 2632.5, and the slowing begins at
    // 1800.
    const double end = 360.0 * _spinRounds + ItemDegree() * (slice + 0.5);
    const double slowsFrom = 360.0 * (_spinRounds - SlowingRounds);
    // Drops the rounds of the last spin; otherwise the angle could already be at the end and the
    // wheel would not move.
    ShowTurned(std::fmod(_turned, 360));
    co_await RealSeconds(SecondsBeforeTurn);
    while (_turned < end) {
        co_await NextFrame();
        const double share = std::max(_turned - slowsFrom, 0.0) / (end - slowsFrom);
        // Falls from 400 to 40 by default, 220 at half the slowing way. It must stay above zero,
        // or the wheel would never reach the end.
        const double speed = std::lerp(_spinSpeed, _minSpinSpeed, share);
        const int before = SliceUnderPointer();
        ShowTurned(std::min(_turned + speed * Time::RealDelta(), end));
        if (SliceUnderPointer() != before) Sound::Play("tick");
    }
    _isSpinning = false;
    _slices->Cells<WheelSlice>().at(slice)->Cheer();
    Finished();
}

// The pointer swings out over the first quarter of each slice, and back over the second.
void SpinWheelManager::ShowTurned(double degrees) {
    constexpr double WidestSwing = 45;
    _turned = degrees;
    _wheel->Rotation = static_cast<float>(-std::fmod(degrees, 360));
    for (WheelSlice* slice : _slices->Cells<WheelSlice>()) slice->KeepUpright(_wheel->Rotation);
    // 11.25 degrees into a slice of 45 is one quarter, the widest swing; from the middle on the
    // pointer hangs straight.
    const double quarters = std::fmod(degrees, ItemDegree()) / ItemDegree() * 4;
    _handle->Rotation = static_cast<float>(WidestSwing * std::max(1 - std::abs(quarters - 1), 0.0));
}

}  // namespace game
