/*
 * Offers the next level of each training row. Its preparation first sets the later grades of the
 * same stat to 0, so that a step is judged as if the line had come no further. Reaching a level
 * then writes it and refreshes the stats.
 */
#include "core/KxEventHandler.h"
#include "game/dev/worth/Purchase.h"
#include "growth/training/BuyTrainingLevel.h"
#include "playerdata/KxUserData.h"
#include "playerdata/growth/TrainingUserData.h"
#include "tables/hero/GrowthTables.h"

namespace game {
namespace {

int& LevelOf(int id) { return KxUserData::Mine().Training()._list.GetEnlisted(id)._level; }

// Each grade of a line is bought before the next one opens.
void CloseLaterGrades(const TrainingSpecData& row) {
    // Later grades are those of the same stat with a greater rNo, so a line has to be numbered in
    // the order of its grades. With 11, 12 and 13 in one line, selling 12 clears 13 and leaves 11.
    // One refresh after the loop covers them all.
    for (const TrainingSpecData& other : KxSpecData::GetTrainings()) {
        if (other.stat == row.stat && other.rNo > row.rNo) LevelOf(other.rNo) = 0;
    }
    KxEventHandler::CallTrainingStatsRefresh();
}

Purchase SellTraining(const TrainingSpecData& row) {
    const BuyTrainingLevel step(row);
    const auto reach = [id = row.rNo](int level) {
        LevelOf(id) = level;
        KxEventHandler::CallTrainingStatsRefresh();
    };
    const auto say = [&](int from, int to) {
        return Promise::OfStat(row.stat, row.GetStatValue(from), row.GetStatValue(to));
    };
    const auto prepare = [&row] { CloseLaterGrades(row); };
    return Purchases::NextStep(row.stat + "/" + row.grade,
                               {step.Level(), row.max_level, reach, say, prepare},
                               step.IsUnlocked());
}

std::vector<Purchase> ListTrainings() {
    std::vector<Purchase> trainings;
    for (const TrainingSpecData& row : KxSpecData::GetTrainings())
        trainings.push_back(SellTraining(row));
    return trainings;
}

const bool areTrainingsSold = Purchases::Add("training", &ListTrainings);

}  // namespace
}  // namespace game
