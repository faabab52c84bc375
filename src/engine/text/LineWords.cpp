#include "engine/text/LineWords.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/text/Characters.h"

namespace engine {

using Pair = std::pair<char32_t, char32_t>;

constexpr std::u32string_view ChineseParticles = U"的了們嗎呢吧喔";

static std::vector<Pair>& Pairs() {
    static std::vector<Pair> pairs;
    return pairs;
}

bool LineWords::Keep(std::u32string_view words) {
    for (std::size_t i = 1; i < words.size(); ++i) {
        if (!IsBlank(words[i - 1]) && !IsBlank(words[i])) {
            Pairs().emplace_back(words[i - 1], words[i]);
        }
    }
    std::ranges::sort(Pairs());
    return true;
}

static std::vector<std::u32string_view>& ForeignParts() {
    static std::vector<std::u32string_view> parts;
    return parts;
}

bool LineWords::Part(std::vector<std::u32string_view> words) {
    ForeignParts() = std::move(words);
    return true;
}

const std::vector<std::u32string_view>& LineWords::Parts() { return ForeignParts(); }

bool LineWords::AreInOne(char32_t before, char32_t after) {
    return ChineseParticles.find(after) != ChineseParticles.npos ||
           std::ranges::binary_search(Pairs(), Pair(before, after));
}

}  // namespace engine
