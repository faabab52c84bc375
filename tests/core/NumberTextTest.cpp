/*
 * Checks how numbers become short texts and how damages become ranking scores and back. The
 * functions depend on nothing but their arguments, so the tests need no fixture and are tables of
 * input and expected text. A letter stands for three more zeros: A for thousands, B for millions,
 * and after Z come AA, AB and so on. The cases gather where the form changes or where rounding
 * carries a number over such a border.
 */
#include "core/text/NumberText.h"

#include <gtest/gtest.h>

#include <cmath>

#include "core/online/Rankings.h"

namespace game {
namespace {

using engine::BigInt;
using namespace Utils;

TEST(NumberText, LettersBeginAtTenThousand) {
    // The form is chosen before rounding: 999.9999 becomes "1000" without a comma, and 9999.6
    // becomes "10,000" without a letter. With letters a carry moves on, so 999,999,999 is 1C and
    // not 1000B. 1e308 is 100 times 10^306, and the 102nd letter group is CX, as 3 * 26 + 24 =
    // 102. Negative numbers get no letters.
    const std::pair<double, const char*> cases[] = {
        {12.3456, "12.346"},      {-20000, "-20000"},     {999.9999, "1000"}, {1234, "1,234"},
        {9999.6, "10,000"},       {10000, "10A"},         {12345, "12.35A"},  {1'500'000, "1.50B"},
        {123'456'789, "123.46B"}, {999'999'999, "1C"},    {1e78, "1Z"},       {1e81, "1AA"},
        {1e308, "100CX"},         {INFINITY, "Infinity"}, {NAN, "0"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(GetNumberByKMBT(value), text) << value;
}

TEST(NumberText, AStepShowsWhatItAdds) {
    using Texts = std::pair<std::string, std::string>;
    EXPECT_EQ(GetStepByKMBT(1'230'000, 1'250'000), Texts("1.23B", "1.25B"));
    // With two decimals both would read 1.23B, so a third is added to both. Equal values need no
    // decimals.
    EXPECT_EQ(GetStepByKMBT(1'228'000, 1'230'000), Texts("1.228B", "1.230B"));
    EXPECT_EQ(GetStepByKMBT(2'000'000, 2'000'000), Texts("2B", "2B"));
}

TEST(NumberText, BigNumbersNeverRunOutOfLetters) {
    // The letters end at NZ, group 14 * 26 + 26 = 390, which is 10^1170. Beyond that the number in
    // front grows instead: 12 * 10^1177 is 120000000NZ.
    const std::pair<BigInt, const char*> cases[] = {{-5, "-5"},
                                                    {1000, "1,000"},
                                                    {12'000, "12A"},
                                                    {1'000'000, "1B"},
                                                    {1'239'999, "1.24B"},
                                                    {123'454'999, "123.45B"},
                                                    {BigInt::PowerOfTen(599), "100GQ"},
                                                    {BigInt::PowerOfTen(1170), "1NZ"},
                                                    {BigInt::PowerOfTen(1177) * 12, "120000000NZ"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(GetNumberByKMBTBig(value), text);
}

TEST(NumberText, ThousandsLastUpToAHundredMillion) {
    // Exactly a hundred million is still written out, and one more turns to letters. Negative
    // values show as 0.
    const std::pair<int, const char*> cases[] = {
        {-5, "0"}, {100'000'000, "100,000,000"}, {100'000'001, "100B"}};
    for (const auto& [value, text] : cases) {
        EXPECT_EQ(GetThousandCommaText(value), text);
        EXPECT_EQ(GetThousandCommaBigText(value), text);
    }
    EXPECT_EQ(GetThousandCommaText(0.3), "0");
    EXPECT_EQ(GetThousandCommaText(1234.5, 2), "1,234.5");
    // The rate is cut after two decimals: 2 / 3 gives 0.66, not 0.67.
    EXPECT_FLOAT_EQ(GetBigIntToRate(2, 3), 0.66f);
}

TEST(NumberText, EffectsShowTotalBaseAndBonus) {
    const double runes[] = {10, 20};
    // The two AddMul functions read 1.5 differently: the first adds 100 * 1.5 to get 250, the one
    // with commas multiplies to 150 and shows 50 as the bonus. The Minus form stops at 1, so 15
    // taken from 10 shows as 9. A rune index past the end uses the last value: index 3 of two
    // runes gives 20 + 10. An empty list gives 0.
    const std::pair<EffectText, EffectText> cases[] = {
        {GetAddPerEffectValueToString(10.25, 10, false), {"11.275", "  (10.2 + 1)"}},
        {GetAddPerEffectValueToThousandCommaString(20000.26, 50, false, 0),
         {"30,000", "  (20,000 + 10,000)"}},
        {GetAddMulEffectValueToString(100, 1.5, false), {"250", "  (100 + 150)"}},
        {GetAddMulEffectValueToThousandCommaString(100, 1.5, false), {"150", "  (100 + 50)"}},
        {GetMinusEffectValueToString(10, 15, false), {"1", "  (10 - 9)"}},
        {GetSkillRuneValueToString(runes, 50, 1), {"15", "  (10 + 5)"}},
        {GetSkillRuneValueToString(runes, 50, 3),
         {"<color=green>30</color>", "  <color=white>(20<color=yellow> + 10</color>)</color>"}},
        {GetSkillRuneValueToString({}, 50, 0), {"0", "  (0 + 0)"}}};
    for (const auto& [text, expected] : cases) {
        // Joining both parts compares them as one text, with the spaces and colour tags included.
        EXPECT_EQ(text.Total + text.Breakdown, expected.Total + expected.Breakdown);
    }
}

TEST(RankingScores, KeepTheOrderOfDamagesAndFourDigits) {
    // A score is 1000 times the power of ten plus the leading digits as a fraction: 1,234,567 is 6
    // * 1000 + 0.123456. Larger damages thus get larger scores. Reading it back keeps four digits,
    // 1,234,000, and for small damages fewer: 12 is stored as 1000.1 and returns as 10.
    const struct {
        int Damage;
        double Score;
        int Back;
    } cases[] = {{0, 0, 0},
                 {7, 0.7, 7},
                 {12, 1000.1, 10},
                 {1000, 3000.1, 1000},
                 {999'999, 5000.99999, 999'900},
                 {1'000'000, 6000.1, 1'000'000},
                 {1'234'567, 6000.123456, 1'234'000}};
    for (const auto& [damage, score, back] : cases) {
        EXPECT_DOUBLE_EQ(ToShortDouble(damage), score);
        EXPECT_EQ(ScoreToDamage(score).ToInt(), back);
    }
    EXPECT_TRUE(ScoreToDamage(ToShortDouble(BigInt::PowerOfTen(900) * 37)) ==
                BigInt::PowerOfTen(900) * 37);
    // 2e12 would ask for a number with two billion zeros. Such scores, and NaN, must read as 0.
    for (const double hostile : {2e12, 1e300, double{NAN}})
        EXPECT_TRUE(ScoreToDamage(hostile) == 0);
}

}  // namespace
}  // namespace game
