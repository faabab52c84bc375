#pragma once

#include "engine/ui/input/Touchable.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

// A stick that appears where a finger is drawn over its box.
class Joystick final : public Widget, public Touchable {
public:
    DESCRIBE(Joystick, Widget);
    FIELD(float, Radius) = 80;

    // Of a length up to 1, y upwards; zero when released.
    Vector2 Direction() const { return *_way * (1 / Radius); }

    void Draw(DrawList& out, const Matrix& place, Color tint) override;

    bool KeepsDrags() const override { return true; }
    bool IsBackdrop() const override { return true; }
    void OnPress(Vector2 point) override { _middle = point; }
    void OnDrag(Vector2 point) override;
    void OnRelease() override { _way = Vector2(); }

private:
    void OnDisable() override { OnRelease(); }

    Vector2 _middle;
    Property<Vector2> _way{this};
};

}  // namespace engine
