#include "engine/base/Angles.h"

#include <cmath>
#include <numbers>

namespace engine {

// Rounding to a float takes away the bits in which the results for a double differ.

float Sine(float radians) { return static_cast<float>(std::sin(double{radians})); }

float Cosine(float radians) { return static_cast<float>(std::cos(double{radians})); }

float AngleOf(Vector2 way) {
    return static_cast<float>(std::atan2(double{way.Y}, double{way.X}) * 180 / std::numbers::pi);
}

}  // namespace engine
