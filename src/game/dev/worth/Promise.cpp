/*
 * Turns what a text or a stat says into one share of what the hero has, so that unlike promises
 * can be compared. OfTexts strips the markup, reads the numbers of both levels, pairs them by
 * position and keeps the largest share, which it then corrects for chance and for wording. OfStat
 * works from the values themselves and takes just the wording from the text. IsVague and
 * IsAboutAll judge the finished promise.
 */
#include "game/dev/worth/Promise.h"

#include <algorithm>
#include <cmath>
#include <regex>
#include <vector>

#include "Prelude.h"
#include "battle/Entity.h"
#include "battle/KxEntity.h"
#include "core/Constants.h"
#include "engine/base/Text.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {
namespace {

// A bonus is never vague, and a chance is always both a percentage and vague. The default, a plain
// 0, stands in for a number that the earlier text lacks.
struct Number {
    double Value = 0;
    bool IsPercent = false;
    bool IsBonus = false;   // "+20%"
    bool IsFactor = false;  // "x1.5"
    bool IsChance = false;  // "20% chance"
    bool IsVague = false;   // likewise, and "below 30% HP", "Size +30%"
};

std::string WithoutMarks(const std::string& text) {
    static const std::regex mark("<[^>]*>");
    static const std::regex line("\\s*\n\\s*");
    return std::regex_replace(std::regex_replace(text, mark, ""), line, " / ");
}

// "1,234.5", and "12.3B" for so many millions.
std::vector<Number> NumbersOf(const std::string& text) {
    static const std::regex number(
        R"(((?:[Ss]ize|[Rr]ange|[Tt]ime|[Dd]uration|[Cc]hance|speed|boost)[a-z ]* )?([-+x]?)(\d[\d,]*(?:\.\d+)?))"
        R"(([A-Z](?![A-Za-z]))?(%)?( chance| HP| of max HP)?)");
    std::vector<Number> numbers;
    for (std::sregex_iterator one(text.begin(), text.end(), number), end; one != end; ++one) {
        double value = std::stod(ReplaceAll((*one)[3].str(), ",", ""));
        // The letter counts thousands from A = 1, so 12.3B is 12.3 * 1000^2, or 12.3 million.
        if ((*one)[4].matched) value *= std::pow(1000, (*one)[4].str().front() - 'A' + 1);
        const std::string sign = (*one)[2].str();
        const bool isPercent = (*one)[5].matched;
        const bool isChance = isPercent && (*one)[6] == " chance";
        const bool isVague = (*one)[1].matched || (isPercent && (*one)[6].matched);
        numbers.push_back({.Value = value,
                           .IsPercent = isPercent,
                           .IsBonus = isPercent && !sign.empty() && !isVague,
                           .IsFactor = sign == "x",
                           .IsChance = isChance,
                           .IsVague = isVague});
    }
    return numbers;
}

double ShareOf(const Number& from, const Number& to) {
    // Bonuses add to a base of 100: from +20% to +44% is 24 / 120 = 0.2.
    if (to.IsBonus) return std::abs(to.Value - from.Value) / (100 + from.Value);
    if (to.IsVague || !(to.IsPercent || to.IsFactor))
        return Promise::Vague * std::abs(to.Value - from.Value) / to.Value;
    if (from.Value > 0) return std::abs(to.Value - from.Value) / from.Value;
    // From nothing, x1.5 gives 0.5 and 30% gives 0.3.
    return to.IsFactor ? to.Value - 1 : to.Value / 100;
}

// Texts such as "Card Leader Effect +20%" speak of what other things give, which may be little.
bool IsAboutOtherBonuses(const std::string& text) {
    static const std::regex others("Effect \\+|All Stats \\+|base stat \\+");
    return std::regex_search(text, others);
}

// Some things count what lies beyond a limit, and are bought for the time after it.
bool IsReached(const std::string& text) {
    const Entity* hero = KxEntity::GetHero();
    if (Contains(text, "over the cap"))
        return hero->GetAttackSpeedValue() > Utils::Shared().ATTACK_SPEED_OVER_RIMIT;
    return !Contains(text, "over 100%") || hero->GetCriticalPer({}) > 100;
}

}  // namespace

Promise Promise::OfStat(std::string_view key, double from, double to) {
    Promise promise{.Text = WithoutMarks(Stat::GetStatName(key, to)), .IsStat = true};
    const double owned = HeroView::GetStats().GetPlainValue(key);
    // A plain stat is measured against the larger of what is owned and what is promised, so a
    // first step from 0 comes to 1 at most.
    const double whole = Contains(promise.Text, "%") ? 100 + from : std::max(owned, to);
    promise.Share = (to - from) / whole;
    if (IsAboutOtherBonuses(promise.Text)) promise.Share = std::min(promise.Share, Vague);
    return promise;
}

// Of several numbers a bonus is what counts: the others say when, how long, and how seldom.
Promise Promise::OfTexts(const std::string& from, const std::string& to) {
    Promise promise{.Text = WithoutMarks(to)};
    std::vector<Number> before = NumbersOf(WithoutMarks(from));
    const std::vector<Number> after = NumbersOf(promise.Text);
    // Missing numbers become zeros and surplus ones are dropped, so that both lists can share an
    // index.
    before.resize(after.size());
    const bool hasBonus = std::ranges::any_of(after, &Number::IsBonus);
    for (std::size_t i = 0; i < after.size() && IsReached(promise.Text); ++i) {
        if (after[i].IsBonus == hasBonus)
            promise.Share = std::max(promise.Share, ShareOf(before[i], after[i]));
    }
    // "20% chance of +50% damage" has a share of 0.5 from its bonus, which the chance cuts to 0.1.
    // The floor keeps a rare effect from sinking below Vague.
    for (const Number& number : after) {
        if (number.IsChance && promise.Share > Vague)
            promise.Share = std::max(promise.Share * number.Value / 100, Vague);
    }
    // That of awakening comes to hundreds.
    if (Contains(promise.Text, "Attack Multiplier +"))
        promise.Share = after.front().Value / std::max(HeroView::GetStats().damage_multiply, 1.0);
    if (IsAboutOtherBonuses(promise.Text)) promise.Share = std::min(promise.Share, Vague);
    // Comes last, since the floor above would lift so small a share again.
    if (Contains(promise.Text, "plain damage")) promise.Share = std::min(promise.Share, Any);
    return promise;
}

// The slack of 1 % lets a share that was capped at Vague itself still count as vague.
bool Promise::IsVague() const { return Share < 1.01 * Vague || Contains(Text, "chance"); }

bool Promise::IsAboutAll() const {
    static const std::regex general(
        R"((Attack|Damage|Damage Up|Critical Damage|Critical Rate|Accuracy|HP)( to \w+)? \+)");
    // Needed because the first pattern also finds "Attack +" within "Normal Attack +".
    static const std::regex part("Power Attack|Skill|Normal Attack|Dagger|Bow|Ailing|over time");
    return std::regex_search(Text, general) && !std::regex_search(Text, part);
}

}  // namespace game
