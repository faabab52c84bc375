#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/SummonType.h"
#include "engine/data/RowList.h"

namespace game {

// A row of the table "SummonPercent": one outcome of a summon at one summon level.
struct SummonPercentSpecData {
    DESCRIBE(SummonPercentSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, type);  // the name of an `eSummonType`
    FIELD(int, level) = 0;
    FIELD(std::string, grade);  // at the altar the name of a material instead
    FIELD(int, percent) = 0;    // a weight among the rows of its kind and level
};

// A row of the table "SummonReward": one level of a kind of summon.
struct SummonRewardSpecData {
    DESCRIBE(SummonRewardSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, type);
    FIELD(int, level) = 0;
    FIELD(int, need_exp) = 0;
    FIELD(std::string, bonus);      // "none" for no reward
    FIELD(int, reward_count1) = 0;  // how often it is granted; 0 counts as 1
};

namespace KxSpecData {

const RowList<SummonPercentSpecData>& GetSummonPercent(int level, eSummonType summonType);
int GetSummonMaxLevel(eSummonType summonType);
const SummonRewardSpecData* GetSummonReward(int id);
const SummonRewardSpecData* GetSummonReward(int level, eSummonType summonType);

}  // namespace KxSpecData
}  // namespace game
