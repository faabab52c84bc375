#include "engine/physics/Shape.h"

#include <algorithm>
#include <limits>

namespace engine {

constexpr float Never = std::numeric_limits<float>::infinity();

Shape::Gap Shape::GapTo(Vector2 point) const {
    const Vector2 own = ToOwnAxes(point - Centre);
    const Vector2 beyond{std::abs(own.X) - HalfSize.X, std::abs(own.Y) - HalfSize.Y};
    Vector2 away = beyond.X >= beyond.Y ? Vector2{1, 0} : Vector2{0, 1};
    float distance = std::max(beyond.X, beyond.Y);
    if (beyond.X > 0 && beyond.Y > 0) {
        distance = Length(beyond);
        if (distance > 0) away = beyond * (1 / distance);
    }
    return {distance - Radius,
            Right * std::copysign(away.X, own.X) + Up() * std::copysign(away.Y, own.Y)};
}

bool Shape::Touches(Vector2 centre, float radius) const {
    if (HalfSize != Vector2{}) return GapTo(centre).Distance <= radius;
    const Vector2 way = centre - Centre;
    const float reach = Radius + radius;
    if (Dot(way, way) > reach * reach) return false;
    if (ConeCosine <= -1) return true;
    const Vector2 own = ToOwnAxes(way);
    if (own.Y >= ConeCosine * Length(own)) return true;
    const Vector2 edge{std::copysign(std::sqrt(1 - ConeCosine * ConeCosine), own.X), ConeCosine};
    return Distance(own, edge * std::clamp(Dot(own, edge), 0.0F, Radius)) <= radius;
}

static float WayToBox(Vector2 start, Vector2 direction, Vector2 halfSize) {
    float first = 0;
    float last = Never;
    for (const auto axis : {&Vector2::X, &Vector2::Y}) {
        if (direction.*axis == 0) {
            if (std::abs(start.*axis) > halfSize.*axis) return Never;
            continue;
        }
        const float a = (-halfSize.*axis - start.*axis) / direction.*axis;
        const float b = (halfSize.*axis - start.*axis) / direction.*axis;
        first = std::max(first, std::min(a, b));
        last = std::min(last, std::max(a, b));
    }
    return first <= last ? first : Never;
}

static float WayToCircle(Vector2 start, Vector2 direction, float radius) {
    const float nearest = -Dot(start, direction);
    const float inside = radius * radius - (Dot(start, start) - nearest * nearest);
    return nearest < 0 || inside < 0 ? Never : std::max(nearest - std::sqrt(inside), 0.0F);
}

// Grown by the circle's radius, the shape is two boxes and four circles, and the circle a point.
std::optional<float> Shape::Meet(Vector2 start, float radius, Vector2 direction,
                                 float length) const {
    const float gap = GapTo(start).Distance - radius;
    if (gap <= 0) return 0;
    if (gap > length) return std::nullopt;
    const Vector2 from = ToOwnAxes(start - Centre);
    const Vector2 along = ToOwnAxes(direction);
    const float round = Radius + radius;
    float way = std::min(WayToBox(from, along, HalfSize + Vector2{round, 0}),
                         WayToBox(from, along, HalfSize + Vector2{0, round}));
    for (const float x : {-HalfSize.X, HalfSize.X}) {
        for (const float y : {-HalfSize.Y, HalfSize.Y}) {
            way = std::min(way, WayToCircle(from - Vector2{x, y}, along, round));
        }
    }
    return way <= length ? std::optional(way) : std::nullopt;
}

}  // namespace engine
