#include "engine/text/TextBlock.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/text/Characters.h"
#include "engine/text/Fonts.h"
#include "engine/text/LineBreaks.h"
#include "engine/time/Time.h"

namespace engine {

static constexpr float SmallestSize = 18;
static constexpr float Tolerance = 0.01F;

// Shares of a letter's size.
static constexpr float LineHeight = 1.25F;
static constexpr float BaseBelowMiddle = 0.35F;
static constexpr float LetterTop = 0.8F;
static constexpr float BounceHeight = 0.2F;
static constexpr float SmallLetter = 0.8F;

// 0 for left or top, 1 for right or bottom.
template <class Side>
static float ShareOf(Side side) {
    return static_cast<int>(side) / 2.0F;
}

void TextBlock::Lay(std::string_view text, const TextStyle& style, float width, float height) {
    static std::vector<MarkedLetter> marked;
    ReadMarkup(text, style.ReadsTags, marked);
    _style = style;
    _style.Size = std::max(style.Size, 1.0F);
    _letters.clear();
    _bounces = false;
    _pixelsPerUnit = 0;
    for (const MarkedLetter& letter : marked) {
        _letters.push_back({letter, &Fonts::Find(letter.Code == '\n' ? ' ' : letter.Code)});
        _bounces |= letter.Bounces;
        if (_letters.size() > 1)
            _letters.back().IsSmall = _letters.back().IsUnitBehind(_letters.end()[-2]);
    }
    const float smallest = style.ShrinksToFit ? std::min(_style.Size, SmallestSize) : _style.Size;
    for (float size = _style.Size;; size = std::max(std::ceil(size) - 1, smallest)) {
        const bool isLastTry = size <= smallest;
        Break(size, isLastTry || style.WrapsFirst ? width : 0);
        // The room above the first line and below the last may reach out of the box.
        const float inkHeight = _size.Y - (LineHeight - 1) * size;
        _fits = (width <= 0 || _size.X <= width + Tolerance) &&
                (height <= 0 || inkHeight <= height + Tolerance);
        if (_fits || isLastTry) break;
    }
    Align({width > 0 ? width : _size.X, height > 0 ? height : _size.Y});
}

// Places the letters from the upper left corner.
void TextBlock::Break(float size, float width) {
    _letterSize = size;
    for (Letter& letter : _letters) {
        letter.Size = letter.Marked.Size > 0 ? letter.Marked.Size * size / _style.Size : size;
        if (letter.IsSmall) letter.Size *= SmallLetter;
    }
    _size = {};
    _lineCount = 0;
    for (std::size_t first = 0; first < _letters.size();) {
        std::size_t end = first + 1;
        while (end < _letters.size() && _letters[end - 1].Marked.Code != '\n') ++end;
        AddParagraph(std::span(_letters).subspan(first, end - first), size, width);
        first = end;
    }
    if (_letters.empty() || _letters.back().Marked.Code == '\n') AddLine({}, size);
}

void TextBlock::AddParagraph(std::span<Letter> letters, float size, float width) {
    static std::vector<SizedLetter> sized;
    static std::vector<std::size_t> ends;
    sized.clear();
    float length = 0;
    for (const Letter& letter : letters) {
        sized.push_back({letter.Marked.Code == '\n' ? U' ' : letter.Marked.Code, letter.Advance()});
        length += letter.Advance();
    }
    if (width <= 0 || length <= width + Tolerance) return AddLine(letters, size);
    FindLineEnds(sized, width + Tolerance, ends);
    std::size_t first = 0;
    for (const std::size_t end : ends) {
        AddLine(letters.subspan(first, end - first), size);
        first = end;
    }
}

void TextBlock::AddLine(std::span<Letter> line, float sizeIfEmpty) {
    const float size = line.empty() ? sizeIfEmpty : std::ranges::max(line, {}, &Letter::Size).Size;
    const float middle = -_size.Y - LineHeight * size / 2;
    float x = 0;
    float lineWidth = 0;  // without the blanks at its end
    for (Letter& letter : line) {
        letter.Place = {x, middle - BaseBelowMiddle * size};
        x += letter.Advance();
        if (!IsBlank(letter.Marked.Code) && letter.Marked.Code != '\n') lineWidth = x;
    }
    const float shift = -lineWidth * ShareOf(_style.Align);
    for (Letter& letter : line) letter.Place.X += shift;
    _end = {x + shift, middle};
    _size = {std::max(_size.X, lineWidth), _size.Y + LineHeight * size};
    ++_lineCount;
}

void TextBlock::Align(Vector2 box) {
    const Vector2 shift{box.X * (ShareOf(_style.Align) - 0.5F),
                        box.Y / 2 - (box.Y - _size.Y) * ShareOf(_style.Vertical)};
    for (Letter& letter : _letters) letter.Place = letter.Place + shift;
    _end = _end + shift;
}

std::vector<std::u32string> TextBlock::Lines() const {
    std::vector<std::u32string> lines;
    for (std::size_t i = 0; i < _letters.size(); ++i) {
        if (i == 0 || _letters[i].Place.Y != _letters[i - 1].Place.Y) lines.emplace_back();
        lines.back() += _letters[i].Marked.Code;
    }
    return lines;
}

float TextBlock::Letter::Advance() const { return Shape->Advance * Size; }

// Of the units "I" and "O", and those that begin so: as large as the digits of "2.5I" and "10O"
// they would be read as a 1 and a 0.
bool TextBlock::Letter::IsUnitBehind(const Letter& before) const {
    const char32_t code = Marked.Code;
    const bool isBehindDigit = before.Marked.Code >= '0' && before.Marked.Code <= '9';
    return isBehindDigit ? code == 'I' || code == 'O'
                         : before.IsSmall && code >= 'A' && code <= 'Z';
}

void TextBlock::FindPictures() const {
    if (_pixelsPerUnit == Screen::PixelsPerUnit()) return;
    _pixelsPerUnit = Screen::PixelsPerUnit();
    for (const Letter& letter : _letters) {
        const float usual = 1 + 0.07F * letter.Size;
        const float outline = _style.Outline.A == 0     ? 0
                              : _style.OutlineWidth > 0 ? _style.OutlineWidth
                                                        : usual;
        letter.Pictures = &Fonts::PicturesOf(*letter.Shape, letter.Size * _pixelsPerUnit,
                                             outline * _pixelsPerUnit);
    }
}

// From the pixels of a letter's pictures to those of the screen. Unless the text is turned or
// stretched, they meet exactly and stay sharp.
Matrix TextBlock::PlaceOf(int index, const Matrix& place) const {
    const Letter& letter = _letters[index];
    Vector2 pen = letter.Place;
    if (letter.Marked.Bounces) {
        const double wave = std::sin(Time::RealNow() * 7 - index * 0.6);
        pen.Y += BounceHeight * letter.Size * static_cast<float>(std::max(wave, 0.0));
    }
    const float scale = 1 / _pixelsPerUnit;
    const Matrix result = place * Matrix{scale, 0, 0, scale, pen.X, pen.Y};
    const bool isPlain = result.XY == 0 && result.YX == 0 && std::abs(result.XX - 1) < 0.001F &&
                         std::abs(result.YY + 1) < 0.001F;
    return isPlain ? Matrix{1, 0, 0, -1, std::round(result.X), std::round(result.Y)} : result;
}

void TextBlock::DrawBody(DrawList& out, const Letter& letter, const Matrix& place,
                         Color tint) const {
    const Picture& body = letter.Pictures->Body;
    if (letter.Marked.Tint)
        return out.Add(body, place, Faded(*letter.Marked.Tint, _style.Tint.A) * tint);
    if (_style.LowerTint.A == 0) return out.Add(body, place, _style.Tint * tint);
    const auto colorAt = [&](float y) {
        const float share = std::clamp(y / (LetterTop * letter.Size * _pixelsPerUnit), 0.0F, 1.0F);
        return Mix(Faded(_style.LowerTint, _style.Tint.A), _style.Tint, share) * tint;
    };
    const Color above = colorAt(body.Area.Top);
    const Color below = colorAt(body.Area.Bottom);
    out.AddPart(body, DrawList::Whole, place, body.Area, {above, above, below, below});
}

// All outlines come first, so that none covers a neighbour.
void TextBlock::Draw(DrawList& out, const Matrix& place, Color tint, int letters) const {
    FindPictures();
    const int count = letters < 0 ? LetterCount() : std::min(letters, LetterCount());
    for (int i = 0; i < count && _style.Outline.A > 0; ++i) {
        const float alpha = tint.A * _style.Tint.A * _letters[i].Marked.Tint.value_or(White).A;
        // It shows through letters that fade, so it fades faster than they do.
        const Color color = _style.Outline * Color{tint.R, tint.G, tint.B, alpha * alpha};
        out.Add(_letters[i].Pictures->Outline, PlaceOf(i, place), color);
    }
    for (int i = 0; i < count; ++i) DrawBody(out, _letters[i], PlaceOf(i, place), tint);
}

}  // namespace engine
