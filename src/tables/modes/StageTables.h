#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/base/BigInt.h"
#include "engine/data/RowList.h"

namespace game {

struct RewardData;

// A row of the table "Stage". Row N is stage N.
struct StageSpecData {
    DESCRIBE(StageSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, difficulty);  // the key of the region's name
    FIELD(int, chapter) = 0;
    FIELD(int, stage) = 0;
    FIELD(int, bg_idx) = 0;  // the map on which it is fought
    FIELD(std::string, boss_reward_type_01);
    FIELD(double, boss_reward_count_01) = 0;
    FIELD(std::string, boss_reward_type_02);
    FIELD(double, boss_reward_count_02) = 0;
    FIELD(std::string, boss_reward_type_03);
    FIELD(double, boss_reward_count_03) = 0;
    FIELD(std::string, boss_reward_type_04);
    FIELD(double, boss_reward_count_04) = 0;

    std::vector<RewardData> GetRewards() const;
};

// A row of the table "StageMonster": the enemies of one stage level. Empty hp cells grow from the
// row above by the option "stage_monster_balance".
struct StageMonsterSpecData {
    DESCRIBE(StageMonsterSpecData);
    FIELD(double, exp) = 0;
    FIELD(BigInt, monster_atk);
    FIELD(BigInt, monster_hp);
    FIELD(double, monster_evasion) = 0;
    FIELD(BigInt, boss_monster_atk);
    FIELD(BigInt, boss_monster_hp);
    FIELD(double, boss_monster_evasion) = 0;

    double GetExp() const;  // with the VIP bonus
};

// A row of the table "StageItemDrop": one thing that the monsters of a stage may drop.
struct StageDropSpecData {
    DESCRIBE(StageDropSpecData);
    FIELD(int, stage_id) = 0;
    FIELD(std::string, drop_item_type);
    FIELD(double, drop_item_count) = 0;
    FIELD(int, drop_item_prob) = 0;

    // Gold is raised by the hero's and the VIP bonus and by `addGoldPer` percent, and not rounded.
    double GetCnt(double addGoldPer = 0) const;
};

// The stages of one difficulty.
struct StageGroup {
    std::string_view Difficulty;
    RowList<StageSpecData> Stages;
};

namespace KxSpecData {

constexpr int CurrentStage = -1;  // stands for the stage at which the player is

int StageCount();
const std::vector<StageGroup>& GetStageDic();  // in the order in which the player meets them

// A number outside the table gives the nearest row; null only when the table is empty.
const StageSpecData* GetStage(int stage = CurrentStage);
const StageMonsterSpecData* GetStageMonster(int stage = CurrentStage);

std::vector<RewardData> GetBossRewards();  // of the current stage

const RowList<StageDropSpecData>& GetStageDropItemList(int stage);
int GetFirstStageWithEssences();

// Fills two lists of one length: the drops of a stage and of the running hot times, and their
// weights with the hero's bonuses. What the bonuses add is taken from gold, down to zero.
void GetRandomDropItemData(std::vector<StageDropSpecData>& dropList, std::vector<int>& weights,
                           int stage = CurrentStage);

// One of those by weight, valid until the next roll; null when the stage drops nothing.
const StageDropSpecData* GetRandomDropItem(int stage = CurrentStage);

}  // namespace KxSpecData

namespace Utils {

std::optional<RewardData> ReplaceRewardData(const StageDropSpecData& drop);  // with its `GetCnt`

}  // namespace Utils
}  // namespace game
