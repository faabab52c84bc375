#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// The least width and height on which a widget answers, however small it is drawn.
constexpr float LeastTouchSize = 80;

// A second base for components that take touches in the `Rect` of their object. Press, release and
// click arrive in this order at each of them. Points are in units from the middle of the box.
class Touchable {
public:
    virtual bool IsInteractable() const { return true; }  // if not, it still covers what is below
    virtual bool KeepsDrags() const { return false; }     // from scroll areas, and beyond its edges

    // A large area that gives way to the widgets near a finger, and has no least size.
    virtual bool IsBackdrop() const { return false; }

    virtual void OnPress(Vector2 /*point*/) {}
    virtual void OnDrag(Vector2 /*point*/) {}
    virtual void OnRelease() {}  // also when the finger leaves or begins to scroll
    virtual void OnClick() {}

protected:
    ~Touchable() = default;
};

}  // namespace engine
