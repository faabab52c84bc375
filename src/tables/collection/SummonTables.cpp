/*
 * Looks up summon odds by kind and level together, and summon levels by kind alone. Both tables
 * store the kind as text, so each lookup by kind turns the enum into its name first.
 */
#include "tables/collection/SummonTables.h"

#include <string_view>
#include <utility>

#include "engine/data/Table.h"

namespace game {

static const Table<SummonPercentSpecData> percents("SummonPercent");
static const RowsBy outcomes(percents, [](const SummonPercentSpecData& row) {
    return std::pair(std::string_view(row.type), row.level);
});

static const Table<SummonRewardSpecData> rewards("SummonReward");
static const RowsBy ladders(rewards, &SummonRewardSpecData::type);

const RowList<SummonPercentSpecData>& KxSpecData::GetSummonPercent(int level,
                                                                   eSummonType summonType) {
    return outcomes.All({ToName(summonType), level});
}

int KxSpecData::GetSummonMaxLevel(eSummonType summonType) {
    // The number of rows stands for the highest level, which holds while a kind has one row for
    // each level from 1 up.
    return static_cast<int>(ladders.All(ToName(summonType)).size());
}

const SummonRewardSpecData* KxSpecData::GetSummonReward(int id) { return rewards.At(id); }

const SummonRewardSpecData* KxSpecData::GetSummonReward(int level, eSummonType summonType) {
    return ladders.At(ToName(summonType), level);
}

}  // namespace game
