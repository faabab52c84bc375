#pragma once

#include "Prelude.h"

namespace engine {
class Sprite;
}

namespace game {

// A strip on the ground that says where something will pass.
class DangerLane : public Component {
public:
    DESCRIBE(DangerLane);

    // From the pool, as far as the next wall. It fills in the seconds until that something sets
    // out, and stays until it is returned. Null when there is none to be had.
    static DangerLane* Show(Vector3 start, Vector3 direction, float width, float seconds);
    void Return();

private:
    void Stretch(float length, float width, float seconds);

    FIELD(Ref<Sprite>, _strip);
    FIELD(Ref<Sprite>, _filling);
};

}  // namespace game
