#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// Pixels that come onto a texture together: a baked file, or a letter.
struct Page {
    // Fills the pixels, row by row as red, green, blue and alpha with colours multiplied by alpha.
    // It is asked each time the page comes onto a texture.
    using Painter = std::function<void(std::uint8_t* pixels)>;

    int Width = 0;
    int Height = 0;
    Painter Paint;

    // Where it lies on the sheet, as long as that has this version.
    mutable int SheetVersion = 0;
    mutable int SheetX = 0;
    mutable int SheetY = 0;

    // Its pixels, if they were painted ahead of time. The texture takes them away.
    mutable std::vector<std::uint8_t> Painted{};

    std::vector<std::uint8_t> Pixels()
        const;  // one that cannot be read is reported and stays empty
};

// A rectangle of a page. It keeps its address while the game runs.
struct Picture {
    std::string_view Name;
    Box Area;  // in canvas units around its origin, y upwards

    const Page* Source = nullptr;
    int X = 0, Y = 0, Width = 0, Height = 0;  // in pixels of the page

    const Picture* CloseUp = nullptr;  // the same with twice the pixels, if that was baked
};

// A picture whose middle stretches while its corners keep their size.
struct Skin {
    const Picture* Look = nullptr;
    float Margin = 0;  // how far it reaches beyond its box, for shadows
    float Border = 0;  // side of a corner, with the margin
};

}  // namespace engine
