#pragma once

#include <string_view>
#include <vector>

#include "core/enums/StageType.h"
#include "core/rewards/RewardData.h"
#include "engine/base/BigInt.h"

namespace game {

struct PostItemData;

// Puts rewards into the record and answers what was really given: chances are settled, and what
// found no room is missing. An empty tag leaves each its own. The caller saves.
std::vector<RewardData> Grant(const std::vector<RewardData>& rewards, std::string_view logTag = "");

// Rewards of the same thing become one, in the place of the first.
std::vector<RewardData> MergeRewards(const std::vector<RewardData>& rewards);

namespace Utils {

// What a product holds. With `isReward` it is also bought and granted, and the caller saves;
// without, nothing changes. A product whose rows are missing is logged, not bought, and holds
// nothing. `ProductReward` picks the one of the other four that fits the key.
std::vector<RewardData> ProductReward(std::string_view productKey, bool isReward);
bool CanGrantProduct(std::string_view productKey);  // it has its rows, and its event is running
std::vector<RewardData> IapReward(std::string_view productKey, bool isReward);
std::vector<RewardData> PassReward(std::string_view productKey, bool isReward);
std::vector<RewardData> EventPassReward(std::string_view productKey, bool isReward);
std::vector<RewardData> VipPackReward(std::string_view productKey, bool isReward);

// What a count of a mode's rewards comes to with the player's bonuses.
double GetDungeonRewardCount(eStageType stageType, double count);

// Ends a run that was won: takes a ticket, grants and shows the rewards, and saves.
void SetDungeonReward(eStageType stageType, const std::vector<RewardData>& rewards);
// The same with the rewards of the player's record, which `dungeonValue` may raise first.
void SetDungeonReward(eStageType stageType, const engine::BigInt& dungeonValue);
// The same with the rewards of this run's kills.
void SetTranscendDungeonReward(int waveCnt, const engine::BigInt& killCnt,
                               double addTransExchangeCnt);

// A mail from the game itself, which keeps for so many days.
void SendLocalPost(std::string_view titleKey, std::string_view descKey, int addReceiveDays,
                   std::vector<PostItemData> items);

}  // namespace Utils
}  // namespace game
