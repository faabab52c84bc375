#include "engine/text/LineBreaks.h"

#include <algorithm>
#include <limits>
#include <string_view>

#include "engine/text/Characters.h"
#include "engine/text/LineWords.h"

namespace engine {
namespace {

constexpr int ShortestLastLine = 3;

// What a way of breaking costs. Each of the first three outweighs all that follow. The others are
// measured against the unevenness of a line, which is the square of the share that it leaves empty.
constexpr double CutWord = 1e9;
constexpr double OneMoreLine = 1e6;
constexpr double ShortLastLine = 1e3;
constexpr double InsideWord = 1.5;
constexpr double BeforeParticle = 1;
constexpr double InsidePhrase = 0.4;
constexpr double BetweenNouns = 0.2;
constexpr double BetweenPhrases = 0.1;
constexpr double AfterComma = 0.05;

constexpr bool IsIn(char32_t code, std::u32string_view marks) {
    return marks.find(code) != marks.npos;
}

constexpr bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }
constexpr bool IsHangul(char32_t code) { return code >= U'가' && code <= U'힣'; }

using Letters = std::span<const SizedLetter>;

bool BeginsWith(Letters letters, std::u32string_view word) {
    return letters.size() >= word.size() &&
           std::ranges::equal(letters.first(word.size()), word, {}, &SizedLetter::Code);
}

// Words that lean on the one before, such as "during" in "5 seconds during".
bool LeansBack(Letters word) {
    constexpr std::u32string_view whole[] = {U"동안", U"이상", U"이하", U"후", U"뒤", U"때",
                                             U"중",   U"번",   U"개",   U"수", U"것", U"달성"};
    return std::ranges::any_of(whole, [&](std::u32string_view lean) {
        if (!BeginsWith(word, lean)) return false;
        return word.size() == lean.size() || !IsHangul(word[lean.size()].Code) ||
               IsIn(word[lean.size()].Code, U"은는이가을를에의마만꼴");
    });
}

// Korean phrases end in a particle or a verb, and what stands between them belongs together.
double CostAfterKorean(char32_t last, Letters next) {
    if (LeansBack(next)) return InsidePhrase;
    if (IsIn(last, U"은는이가을를에서로와과며면고게요다터지안")) return BetweenPhrases;
    return IsDigit(next[0].Code) ? InsidePhrase : BetweenNouns;  // "level 50"
}

double CostAfterBlank(char32_t last, Letters next) {
    const char32_t after = next[0].Code;
    const bool isAfterNumber = IsDigit(last) || last == '%';
    if (IsIn(last, U"+>") || (isAfterNumber && IsIn(after, U"+->"))) {
        return InsideWord;  // "20 -> 30", "(20 + 10)"
    }
    if (isAfterNumber && IsHangul(after)) return InsidePhrase;  // "a 5% chance"
    if (IsHangul(last)) return CostAfterKorean(last, next);
    return IsDigit(after) ? BetweenNouns : BetweenPhrases;
}

constexpr std::u32string_view Particles = U"はがをにでともへの";

// Japanese has no blanks, but its phrases mostly end in hiragana and begin with something else.
double CostAfterHiragana(Letters all, std::size_t next) {
    const char32_t before = all[next - 1].Code, after = all[next].Code;
    const char32_t first = next > 1 ? all[next - 2].Code : U' ';
    if (before == U'を') return BetweenPhrases;
    if (IsHiragana(after)) {
        const bool endsPhrase =
            IsIn(before, U"がに") || (IsIn(before, Particles) && !IsHiragana(first));
        const bool goesOn = IsIn(after, Particles) || IsIn(after, U"んらりるれろすした");
        return endsPhrase && !goesOn ? InsidePhrase : InsideWord;
    }
    if (IsIn(before, U"おご") && !IsHiragana(first)) return InsideWord;  // polite prefixes
    const bool isCompoundVerb = IsHan(first) && first != U'少' && IsHan(after) &&
                                IsIn(before, U"いきしちびみりぎえけせべめれげ");
    return isCompoundVerb ? InsidePhrase : BetweenPhrases;
}

// After a noun stands its particle, after a single character the ending of a verb.
double CostBeforeHiragana(Letters all, std::size_t next) {
    const bool isNoun = !IsHan(all[next - 1].Code) || (next > 1 && IsHan(all[next - 2].Code));
    const char32_t after = all[next].Code;
    const bool isParticle = IsIn(after, Particles) || (isNoun && IsIn(after, U"しさすだなまか"));
    return isParticle ? BeforeParticle : 2 * InsideWord;
}

bool BeginsForeignPart(Letters next) {
    return std::ranges::any_of(LineWords::Parts(),
                               [&](std::u32string_view part) { return BeginsWith(next, part); });
}

double CostOfBreak(Letters all, std::size_t next, bool isJapanese) {
    const char32_t before = all[next - 1].Code, after = all[next].Code;
    if (IsBlank(after) || IsClosingMark(after) || IsOpeningMark(before)) return 2 * CutWord;
    if (IsKatakana(before) && BeginsForeignPart(all.subspan(next))) return InsidePhrase;
    if (!MayBreakBetween(before, after)) return CutWord;
    const char32_t last = IsBlank(before) && next > 1 ? all[next - 2].Code : before;
    if (IsIn(last, U"!.?…。！．？")) return 0;
    if (IsIn(last, U",:;、・，：；")) return AfterComma;
    if (IsBlank(before)) return CostAfterBlank(last, all.subspan(next));
    if (IsOpeningMark(after)) return BetweenPhrases;
    if (IsHiragana(before)) return CostAfterHiragana(all, next);
    if (IsHiragana(after)) return CostBeforeHiragana(all, next);
    if (IsDigit(before)) return InsideWord;  // its counter
    if (IsDigit(after) || before == '%') return InsidePhrase;
    if (IsKatakana(before) != IsKatakana(after)) return BetweenNouns;
    if (isJapanese || LineWords::AreInOne(before, after)) return InsideWord;
    return before == U'的' ? BetweenNouns : InsidePhrase;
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
    const bool isJapanese = std::ranges::any_of(paragraph, [](const SizedLetter& letter) {
        return IsHiragana(letter.Code) || IsKatakana(letter.Code);
    });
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
        if (first > 0) best.Cost += CostOfBreak(paragraph, first, isJapanese);
    }
    ends.clear();
    for (std::size_t at = 0; at < count; at = ends.back()) ends.push_back(rests[at].LineEnd);
}

}  // namespace engine
