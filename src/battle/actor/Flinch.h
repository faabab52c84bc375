#pragma once

#include "Prelude.h"

namespace engine {
class Figure;
}

namespace game {

// Lets the figure on its object flash, wince and bounce like jelly when it is hit. Only the picture
// changes, and it is switched on only while it does.
class Flinch : public Component {
public:
    // Those who are hit all the time are `isSturdy`, and make less of it and keep their pose.
    void Begin(bool isCritical, bool isSturdy);

private:
    void OnUpdate() override;
    void OnDisable() override;
    void Show();

    Ref<Figure> _figure;
    float _strength = 0;
    float _seconds = 0;
    bool _winces = false;
};

}  // namespace game
