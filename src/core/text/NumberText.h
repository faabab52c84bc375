#pragma once

#include <span>
#include <string>
#include <utility>

#include "engine/base/BigInt.h"

// Numbers as the player reads them.
namespace game::Utils {

// "12.346", "1,234", and from 10,000 on a letter for each factor of 1000: "12.34A", "2B".
std::string GetNumberByKMBT(double value);
std::string GetNumberByKMBTBig(const engine::BigInt& value);
// A value now and after a step: "1.23B" and "1.25B", or "1.232B" and "1.234B".
std::pair<std::string, std::string> GetStepByKMBT(double now, double next);

// "1,234,567" with at most `digit` decimals; letters only above 100,000,000; never below "0".
std::string GetThousandCommaText(double value, int digit = 0);
std::string GetThousandCommaBigText(const engine::BigInt& value);

// part / total, cut to two decimals; 0 of nothing.
float GetBigIntToRate(const engine::BigInt& part, const engine::BigInt& total);

// A value with its bonus: "150" and "  (100 + 50)".
struct EffectText {
    std::string Total;
    std::string Breakdown;

    bool operator==(const EffectText&) const = default;
};

EffectText GetAddPerEffectValueToString(double basicValue, double addPer, bool isColor);
EffectText GetAddPerEffectValueToThousandCommaString(double basicValue, double addPer, bool isColor,
                                                     int digit);
EffectText GetAddPlusEffectValueToString(double basicValue, double addValue, bool isColor);
// `addMul` is a fraction on top of the base.
EffectText GetAddMulEffectValueToString(double basicValue, double addMul, bool isColor);
// `wholeMul` includes the base.
EffectText GetAddMulEffectValueToThousandCommaString(double basicValue, double wholeMul,
                                                     bool isColor);
// A total that would be 0 or less is 1.
EffectText GetMinusEffectValueToString(double basicValue, double minusValue, bool isColor);
// `values` begins with that for two runes of grade SS; with fewer it is shown without colour.
EffectText GetSkillRuneValueToString(std::span<const double> values, double addPer, int gradeSSCnt);

}  // namespace game::Utils
