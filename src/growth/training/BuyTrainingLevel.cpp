#include "growth/training/BuyTrainingLevel.h"

#include <algorithm>

#include "core/enums/ShopEnums.h"
#include "playerdata/growth/TrainingUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/GrowthTables.h"

namespace game {

int BuyTrainingLevel::Level() const { return KxUserData::GetTrainingLevel(_row.rNo); }

double BuyTrainingLevel::Gold() const { return _row.GetPrice(Level()); }

bool BuyTrainingLevel::IsFull() const { return Level() >= _row.max_level; }

bool BuyTrainingLevel::IsUnlocked() const {
    return _row.unlcok_rNo == 0 ||
           KxUserData::GetTrainingLevel(_row.unlcok_rNo) >= _row.unlock_level;
}

std::string_view BuyTrainingLevel::Obstacle() const {
    if (IsFull()) return "max_level";
    return IsUnlocked() ? "" : "lock";
}

void BuyTrainingLevel::Do() {
    KxUserData::AddQuestValue(eQuestCondiType::Training, 1);
    KxUserData::AddTrainingLevel(_row.rNo, 1);
    KxUserData::AddMission(eMissionCondition::training, 0);
}

std::vector<const TrainingSpecData*> GetOpenTrainings() {
    std::vector<const TrainingSpecData*> open;
    for (const TrainingSpecData& row : KxSpecData::GetTrainings()) {
        const auto isPlaced = [&] {
            return std::ranges::count(open, row.type, &TrainingSpecData::type) > 0;
        };
        const int level = KxUserData::GetTrainingLevel(row.rNo);
        if ((level > 0 && row.grade == "sss") || (level < row.max_level && !isPlaced()))
            open.push_back(&row);
    }
    return open;
}

const TrainingSpecData* GetCheapestTraining() {
    const TrainingSpecData* cheapest = nullptr;
    for (const TrainingSpecData* row : GetOpenTrainings()) {
        const BuyTrainingLevel step(*row);
        if (!step.IsAllowed()) continue;
        if (!cheapest || step.Gold() < BuyTrainingLevel(*cheapest).Gold()) cheapest = row;
    }
    return cheapest;
}

}  // namespace game
