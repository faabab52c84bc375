#pragma once

#include <string_view>
#include <vector>

namespace engine {

// Where a language writes its words without blanks: the baking tool lists the Chinese words of the
// texts, and a game names what that misses, before the first text is laid out.
class LineWords {
public:
    // Further Chinese words, with blanks between them: no line should cut them.
    static bool Keep(std::string_view words);

    // Foreign words in Japanese that follow others without a mark, as in
    // ハイパーバフスキルダメージ: a line may end before them.
    static bool Part(std::vector<std::u32string_view> words);
    static const std::vector<std::u32string_view>& Parts();

    // Whether a line that ends between these two would cut a word, or part a particle from it.
    static bool AreInOne(char32_t before, char32_t after);
};

}  // namespace engine
