#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/text/Markup.h"
#include "engine/text/TextStyle.h"

namespace engine {

class DrawList;
struct Glyph;
struct GlyphPictures;

// A text with its letters in place. Laying out costs, drawing is cheap. Only drawing needs a
// display. After `Fonts::Version` has changed it must be laid out again.
class TextBlock {
public:
    // Sizes of 0 are open: the text takes the room it needs.
    void Lay(std::string_view text, const TextStyle& style, float width, float height);

    Vector2 Size() const { return _size; }  // of the text itself
    bool Fits() const { return _fits; }
    float LetterSize() const { return _letterSize; }  // to which it has shrunk
    int LineCount() const { return _lineCount; }
    std::vector<std::u32string> Lines() const;  // those that hold letters, with their line feeds
    int LetterCount() const { return static_cast<int>(_letters.size()); }
    bool IsAnimated() const { return _bounces; }  // must be drawn anew for each picture
    Vector2 End() const { return _end; }          // middle of a caret after the last letter

    // In a box of the size it was laid out for, around the origin. A typewriter shows only the
    // first letters; -1 is all.
    void Draw(DrawList& out, const Matrix& place, Color tint, int letters = -1) const;

private:
    struct Letter {
        MarkedLetter Marked;
        const Glyph* Shape = nullptr;
        bool IsSmall = false;
        float Size = 0;
        Vector2 Place{};  // on the base line
        mutable const GlyphPictures* Pictures = nullptr;

        float Advance() const;
        bool IsUnitBehind(const Letter& before) const;
    };

    void Break(float size, float width);
    void AddParagraph(std::span<Letter> letters, float size, float width);
    void AddLine(std::span<Letter> line, float sizeIfEmpty);
    void Align(Vector2 box);
    void FindPictures() const;
    Matrix PlaceOf(int index, const Matrix& place) const;
    void DrawBody(DrawList& out, const Letter& letter, const Matrix& place, Color tint) const;

    std::vector<Letter> _letters;
    TextStyle _style;
    Vector2 _size;
    Vector2 _end;
    float _letterSize = 0;
    int _lineCount = 0;
    bool _fits = true;
    bool _bounces = false;
    mutable float _pixelsPerUnit = 0;  // for which the pictures were found
};

}  // namespace engine
