#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/data/Enum.h"
#include "engine/data/RowList.h"

namespace game {

ENUM(eMasteryType, none = -1, attack, skill, battle, util);

// A row of the table "HeroLevel". Row N is level N.
struct HeroLevelSpecData {
    DESCRIBE(HeroLevelSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, level) = 0;
    FIELD(double, need_exp) = 0;  // to pass from this level to the next
    FIELD(double, reward_gem) = 0;
};

// A row of the table "HeroMastery": a node of one of the four trees.
struct MasterySpecData {
    DESCRIBE(MasterySpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, mastery_type);
    FIELD(int, step) = 0;
    FIELD(int, unlock_level) = 0;
    FIELD(int, max_level) = 0;
    FIELD(int, need_point) = 0;
    FIELD(int, unlock_pre_mastery_level) = 0;  // 0: the node before must be at its cap
    FIELD(float, stat_value_01) = 0;
    FIELD(float, stat_up_value_01) = 0;

    eMasteryType _masteryType = eMasteryType::none;

    eMasteryType GetMasteryType() const { return _masteryType; }
    float GetStatValue(int level) const;
};

// A row of the table "Training". Row N is training N; the rows of one `type` are its tiers.
struct TrainingSpecData {
    DESCRIBE(TrainingSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, type) = 0;
    FIELD(std::string, stat);
    FIELD(std::string, grade);
    FIELD(int, max_level) = 0;
    FIELD(int, unlcok_rNo) = 0;  // the training whose level opens this one, or 0
    FIELD(int, unlock_level) = 0;
    FIELD(double, stat_value_01) = 0;
    FIELD(double, stat_up_value_01) = 0;
    FIELD(double, price_value) = 0;

    double GetStatValue(int level) const;
    double GetStatValue() const;       // at our player's level
    double GetPrice(int level) const;  // of the step from this level, with our player's discount
};

namespace KxSpecData {

const HeroLevelSpecData* GetHeroLevel(int level);

const MasterySpecData* GetMastery(int id);
const RowList<MasterySpecData>& GetMasteryDatas(eMasteryType masteryType);  // in the table's order

const TrainingSpecData* GetTraining(int rNo);
const std::vector<TrainingSpecData>& GetTrainings();
const RowList<TrainingSpecData>& GetTrainings(int type);

}  // namespace KxSpecData
}  // namespace game
