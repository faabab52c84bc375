#pragma once

namespace engine {

// Chinese has neither blanks nor kana between its words. Whether a line that ends between these two
// would cut a common word, or part a particle from the word before it.
bool IsInsideChineseWord(char32_t before, char32_t after);

}  // namespace engine
