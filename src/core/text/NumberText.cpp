#include "core/text/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace game::Utils {

using namespace engine;

namespace {

constexpr int FirstWithCommas = 1000;
constexpr int FirstWithUnit = 10'000;
constexpr int LastWithoutUnitInFull = 100'000'000;

constexpr int Letters = 26;
constexpr int LastUnit = 390;  // "NZ"
constexpr int UsualDecimals = 2;

// The letters for 1000 to the power `unit`: "A" to "Z", then "AA" and so on.
std::string UnitLetters(int unit) {
    const auto letter = [](int index) { return static_cast<char>('A' + index); };
    if (unit <= Letters) return {letter(unit - 1)};
    return {letter((unit - 1) / Letters - 1), letter((unit - 1) % Letters)};
}

// For mantissa x 10^exponent, where the mantissa has at most six decimals. Beyond the last unit the
// number in front of it grows instead.
std::string WithUnit(double mantissa, int exponent, int decimals = UsualDecimals) {
    const int unit = std::min(exponent / 3, LastUnit);
    const int shift = exponent - unit * 3;
    const int zeros = std::max(shift - 6, 0);
    std::string text =
        FormatNumber(mantissa * std::pow(10.0, shift - zeros), Format("F{0}", decimals));
    if (text.ends_with(".00")) text.resize(text.size() - 3);
    return text.append(zeros, '0') + UnitLetters(unit);
}

struct EffectParts {
    std::string Total;
    std::string Base;
    std::string Bonus;
    char Sign = '+';
};

EffectText Compose(const EffectParts& parts, bool isColor) {
    const std::string bonus = std::string{' ', parts.Sign, ' '} + parts.Bonus;
    if (!isColor) return {parts.Total, Format("  ({0}{1})", parts.Base, bonus)};
    return {Format("<color=green>{0}</color>", parts.Total),
            Format("  <color=white>({0}<color=yellow>{1}</color>)</color>", parts.Base, bonus)};
}

EffectParts InLetters(double total, double base, double bonus, char sign = '+') {
    return {GetNumberByKMBT(total), GetNumberByKMBT(base), GetNumberByKMBT(bonus), sign};
}

EffectParts InThousands(double total, double base, double bonus, int digit) {
    return {GetThousandCommaText(total, digit), GetThousandCommaText(base, digit),
            GetThousandCommaText(bonus, digit)};
}

}  // namespace

static std::string Shortened(double value, int decimals) {
    if (std::isnan(value)) return "0";
    if (value < FirstWithCommas || std::isinf(value)) return FormatNumber(value, "0.###");
    if (value < FirstWithUnit) return GetThousandCommaText(value);

    // Rounding to seven digits may move the exponent: 999,999,999 is "1C".
    char text[24];
    char* end = std::to_chars(text, std::end(text), value, std::chars_format::scientific, 6).ptr;
    char* mark = std::find(text, end, 'e');
    return WithUnit(*ParseDouble({text, mark}), *ParseInt({mark + 1, end}), decimals);
}

std::string GetNumberByKMBT(double value) { return Shortened(value, UsualDecimals); }

std::pair<std::string, std::string> GetStepByKMBT(double now, double next) {
    constexpr int MostDecimals = 4;
    int decimals = UsualDecimals;
    while (now != next && decimals < MostDecimals &&
           Shortened(now, decimals) == Shortened(next, decimals)) {
        ++decimals;
    }
    return {Shortened(now, decimals), Shortened(next, decimals)};
}

std::string GetNumberByKMBTBig(const BigInt& value) {
    if (value < FirstWithCommas) return value.ToText();
    if (value < FirstWithUnit) return GetThousandCommaBigText(value);

    const auto [digits, count] = value.Leading(6);
    return WithUnit(*ParseDouble(ToText(digits).insert(1, ".")), count - 1);
}

std::string GetThousandCommaText(double value, int digit) {
    if (!(value > 0)) return "0";
    if (value > LastWithoutUnitInFull) return GetNumberByKMBT(value);
    return FormatNumber(value, "#,##0." + std::string(std::max(digit, 0), '#'));
}

std::string GetThousandCommaBigText(const BigInt& value) {
    if (value <= 0) return "0";
    return value > LastWithoutUnitInFull ? GetNumberByKMBTBig(value) : FormatNumber(value, "N0");
}

float GetBigIntToRate(const BigInt& part, const BigInt& total) {
    return total == 0 ? 0 : static_cast<float>((part * 100 / total).ToInt()) * 0.01f;
}

EffectText GetAddPerEffectValueToString(double basicValue, double addPer, bool isColor) {
    const double bonus = basicValue * addPer / 100;
    return Compose(InLetters(basicValue + bonus, RoundEven(basicValue, 1), RoundEven(bonus, 1)),
                   isColor);
}

EffectText GetAddPerEffectValueToThousandCommaString(double basicValue, double addPer, bool isColor,
                                                     int digit) {
    const double base = RoundEven(basicValue, digit);
    const double bonus = RoundEven(base * addPer / 100, digit);
    return Compose(InThousands(base + bonus, base, bonus, digit), isColor);
}

EffectText GetAddPlusEffectValueToString(double basicValue, double addValue, bool isColor) {
    return Compose(InLetters(basicValue + addValue, basicValue, addValue), isColor);
}

EffectText GetAddMulEffectValueToString(double basicValue, double addMul, bool isColor) {
    return GetAddPlusEffectValueToString(basicValue, basicValue * addMul, isColor);
}

EffectText GetAddMulEffectValueToThousandCommaString(double basicValue, double wholeMul,
                                                     bool isColor) {
    const double total = basicValue * wholeMul;
    return Compose(InThousands(total, basicValue, total - basicValue, 0), isColor);
}

EffectText GetMinusEffectValueToString(double basicValue, double minusValue, bool isColor) {
    const bool isUsedUp = basicValue - minusValue <= 0;
    const double total = isUsedUp ? 1 : basicValue - minusValue;
    const double taken = isUsedUp ? basicValue - 1 : minusValue;
    return Compose(InLetters(total, RoundEven(basicValue, 1), RoundEven(taken, 1), '-'), isColor);
}

EffectText GetSkillRuneValueToString(std::span<const double> values, double addPer,
                                     int gradeSSCnt) {
    const bool isActive = gradeSSCnt > 1;
    const std::size_t index = isActive ? gradeSSCnt - 2 : 0;
    return GetAddPerEffectValueToString(index < values.size() ? values[index] : 0, addPer,
                                        isActive);
}

}  // namespace game::Utils
