#pragma once

#include <optional>

#include "engine/base/Geometry.h"

namespace engine {

// A turned box with round corners, in the world. A circle has no sides, a plain box no radius.
struct Shape {
    Vector2 Centre;
    float Radius = 0;
    Vector2 HalfSize{};
    Vector2 Right{1, 0};
    float ConeCosine = -1;  // above -1, only what lies within this angle of "up" belongs to it

    struct Gap {
        float Distance;  // below 0 inside
        Vector2 Away;    // the shortest way out, of length 1
    };
    Gap GapTo(Vector2 point) const;

    bool Touches(Vector2 centre, float radius) const;

    // Where a circle that moves along a direction of length 1 first touches it.
    std::optional<float> Meet(Vector2 start, float radius, Vector2 direction, float length) const;

private:
    Vector2 Up() const { return {-Right.Y, Right.X}; }
    Vector2 ToOwnAxes(Vector2 way) const { return {Dot(way, Right), Dot(way, Up())}; }
};

}  // namespace engine
