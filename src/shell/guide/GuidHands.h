#pragma once

#include "Prelude.h"

namespace engine {
class Rect;
}

namespace game {

// The hand that shows the next control on the guide mission's path.
class GuidHands : public Component {
public:
    DESCRIBE(GuidHands);

    // The widget to touch next, even before the hand has got there; null while nothing is pointed
    // at. The same with and without a display.
    static GameObject* Target();

private:
    FIELD(Ref<GameObject>, _go);
    FIELD(Ref<GameObject>, _goCorner);
    FIELD(Ref<GameObject>, _goFinger);
    FIELD(Ref<Rect>, _rtRing);  // frames the control

    void OnCreate() override;
    void OnLateUpdate() override;
    void Beckon();
};

}  // namespace game
