#pragma once

#include "engine/base/Geometry.h"

// Libraries differ in the last bit of `std::sin` and the like, so the game's rules use these: with
// them, a seed plays the same game on every machine.
namespace engine {

float Sine(float radians);
float Cosine(float radians);
float AngleOf(Vector2 way);  // in degrees from the x axis

}  // namespace engine
