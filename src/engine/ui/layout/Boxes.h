#pragma once

#include <algorithm>

#include "engine/base/Geometry.h"

namespace engine {

inline Box BoxAround(Vector2 middle, Vector2 size) {
    return {middle.X - size.X / 2, middle.Y - size.Y / 2, middle.X + size.X / 2,
            middle.Y + size.Y / 2};
}
inline Vector2 MiddleOf(Box box) {
    return {(box.Left + box.Right) / 2, (box.Bottom + box.Top) / 2};
}
inline Vector2 SizeOf(Box box) { return {box.Width(), box.Height()}; }

// Here a box may also hold the widths of four edges.
inline Vector2 SumOf(Box edges) { return {edges.Left + edges.Right, edges.Top + edges.Bottom}; }
inline Box Shrunk(Box box, Box edges) {
    return {box.Left + edges.Left, box.Bottom + edges.Bottom, box.Right - edges.Right,
            box.Top - edges.Top};
}

// By more than a unit, so that boxes that only touch do not count.
inline bool Overlap(Box a, Box b) {
    return std::min(a.Right, b.Right) - std::max(a.Left, b.Left) > 1 &&
           std::min(a.Top, b.Top) - std::max(a.Bottom, b.Bottom) > 1;
}

// From its left edge to a share of its width.
inline Box LeftPart(Box box, float share) {
    box.Right = box.Left + box.Width() * std::clamp(share, 0.0F, 1.0F);
    return box;
}

// The upright box through two opposite corners of a box in another place.
inline Box Placed(const Matrix& place, Box box) {
    const Vector2 a = place * Vector2{box.Left, box.Bottom};
    const Vector2 b = place * Vector2{box.Right, box.Top};
    return {std::min(a.X, b.X), std::min(a.Y, b.Y), std::max(a.X, b.X), std::max(a.Y, b.Y)};
}

}  // namespace engine
