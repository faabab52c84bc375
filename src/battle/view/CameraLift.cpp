#include <algorithm>

#include "Prelude.h"
#include "engine/draw/Camera.h"
#include "engine/time/Time.h"
#include "shell/Popup.h"

namespace game {

// On what covers the lower half of the screen: moves the fight into the upper half for as long as
// it shows.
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
        const bool isClosing = _popup && !_popup->IsActive();
        Show(std::clamp(_share + (isClosing ? -step : step), 0.0F, 1.0F));
    }

    void Show(float share) {
        _share = share;
        const float lift = _lift * share * share * (3 - 2 * share);
        const float way = lift - std::exchange(_shown, lift);
        if (way != 0 && Camera::ins) Camera::ins->Lift = Camera::ins->Lift + way;
    }

    FIELD(float, _lift) = 165;  // in canvas units
    Ref<Popup> _popup;
    float _share = 0;
    float _shown = 0;  // there may be others
};

COMPONENT(CameraLift);

}  // namespace game
