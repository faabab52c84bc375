#include <algorithm>

#include "Prelude.h"
#include "engine/draw/Camera.h"
#include "engine/time/Time.h"
#include "shell/Popup.h"

namespace game {

// On a popup that covers the lower half of the screen: moves the fight into the upper half for as
// long as it shows.
class CameraLift : public Component {
public:
    DESCRIBE(CameraLift);

private:
    static constexpr float Seconds = 0.35F;

    void OnCreate() override { _popup = GetGameObject().GetComponent<Popup>(); }
    void OnEnable() override { Tween::Kill("", this); }
    void OnDestroy() override { Show(0); }

    // The popup is gone sooner than the camera is back.
    void OnDisable() override {
        const auto show = [this](double share) { Show(static_cast<float>(share)); };
        Tween::Start(this).Animate(_share, 0, _share * Seconds, show).RealTime();
    }

    void OnLateUpdate() override {
        const float step = static_cast<float>(Time::RealDelta()) / Seconds;
        Show(std::clamp(_share + (_popup->IsActive() ? step : -step), 0.0F, 1.0F));
    }

    void Show(float share) {
        if (std::exchange(_share, share) == share || !Camera::ins) return;
        Camera::ins->Lift = _lift * share * share * (3 - 2 * share);
    }

    FIELD(float, _lift) = 165;  // in canvas units
    Ref<Popup> _popup;
    float _share = 0;
};

COMPONENT(CameraLift);

}  // namespace game
