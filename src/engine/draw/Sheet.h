#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/draw/Picture.h"

namespace engine {

// The one texture from which a screen is drawn, but for the layers of a field. Pictures come onto
// it when they are first used; when it is full, those that nobody has drawn lately make room.
class Sheet {
public:
    // Null when there is no such picture.
    static const Picture* Find(std::string_view name);

    // For what the program draws itself, such as letters. `paint` fills the pixels, row by row as
    // red, green, blue and alpha with colours multiplied by alpha; it is asked again whenever the
    // picture has to come back onto the texture. The corner is that above left, seen from the
    // origin, in canvas units.
    using Paint = std::function<void(std::uint8_t* pixels)>;
    static const Picture& Add(int pixelsWide, int pixelsHigh, Vector2 corner, Paint paint);

    // Changes whenever pictures have moved on the texture: what holds their places is drawn anew.
    static int Version();
};

}  // namespace engine
