#include "game/dev/worth/Promise.h"

#include <algorithm>
#include <cmath>
#include <regex>
#include <vector>

#include "Prelude.h"
#include "engine/base/Text.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {
namespace {

struct Number {
    double Value;
    bool IsPercent;
};

std::string WithoutMarks(const std::string& text) {
    static const std::regex mark("<[^>]*>"), line("\\s*\n\\s*");
    return std::regex_replace(std::regex_replace(text, mark, ""), line, " / ");
}

// "1,234.5", and "12.3B" for so many millions.
std::vector<Number> NumbersOf(const std::string& text) {
    static const std::regex number(R"((\d[\d,]*(?:\.\d+)?)([A-Z])?(?![a-z])(%)?)");
    std::vector<Number> numbers;
    for (std::sregex_iterator one(text.begin(), text.end(), number), end; one != end; ++one) {
        double value = std::stod(ReplaceAll((*one)[1].str(), ",", ""));
        if ((*one)[2].matched) value *= std::pow(1000, (*one)[2].str().front() - 'A' + 1);
        numbers.push_back({value, (*one)[3].matched});
    }
    return numbers;
}

double ShareOf(const Number& from, const Number& to) {
    const double more = std::abs(to.Value - from.Value);
    if (to.IsPercent) return more / 100;
    return from.Value == 0 ? 1 : more / from.Value;
}

}  // namespace

Promise Promise::OfStat(std::string_view key, double from, double to) {
    Promise promise{.Text = WithoutMarks(Stat::GetStatName(key, to))};
    const double owned = HeroView::GetStats().GetPlainValue(key);
    const double whole = Contains(promise.Text, "%") ? 100 : std::max(owned, to);
    promise.Share = (to - from) / whole;
    return promise;
}

Promise Promise::OfTexts(const std::string& from, const std::string& to) {
    Promise promise{.Text = WithoutMarks(to)};
    std::vector<Number> before = NumbersOf(WithoutMarks(from));
    const std::vector<Number> after = NumbersOf(promise.Text);
    before.resize(after.size());
    for (std::size_t i = 0; i < after.size(); ++i)
        promise.Share = std::max(promise.Share, ShareOf(before[i], after[i]));
    return promise;
}

bool Promise::IsAboutPart() const {
    constexpr std::string_view Parts[] = {"Power Attack", "Skill", "Normal Attack",
                                          "Dagger",       "Bow",   "Ailing"};
    return std::ranges::any_of(Parts,
                               [this](std::string_view part) { return Contains(Text, part); });
}

}  // namespace game
