/*
 * Keeps the tables of hero levels, masteries and trainings, and answers lookups by row, tree or
 * line through the functions at the end. ResolveTrees turns each mastery's tree name into the enum
 * by which `trees` groups the nodes. Every index is defined after its table, since statics of one
 * source file are set up from top to bottom.
 */
#include "tables/hero/GrowthTables.h"

#include "core/rewards/Rewards.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "playerdata/growth/TrainingUserData.h"
#include "tables/hero/TrainingPrice.h"

namespace game {

// A row without a number belongs to no tree.
static void ResolveTrees(std::vector<MasterySpecData>& rows) {
    for (MasterySpecData& node : rows) {
        // A row numbered 0 is skipped and keeps `none`; an empty or unknown name in a numbered row
        // throws.
        if (node.rNo != 0 && (node.mastery_type.empty() ||
                              !ReadCell(node.mastery_type, eRule::Strict, node._masteryType))) {
            node._masteryType = eMasteryType::none;
            throw DataError(Format("row {0}, column mastery_type cannot be '{1}'",
                                   &node - rows.data() + 1, node.mastery_type));
        }
    }
}

static const Table<HeroLevelSpecData> heroLevels("HeroLevel");

static const Table<MasterySpecData> masteries("HeroMastery", &ResolveTrees);
static const RowsBy masteryIds(masteries, &MasterySpecData::rNo);
static const RowsBy trees(masteries, &MasterySpecData::_masteryType);

static const Table<TrainingSpecData> trainings("Training");
static const RowsBy trainingLines(trainings, &TrainingSpecData::type);

float MasterySpecData::GetStatValue(int level) const {
    // Growth starts after level 1: with base 5 and step 2, level 1 gives 5 and level 3 gives 9.
    return level == 0 ? 0 : stat_value_01 + stat_up_value_01 * static_cast<float>(level - 1);
}

double TrainingSpecData::GetStatValue(int level) const {
    // Unlike a mastery, level 1 already includes one step: base 5 and step 2 give 7.
    return level == 0 ? 0 : stat_value_01 + stat_up_value_01 * level;
}

double TrainingSpecData::GetStatValue() const {
    return GetStatValue(KxUserData::GetTrainingLevel(rNo));
}

double TrainingSpecData::GetPrice(int level) const {
    // The price takes an unsigned level, so -1 would wrap to a huge one and be charged in the last
    // band.
    return TrainingPrice::GetTrainingPrice(stat, Utils::GetGradeToInt(grade), std::max(level, 0));
}

namespace KxSpecData {

const HeroLevelSpecData* GetHeroLevel(int level) { return heroLevels.At(level); }

const MasterySpecData* GetMastery(int id) { return masteryIds.First(id); }

const RowList<MasterySpecData>& GetMasteryDatas(eMasteryType masteryType) {
    return trees.All(masteryType);
}

const TrainingSpecData* GetTraining(int rNo) { return trainings.At(rNo); }

const std::vector<TrainingSpecData>& GetTrainings() { return trainings.All(); }

const RowList<TrainingSpecData>& GetTrainings(int type) { return trainingLines.All(type); }

}  // namespace KxSpecData
}  // namespace game
