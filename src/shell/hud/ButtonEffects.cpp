// What any button of the main screen may carry.

#include "engine/sound/Sound.h"
#include "engine/ui/Widgets.h"
#include "shell/KxUi.h"
#include "shell/hud/ScreenDoor.h"

namespace game {

// Opens a popup that needs no arguments.
class ScreenButton : public Component, public ScreenDoor {
public:
    DESCRIBE(ScreenButton);

    ePopup LeadsTo() const override { return _opens; }

private:
    FIELD(ePopup, _opens) = ePopup::None;

    HANDLER(OnClickOpen) { KxUi::OpenFromHud(_opens); }
};
COMPONENT(ScreenButton);

// Lets the button on its object give way under the finger and bounce back.
class BtnScale2 : public Component {
public:
    DESCRIBE(BtnScale2);

private:
    static constexpr float Pressed = -0.1F;
    static constexpr float Bounce[] = {0.15F, Pressed, 0};
    static constexpr double PressSeconds = 0.15;
    static constexpr double BounceSeconds = 0.1;

    FIELD(Ref<GameObject>, _scaleObj, eRule::Optional);  // what moves, if not the button

    void OnCreate() override {
        if (!_scaleObj) _scaleObj = &GetGameObject();
        _vecScale = _scaleObj->Scale;
        Button& button = GetGameObject().GetOrAddComponent<Button>();
        button.PressedScale = 1;
        button.Press.Add(this, [this] { Grow(Restart(), Pressed, PressSeconds); });
        button.Release.Add(this, &BtnScale2::BounceBack);
    }

    void OnDisable() override {
        Tween::Kill("", this);
        _scaleObj->Scale = _vecScale;
    }

    void BounceBack() {
        if (!IsActiveAndEnabled()) return;
        Sound::Play("click");
        Tween& tween = Restart();
        for (const float step : Bounce) Grow(tween, step, BounceSeconds);
    }

    Tween& Restart() {
        Tween::Kill("", this);
        return Tween::Start(this).RealTime();
    }

    void Grow(Tween& tween, float by, double seconds) {
        tween.To(_scaleObj, &Transform::Scale, _vecScale + Vector3{by, by, 0}, seconds);
    }

    Vector3 _vecScale;
};
COMPONENT(BtnScale2);

}  // namespace game
