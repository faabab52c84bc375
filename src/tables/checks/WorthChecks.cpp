// Whatever is bought must change a number, at the latest at its highest level.
#include "tables/checks/Sheet.h"
#include "tables/checks/TableChecks.h"

namespace game {
namespace {

// The fight cuts these off to whole percents.
constexpr auto WholeMasteries = "12 18 30 32 34 35 43 50 65 70 71";
constexpr auto HealingMasteries = "17 48 84";  // shares, where 1 is all

// Skills that strike again and again for a while, and their rune that makes it longer.
constexpr struct {
    const char* Skill;
    const char* Interval;
    const char* Rune;
} LastingSkills[] = {{"6", "value_1", "56"},
                     {"16", "value_1", "152"},
                     {"37", "value_1", "366"},
                     {"44", "value_2", "436"}};

void DemandWholePercents(const Sheet& masteries, double percentOfOne) {
    masteries.Each([=](const SheetRow& row) {
        const double best = row.Number("stat_value_01") +
                            row.Number("stat_up_value_01") * (row.Number("max_level") - 1);
        row.Demand(best * percentOfOne > 0.999, "stat_value_01", "never comes to one percent");
    });
}

}  // namespace

void CheckWorth(Workbook& book) {
    const Sheet masteries = book["HeroMastery"].Except("mastery_type", "util");
    DemandWholePercents(masteries.Where("rNo", WholeMasteries), 1);
    DemandWholePercents(masteries.Where("rNo", HealingMasteries), 100);

    for (const auto& [skill, interval, rune] : LastingSkills) {
        const Sheet skills = book["Skill"].Where("rNo", skill);
        book["SkillRune"].Where("rNo", rune).Each([&, interval = interval](const SheetRow& row) {
            for (const SheetRow& own : skills.Rows()) {
                row.Demand(row.Number("grade_ss") >= own.Number(interval), "grade_ss",
                           "is too short for one more hit");
            }
        });
    }
}

}  // namespace game
