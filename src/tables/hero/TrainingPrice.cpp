/*
 * Computes what one training step costs from the stat, the grade and the level the step starts
 * from. The levels of a grade are cut into bands, and each band has a straight line that gives the
 * price. FindLine takes that line from a written list for the basic stats, or grows it band by
 * band from a first line for the higher ones. GetListPrice evaluates the line, and
 * GetTrainingPrice then takes off the player's discount.
 */
#include "tables/hero/TrainingPrice.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <optional>
#include <span>

#include "core/rules/PlayRules.h"

namespace game {

namespace {

// Grades are numbered 0 to 6 here; each layout has one count for each of them.
constexpr int GradeCount = 7;

// The price at a level is Intercept + Slope * level. The level is the full level within the grade,
// not the distance from the start of the band.
struct Line {
    double Intercept;
    double Slope;
};

// How the levels of each grade are cut into bands. The last band of a grade has no end.
struct Bands {
    std::uint64_t Width;
    // A count of 0 means that the stat has no price in that grade.
    std::array<int, GradeCount> Counts;

    // Counted through all grades, from 0.
    std::optional<int> Find(int grade, std::uint64_t level) const {
        // The test for 0 must come before the subtraction below: a count of 0 would give -1, which
        // becomes a huge unsigned limit and lets the index run into the next grades.
        if (grade < 0 || grade >= GradeCount || Counts[grade] == 0) return std::nullopt;
        const int before = std::accumulate(Counts.begin(), Counts.begin() + grade, 0);
        // Levels past the last band stay in it. With the layout Thousands, grade 4 at level 2500
        // has 1 + 1 + 1 + 2 = 5 bands before it and is in its own band 2, so the index is 7; at
        // level 9000 it stops at 4, giving 9.
        return before + static_cast<int>(std::min<std::uint64_t>(level / Width, Counts[grade] - 1));
    }
};

// The basic stats have a line written out for each band.

struct ListedPrices {
    std::string_view Stat;
    Bands Layout;
    // Must hold as many lines as the counts of the layout add up to, in order of grade and then
    // band, because FindLine indexes it without a check.
    std::span<const Line> Lines;
};

// The 27 lines match the 27 bands of Thousands. Adding a band to a grade means inserting a line at
// its place, or the lines of all later grades shift.
constexpr Line AttackDamage[] = {{20, 20},
                                 {8060, 575},
                                 {589970, 16531},
                                 {34208878, 475266},
                                 {1017999224.0, 13663897},
                                 {29336464654.0, 392837038},
                                 {843561331232.0, 11294064842.0},
                                 {24252664216780.0, 324704364207.0},
                                 {697264648119146.0, 9335250470951.0},
                                 {2.00463597371984e16, 268388451039841.0},
                                 {5.76332844651999e17, 7716167967395430.0},
                                 {1.65695692881601e19, 2.21839829062619e17},
                                 {4.76375117043432e20, 6.37789508555028e18},
                                 {1.36957846150163e22, 1.83364483709571e20},
                                 {3.93753807681755e23, 5.27172890665016e21},
                                 {1.13204219708505e25, 1.51562206066192e23},
                                 {3.25462131661953e26, 4.35741342440302e24},
                                 {9.35703628528114e27, 1.25275635951587e26},
                                 {2.69014793201833e29, 3.60167453360812e27},
                                 {7.73417530455269e30, 1.03548142841233e29},
                                 {2.2235754000589e32, 2.97700910668546e30},
                                 {6.39277927516933e33, 8.55890118172071e31},
                                 {1.83792404161118e35, 2.4606840897447e33},
                                 {5.28403161963215e36, 7.07446675801602e34},
                                 {1.51915909064424e38, 2.03390919292961e36},
                                 {4.3675823856022e39, 5.84748892967262e37},
                                 {1.25567993586063e41, 1.68115306728088e39}};
constexpr Line Hit[] = {{12090, 1150},
                        {884955, 33062},
                        {51313317, 950532},
                        {44004696981.0, 785674076},
                        {8.64499266977999e17, 1.54323359347909e16},
                        {1.40355544279217e28, 2.50551271903174e26},
                        {4.03522189802749e29, 7.20334906721624e27}};
constexpr Line AttackSpeed[] = {{5844255, 166979},
                                {212146414, 2121464},
                                {1265341996848.0, 14378886328.0},
                                {2.48543539322401e19, 2.82435840139092e17},
                                {4.03522189802749e29, 4.58547942957669e27}};
constexpr Line CriticalPower[] = {{600532761, 15013319},
                                  {1.04589697217872e15, 11885192865667.0},
                                  {2.05436769225245e22, 2.33450874119597e20},
                                  {3.33536310008835e32, 3.79018534100949e30}};
constexpr Line CriticalRate[] = {{383242174, 9581054},
                                 {36378996325170.0, 413397685513.0},
                                 {7.14562675565148e20, 8.12003040414941e18},
                                 {1.1601262956829e31, 1.3183253360033e29}};
constexpr Line DamageIncrease[] = {{1526998836.0, 43628538},
                                   {3.00695396057976e16, 341699313702245.0},
                                   {5.90630711522632e23, 6.711712630939e21},
                                   {9.589168912754e33, 1.08967828554023e32}};

constexpr Bands Thousands = {1000, {1, 1, 1, 2, 5, 7, 10}};
// With a single band the width has no effect, as each level is capped to band 0: the whole grade
// uses one line.
constexpr Bands FromD = {1, {1, 1, 1, 1, 1, 1, 1}};
// The grades 0 and 1 have no bands, so the first line of AttackSpeed belongs to grade 2.
constexpr Bands FromB = {1, {0, 0, 1, 1, 1, 1, 1}};
// Here the first line belongs to grade 3, and four lines are enough.
constexpr Bands FromA = {1, {0, 0, 0, 1, 1, 1, 1}};

// Both "attack_damage" and "hp" use the same lines, so a change to AttackDamage moves the price of
// both.
constexpr ListedPrices BasicStats[] = {
    {"attack_damage", Thousands, AttackDamage},
    {"hp", Thousands, AttackDamage},
    {"hit", FromD, Hit},
    {"attack_speed", FromB, AttackSpeed},
    {"critical_power", FromA, CriticalPower},
    {"critical_rate", FromA, CriticalRate},
    {"damage_increase", FromA, DamageIncrease},
};

// The higher stats have a first line, and each band's line follows from the one before.

struct Growth {
    Bands Layout;
    double SlopeFactor;
    double InterceptFactor;
    // How many times the new slope is added to the intercept of the next band.
    double SlopesInIntercept;

