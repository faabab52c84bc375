#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/StageType.h"
#include "engine/base/BigInt.h"
#include "engine/data/Enum.h"
#include "engine/data/RowList.h"
#include "tables/OptionLists.h"

namespace game {

struct RewardData;
struct StageMonsterSpecData;

// The kind of hit that a guild boss is weak to.
ENUM(eWeakNess, None, Buff, Active, Enhance);

// A row of the table "DungeonReward": one level, floor or wave of a mode.
struct DungeonRewardSpecData {
    DESCRIBE(DungeonRewardSpecData);
    FIELD(int,
          balance_stage_id) = 0;  // the row of "StageMonster" that gives its enemies their stats
    FIELD(eStageType, dungeon_type, eRule::Strict){};
    FIELD(BigInt,
          need_power);  // the score that reaches it; in the transcend dungeon the kills of the wave
    FIELD(double, need_hit) = 0;
    FIELD(int, difficulty) = 0;
    FIELD(eWeakNess, weakness_type, eRule::Exact){};
    FIELD(double, weakness_value, eRule::Lenient) = 0;
    FIELD(std::string, reward_type_01);
    FIELD(double, reward_count_01) = 0;
    FIELD(std::string, reward_type_02);
    FIELD(double, reward_count_02) = 0;
    FIELD(std::string, reward_type_03);
    FIELD(double, reward_count_03) = 0;
    FIELD(std::string, reward_type_04);
    FIELD(double, reward_count_04) = 0;
    FIELD(double, rand_per) = 0;
    FIELD(std::string, rand_type);
    FIELD(double, rand_count) = 0;
    FIELD(double, rand_per2) = 0;
    FIELD(std::string, rand_type2);
    FIELD(double, rand_count2) = 0;

    const DungeonRewardSpecData* _beforeSpecData = nullptr;  // the row below in its mode

    // The fixed rewards, then those that are rolled when they are granted; with the bonuses that
    // the player's costumes give in that mode.
    std::vector<RewardData> GetRewardDatas(eStageType stageType) const;
};

namespace KxSpecData {

const RowList<DungeonRewardSpecData>& GetDungeonRewardList(eStageType stageType);
int GetDungeonMaxLevel(eStageType stageType);
const DungeonRewardSpecData* GetDungeonRewardDataByDifficulty(eStageType stageType, int difficulty);

// The row above the highest that a score has reached, or the last; null for a mode without rows.
const DungeonRewardSpecData* GetDungeonRewardData(eStageType stageType, const BigInt& dungeonValue);

// The same for kills that are counted wave by wave.
const DungeonRewardSpecData* GetDungeonTranscendRewardData(eStageType stageType,
                                                           const BigInt& killCnt);

std::vector<RewardData> GetDungeonRewardDatas(eStageType stageType);  // for the player's record

const StageMonsterSpecData* GetGuildDungeonStageMonster(eStageType stageType, int difficulty);

// Of all levels up to a difficulty, one entry for each item.
std::vector<RewardData> GetGuildDungeonSumRewardDatas(int difficulty, eStageType guildDungeonType);

const std::vector<GuildDungeonStarBonusInfo>& GetGuildDungeonStarBonusPerList();

// Of the highest step that the stars reach; 0 below the first.
double GetGuildDungeonStarBonusRewardPer(int starCount);
double GetGuildDungeonStarBonusWeakDamageMul(int starCount);
double GetGuildDungeonStarBonusAtkDownMul(int starCount);

}  // namespace KxSpecData
}  // namespace game
