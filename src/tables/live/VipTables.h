#pragma once

#include <span>
#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/ShopEnums.h"

namespace game {

struct RewardData;

// A row of the table "Vip". Row N is level N.
struct VipSpecData {
    DESCRIBE(VipSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, level) = 0;
    FIELD(int, need_exp) = 0;
    FIELD(std::string, reward_type_01);
    FIELD(int, reward_count_01) = 0;
    FIELD(std::string, reward_type_02);
    FIELD(int, reward_count_02) = 0;
    FIELD(std::string, reward_type_03);
    FIELD(int, reward_count_03) = 0;
    FIELD(eVipBuffType, buff_type_01, eRule::Strict){};
    FIELD(float, buff_value_01) = 0;
    FIELD(eVipBuffType, buff_type_02, eRule::Strict){};
    FIELD(float, buff_value_02) = 0;

    std::vector<RewardData> GetRewardDatas() const;
};

namespace KxSpecData {

const std::vector<VipSpecData>& GetVips();
std::span<const VipSpecData> GetVips(int level);  // from level 1 to this one, as far as there are
const VipSpecData* GetVip(int level);

constexpr float NoVipBuff = -1;

// The sum over the player's levels, or `NoVipBuff`. It follows the player's level by itself.
float GetVipBuffValue(eVipBuffType buffType);
float GetVipBonus(eVipBuffType buffType);  // the same, but 0 without such a buff

}  // namespace KxSpecData
}  // namespace game
