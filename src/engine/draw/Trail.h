#pragma once

#include <vector>

#include "engine/draw/Visual.h"

namespace engine {

// A ribbon in the world along the way that its object has lately gone.
class Trail : public Visual {
public:
    DESCRIBE(Trail, Visual);
    FIELD(Color, StartColor) = White;  // at the object
    FIELD(Color, EndColor) = {1, 1, 1, 0};
    FIELD(float, Width) = 16;  // in canvas units at the object; it ends in a point
    FIELD(float, Seconds) = 0.2F;

    void Clear() { _marks.clear(); }
    void Draw(DrawList& out, const Matrix& place, Color tint) override;

private:
    struct Mark {
        Vector2 Place;
        double Time;
    };

    void OnDisable() override { Clear(); }
    void NotePlace();

    std::vector<Mark> _marks;  // the oldest first; noted when it is drawn
};

}  // namespace engine
