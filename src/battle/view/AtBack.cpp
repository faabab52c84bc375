#include <algorithm>
#include <cmath>

#include "battle/Entity.h"
#include "engine/device/Application.h"
#include "engine/time/Time.h"

namespace game {

// On a picture that goes along with an actor: it keeps behind his back, where it hides none of his
// blows, and glides over when he turns.
class AtBack : public Component {
public:
    DESCRIBE(AtBack);

private:
    static constexpr float Gliding = 10;  // of the way, so much is made up in a second

    void OnCreate() override {
        _actor = GetGameObject().GetComponentInParent<Entity>();
        _distance = std::abs(GetGameObject().Position->X);
    }

    void OnEnable() override { Move(1); }

    void OnLateUpdate() override {
        if (Application::IsHeadless) return;
        Move(std::min(Gliding * static_cast<float>(Time::Delta()), 1.0F));
    }

    void Move(float share) {
        Vector3 place = GetGameObject().Position;
        const float home = _distance * static_cast<float>(-_actor->GetDirection());
        if (place.X == home) return;
        place.X = std::lerp(place.X, home, share);
        GetGameObject().Position = place;
    }

    Ref<Entity> _actor;
    float _distance = 0;
};
COMPONENT(AtBack);

}  // namespace game
