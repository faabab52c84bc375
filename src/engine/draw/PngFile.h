#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A picture file of a known size. Pixels are red, green, blue and alpha, row by row.
struct PngFile {
    struct Rectangle {
        int X, Y, Width, Height;
    };

    std::string Path;
    int Width = 0;
    int Height = 0;
    // Light that is added to what lies behind it: it is read with an alpha of 0.
    std::vector<Rectangle> Glows{};

    // With colours multiplied by alpha. Throws a DataError for a broken file or another size.
    void Read(std::uint8_t* pixels) const;
    void Write(const std::uint8_t* pixels) const;
};

}  // namespace engine
