/*
 * Keeps three tables, for the essences, their levels and the options they can roll, and answers
 * lookups through indexes declared after the table they read. Lookups of levels first pass the
 * item kind through LadderOf, so that kinds without a ladder of their own share the plain one.
 * Keys of several columns must be given in the order in which the index's function builds them.
 */
#include "tables/collection/EssenceTables.h"

#include <tuple>
#include <utility>

#include "core/text/Extensions.h"
#include "engine/data/Table.h"
#include "tables/UniqueRows.h"

namespace game {

using Level = WingEssenceLevelSpecData;
using DiceOption = WingEssenceDiceOptionSpecData;

static const Table<WingEssenceSpecData> essences("WingEssence",
                                                 [](std::vector<WingEssenceSpecData>& rows) {
                                                     // GetEssence returns a single row for an id, so a
                                                     // second row with the same id could not be reached
                                                     // through it.
                                                     RequireUnique(rows,
                                                                   &WingEssenceSpecData::essence_id,
                                                                   "essence_id");
                                                 });
static const RowsBy essenceIds(essences, &WingEssenceSpecData::essence_id);
static const RowsBy essenceGrades(essences, &WingEssenceSpecData::grade);

// The texts in these keys are those of the rows, which live for ever.
static const Table<Level> levels("WingEssenceLevel");
static const RowsBy ladders(levels, &Level::group_item_type);
// Ordering by level makes the first row of a grade its lowest level, which
// GetEssenceGradeToFirstLevel depends on.
static const RowsBy gradeLevels(
    levels,
    [](const Level& row) { return std::pair(row.group_item_type, std::string_view(row.grade)); },
    &Level::level);

static const Table<DiceOption> options("WingEssenceDiceOption");
static const RowsBy optionIds(options, &DiceOption::rNo);
static const RowsBy optionStats(options, [](const DiceOption& row) {
    return std::pair(std::string_view(row.grade), std::string_view(row.stat));
});
static const RowsBy optionLines(options, [](const DiceOption& row) {
    return std::tuple(std::string_view(row.grade), row.dice_option_id, row.show_line);
});

const WingEssenceSpecData* KxSpecData::GetEssence(int essenceId) {
    return essenceIds.First(essenceId);
}

const std::vector<WingEssenceSpecData>& KxSpecData::GetEssences() { return essences.All(); }

const RowList<WingEssenceSpecData>& KxSpecData::GetGradeEssenceList(std::string_view grade) {
    return essenceGrades.All(grade);
}

std::string KxSpecData::GetWingEssenceNameToString(std::string_view essenceType) {
    return ToLocalizedString("essence_" + std::string(essenceType));
}

// Only light_essence and colorful_essence keep their own kind. Any other value, even one that is
// no essence, becomes essence.
static eItemType LadderOf(eItemType family) {
    const bool hasOwn = family == eItemType::light_essence || family == eItemType::colorful_essence;
    return hasOwn ? family : eItemType::essence;
}

const Level* KxSpecData::GetEssenceLevel(eItemType family, int level) {
    return ladders.At(LadderOf(family), level);
}

int KxSpecData::GetEssenceGradeToFirstLevel(eItemType family, std::string_view grade) {
    // If the rows of a grade run from level 21 to 40, this finds 21, since levels do not start
    // again with each grade.
    const Level* first = gradeLevels.First({LadderOf(family), grade});
    return first ? first->level : -1;
}

const DiceOption* KxSpecData::GetWingEssenceDiceOption(int rNo) { return optionIds.First(rNo); }

// The key leaves out dice_option_id and show_line, so where several rows share a grade and a stat,
// the first one stands for them.
const DiceOption* KxSpecData::GetWingEssenceDiceOption(std::string_view grade,
                                                       std::string_view statName) {
    return optionStats.First({grade, statName});
}

const RowList<DiceOption>& KxSpecData::GetWingEssenceDiceOptions(std::string_view grade,
                                                                 int diceOptionId, int showLine) {
    return optionLines.All({grade, diceOptionId, showLine});
}

}  // namespace game
