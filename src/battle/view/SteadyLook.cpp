#include <cmath>

#include "battle/Entity.h"
#include "core/KxEventHandler.h"
#include "engine/device/Application.h"
#include "engine/time/Time.h"

namespace game {

// On a hero's figure. He looks at the nearest opponent, which in a crowd may be another one for a
// moment only. He is seen to turn when that lasts, or when he strikes.
class SteadyLook : public Component {
public:
    DESCRIBE(SteadyLook);

private:
    static constexpr float Glance = 0.12F;  // seconds

    void OnCreate() override {
        _hero = GetGameObject().GetComponentInParent<Entity>();
        KxEventHandler::CallHeroAttack.Add(this, [this](const Entity* hero, auto&&...) {
            if (hero == _hero.Get()) _seconds = Glance;
        });
    }

    void OnLateUpdate() override {
        if (Application::IsHeadless) return;
        const int direction = _hero->GetDirection();
        const bool isFighting = _hero->GetState() == eState::Attack;
        if (!isFighting || direction == _shown || _seconds >= Glance) {
            _shown = direction;
            _seconds = 0;
        } else {
            _seconds += static_cast<float>(Time::Delta());
        }
        Vector3 scale = GetGameObject().Scale;
        scale.X = std::copysign(scale.X, _shown == direction ? 1.0F : -1.0F);
        if (scale.X != GetGameObject().Scale->X) GetGameObject().Scale = scale;
    }

    Ref<Entity> _hero;
    int _shown = 1;
    float _seconds = 0;  // for which he has looked to the other side
};
COMPONENT(SteadyLook);

}  // namespace game
