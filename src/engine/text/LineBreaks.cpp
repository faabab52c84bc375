#include "engine/text/LineBreaks.h"

#include <limits>

#include "engine/text/Characters.h"

namespace engine {
namespace {

constexpr int ShortestLastLine = 3;

// What a way of breaking costs. Each of the first three outweighs all that follow. The others are
// measured against the unevenness of a line, which is the square of the share that it leaves empty.
constexpr double CutWord = 1e9;
constexpr double OneMoreLine = 1e6;
constexpr double ShortLastLine = 1e3;
constexpr double InsidePhrase = 0.4;
constexpr double BeforeNumber = 0.2;
constexpr double InsideSentence = 0.05;

constexpr bool EndsClause(char32_t code) {
    return std::u32string_view(U"!,.:;?…、。・！），：；？」』").find(code) !=
           std::string_view::npos;
}

// Japanese has no blanks, but its phrases mostly end in hiragana and begin with something else.
double CostOfBreak(std::span<const SizedLetter> letters, std::size_t next) {
    const char32_t before = letters[next - 1].Code, after = letters[next].Code;
    if (IsBlank(after) || IsClosingMark(after) || IsOpeningMark(before)) return 2 * CutWord;
    if (!MayBreakBetween(before, after)) return CutWord;
    if (EndsClause(IsBlank(before) && next > 1 ? letters[next - 2].Code : before)) return 0;
    if (IsBlank(before)) return after >= '0' && after <= '9' ? BeforeNumber : InsideSentence;
    if (IsOpeningMark(after) || before == U'を' || (IsHiragana(before) && !IsHiragana(after))) {
        return InsideSentence;
    }
    return IsKatakana(before) != IsKatakana(after) && !IsHiragana(after) ? InsidePhrase / 2
                                                                         : InsidePhrase;
}

// The best way to break all from one letter on.
struct Rest {
    double Cost = std::numeric_limits<double>::infinity();
    std::size_t LineEnd = 0;
};

}  // namespace

void FindLineEnds(std::span<const SizedLetter> paragraph, float width,
                  std::vector<std::size_t>& ends) {
    const std::size_t count = paragraph.size();
    static std::vector<Rest> rests;
    rests.assign(count + 1, {});
    rests[count].Cost = 0;
    for (std::size_t first = count; first-- > 0;) {
        Rest& best = rests[first];
        float x = 0, used = 0;
        int seen = 0;
        for (std::size_t end = first + 1; end <= count; ++end) {
            x += paragraph[end - 1].Advance;
            if (!IsBlank(paragraph[end - 1].Code)) {
                if (x > width && end > first + 1) break;
                used = x;
                ++seen;
            }
            const double empty = 1 - used / width;
            double cost = OneMoreLine + empty * empty + rests[end].Cost;
            if (end == count && seen < ShortestLastLine) cost += ShortLastLine;
            if (cost <= best.Cost) best = {cost, end};
        }
        if (first > 0) best.Cost += CostOfBreak(paragraph, first);
    }
    ends.clear();
    for (std::size_t at = 0; at < count; at = ends.back()) ends.push_back(rests[at].LineEnd);
}

}  // namespace engine