    Line After(Line line, int bands) const {
        for (int i = 0; i < bands; ++i) {
            // The slope has to grow first, since the intercept uses the new one. With factors 3
            // for the slope and 2 for the intercept, and 4 slopes added, the line {10, 2} becomes
            // slope 6 and intercept 2 * 10 + 4 * 6 = 44.
            line.Slope *= SlopeFactor;
            line.Intercept = InterceptFactor * line.Intercept + SlopesInIntercept * line.Slope;
        }
        return line;
    }
};

struct GrowingPrices {
    std::string_view Stat;
    // Refers to a shared rule, so changing its factors reprices each stat that names it.
    const Growth& Rule;
    // The line of band 0 in grade 0; with no bands to pass, After returns it unchanged.
    Line First;
};

// Bands count on through the grades: grade 2 at level 700 has 2 + 3 = 5 bands before it and is in
// its own band 1, so the first line is grown 6 times.
constexpr Bands SuperBands = {500, {2, 3, 4, 5, 6, 7, 10}};
constexpr Growth SteepSuper = {SuperBands, 9.800344, 8, 1309.5337061638};
constexpr Growth Super = {SuperBands, 2.460375, 2.744, 1610.6522379718};
// An intercept factor of 0 drops the old intercept, so after band 0 it is just 502 times the
// current slope.
constexpr Growth Ultimate = {{500, {1, 1, 2, 2, 3, 3, 4}}, 17.41891652447843, 0, 502};

constexpr GrowingPrices HigherStats[] = {
    {"super_attack_damage_per", SteepSuper, {3.61007981559932e42, 4.81343975413243e40}},
    {"super_attack_speed_per", SteepSuper, {5.52582883774402e43, 1.03007610738434e41}},
    {"super_critical_rate", Super, {1.13828124591149e81, 1.51770832788199e79}},
    {"super_critical_damage", Super, {1.21963041228597e82, 2.04890624264069e79}},
    {"super_hp_per", SteepSuper, {2.13318172271838e44, 2.20436286980249e41}},
    {"super_damage_increase", Super, {3.13884847830914e82, 2.76602342756493e79}},
    {"super_enhance_attack_damage", Super, {9.58982987355381e100, 8.45077240265543e97}},
    {"super_active_skill_damage", Super, {3.72622260783204e100, 6.25983140937439e97}},
    {"super_buff_skill_damage", Super, {3.47768411631911e99, 4.63691215509214e97}},
    {"ultimate_attack_damage_per", Ultimate, {9.86611105448952e117, 1.9653607678266e115}},
    {"ultimate_attack_speed", Ultimate, {6.62969310454562e118, 1.3206559969214382e116}},
    {"ultimate_critical_rate", Ultimate, {7.0873553205383e137, 1.4118237690315339e135}},
    {"ultimate_critical_damage", Ultimate, {1.83720627064073e138, 3.6597734474914945e135}},
    {"ultimate_hp_per", Ultimate, {2.55752396717275e118, 5.09466925731624e115}},
    {"ultimate_damage_increase", Ultimate, {4.76246318722069e138, 9.486978460598983e135}},
    {"ultimate_enhance_attack_damage", Ultimate, {3.42113205724125e158, 6.81500409809014e155}},
    {"ultimate_active_skill_damage", Ultimate, {1.31976353856536e158, 2.629011032998725e155}},
    {"ultimate_buff_skill_damage", Ultimate, {5.09122643786838e157, 1.0141885334399164e155}},
    {"legend_attack_damage_per", Ultimate, {3.65730028612157e177, 7.2854587372939645e174}},
    {"legend_attack_speed_per", Ultimate, {9.48056745484063e177, 1.888559253952317e175}},
    {"legend_critical_rate", Ultimate, {2.45758215716815e178, 4.8955819863907366e175}},
    {"legend_critical_damage_per", Ultimate, {2.62723442889435e197, 5.2335347189130476e194}},
    {"legend_hp_per", Ultimate, {1.7654127225073e198, 3.516758411369123e195}},
    {"legend_damage_increase", Ultimate, {6.81039872972154e197, 1.3566531334106653e195}},
    {"legend_enhance_attack_damage_per", Ultimate, {1.26819039261823e218, 2.5262756825064343e215}},
    {"legend_active_skill_damage_per", Ultimate, {4.8922737039449e217, 9.745565147300597e214}},
    {"legend_buff_skill_damage_per", Ultimate, {1.88728302419145e217, 3.759527936636355e214}},
};

std::optional<Line> FindLine(std::string_view stat, int grade, std::uint64_t level) {
    for (const ListedPrices& prices : BasicStats) {
        if (prices.Stat != stat) continue;
        // A basic stat in a grade without bands does not return here; the search runs on, finds no
        // such name among the higher stats and ends without a line.
        if (const auto band = prices.Layout.Find(grade, level)) return prices.Lines[*band];
    }
    for (const GrowingPrices& prices : HigherStats) {
        if (prices.Stat != stat) continue;
        const auto band = prices.Rule.Layout.Find(grade, level);
        if (band) return prices.Rule.After(prices.First, *band);
    }
    return std::nullopt;
}

}  // namespace

double TrainingPrice::GetListPrice(std::string_view statType, int grade, std::uint64_t level) {
    const std::optional<Line> line = FindLine(statType, grade, level);
    // For "attack_damage" in grade 0, level 10 costs 20 + 20 * 10 = 220. An unknown stat, or a
    // grade without bands, yields 0, which a caller cannot tell from a free step.
    return line ? line->Intercept + line->Slope * static_cast<double>(level) : 0;
}

double TrainingPrice::GetTrainingPrice(std::string_view statType, int grade, std::uint64_t level) {
    // The discount is a fraction: 0.25 leaves 0.75, so a list price of 220 becomes 165. The clamp
    // keeps a discount above 1 from making the price negative, and a negative one from raising it
    // above the list price.
    const double share = std::clamp(1 - Utils::GetTrainingDiscountPer(), 0.0, 1.0);
    return GetListPrice(statType, grade, level) * share;
}

}  // namespace game
