#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace engine {

struct SizedLetter {
    char32_t Code;
    float Advance;
};

// Where the lines of a paragraph end: as few as the language allows, of about equal length, and
// between phrases rather than inside them. A word that is longer than a line is cut.
void FindLineEnds(std::span<const SizedLetter> paragraph, float width,
                  std::vector<std::size_t>& ends);

}  // namespace engine
