#pragma once

#include <string_view>

#include "engine/base/Geometry.h"

namespace engine {

// A baked picture, measured in units of the canvas. It keeps its address while the game runs; its
// place on the texture may change between two frames.
struct Picture {
    std::string_view Name;
    Box Area;             // around its origin, y upwards
    bool IsGlow = false;  // light that is added to what lies behind it

    // Its corners on the texture, from 0 to 1, as long as it lies there.
    float Left = 0, Top = 0, Right = 0, Bottom = 0;
};

}  // namespace engine
