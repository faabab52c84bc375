#pragma once

#include <string_view>

namespace engine {

// Chinese has neither blanks nor kana between its words, so a game names those that it uses.
class LineWords {
public:
    // Words with blanks between them; before the first text is laid out.
    static bool Keep(std::u32string_view words);

    // Whether a line that ends between these two would cut a word, or part a particle from it.
    static bool AreInOne(char32_t before, char32_t after);
};

}  // namespace engine
