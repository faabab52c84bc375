#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/text/TextStyle.h"

namespace engine {

class DrawList;

// A text with its letters in place. Laying out costs, drawing is cheap.
class TextBlock {
public:
    // Sizes of 0 are open: the text takes the room it needs.
    void Lay(std::string_view text, const TextStyle& style, float width, float height);

    Vector2 Size() const { return _size; }
    int LetterCount() const;

    // In a box of the size it was laid out for, around the origin. A typewriter shows only the
    // first letters; -1 is all.
    void Draw(DrawList& out, const Matrix& place, Color tint, int letters = -1) const;

private:
    struct Letter;  // a picture on the texture with its place and colour

    std::vector<Letter> _letters;
    Vector2 _size;
};

}  // namespace engine
