#pragma once

#include "engine/draw/Picture.h"

namespace engine {

// Whose forms the characters take that Korean, Japanese and Chinese share.
enum class eScript { Korean, Japanese, TraditionalChinese };

// A character of one of the fonts, of no particular size.
struct Glyph {
    int Face = 0;
    unsigned Index = 0;
    float Advance = 0;  // at a size of 1
};

// White, measured in pixels from the pen. Without a source where there is nothing to see.
struct GlyphPictures {
    Picture Body;
    Picture Outline;
};

// The letters of all languages. Opening the large font of a script takes as long as a frame, so it
// is done in the background as soon as the script is chosen. Answers stay valid for ever.
class Fonts {
public:
    static void SetScript(eScript script);
    static int Version();  // changes with the script

    static const Glyph& Find(char32_t code);
    static const GlyphPictures& PicturesOf(const Glyph& glyph, float pixels, float outlinePixels);
};

}  // namespace engine
