/*
 * Computes angles between two places and random positions around a middle. The angle functions
 * work in degrees and end in GetNormalizedAngle; the random ones draw x and y separately, so their
 * areas are rectangles. Where a nearest distance is given, ToEitherSide keeps that much clear on
 * both sides.
 */
#include "core/scene/Places.h"

#include <cmath>

#include "engine/base/Angles.h"
#include "engine/base/Random.h"

namespace game {

constexpr float FullTurn = 360;
constexpr float Up = 90;

float Utils::GetNormalizedAngle(float angle) {
    if (!std::isfinite(angle)) return 0;
    const float rest = std::fmod(angle, FullTurn);
    // Negative angles are lifted by a turn, so -90 gives 270. A positive full turn stays 360 and
    // does not become 0: 360 and 720 both give 360, while 0 gives 0.
    return rest < 0 || (rest == 0 && angle > 0) ? rest + FullTurn : rest;
}

float Utils::GetZangleFromTwoPosition(Vector3 from, Vector3 to, float addRotate) {
    // Taking off Up makes straight up the zero direction: a target right above gives 0, and one to
    // the right gives -90, which becomes 270.
    return GetNormalizedAngle(AngleOf(Flat(to - from)) - (addRotate + Up));
}

float Utils::GetYangleFromTwoPosition(Vector3 from, Vector3 to) {
    // Z takes the place of Y, so the same calculation serves the ground plane.
    return GetZangleFromTwoPosition({from.X, from.Z}, {to.X, to.Z});
}

float Utils::GetAngleFromTwoPosition(Vector3 from, Vector3 to, AXIS axisMove) {
    return axisMove == AXIS::X_AND_Z ? GetYangleFromTwoPosition(from, to)
                                     : GetZangleFromTwoPosition(from, to);
}

static float ToEitherSide(float nearest, float farthest) {
    const float distance = Random::Range(nearest, farthest);
    // The integer draw gives 0 or 1, an even choice of side. A range of 2 to 5 thus lands in -5 to
    // -2 or in 2 to 5.
    return Random::Range(0, 2) == 1 ? -distance : distance;
}

// In braces the draws keep their order: x, then y.
Vector3 Utils::GetRandomPos(float minRangeX, float rangeX, float minRangeY, float rangeY) {
    return {ToEitherSide(minRangeX, rangeX), ToEitherSide(minRangeY, rangeY), 1};
}

Vector3 Utils::GetRandomPos(const GameObject& middle, float minRangeX, float rangeX,
                            float minRangeY, float rangeY) {
    return middle.WorldPosition() +
           Vector3{ToEitherSide(minRangeX, rangeX), ToEitherSide(minRangeY, rangeY)};
}

Vector3 Utils::GetRandomPos(const GameObject& middle, float rangeX, float rangeY) {
    // Unlike the overload above, this one leaves no gap and can land on the middle itself.
    return middle.WorldPosition() +
           Vector3{Random::Range(-rangeX, rangeX), Random::Range(-rangeY, rangeY)};
}

Vector3 Utils::GetRandomPos(const GameObject& middle, float range) {
    // A square and not a circle: with a range of 2, a corner is about 2.8 away.
    return GetRandomPos(middle, range, range);
}

}  // namespace game
