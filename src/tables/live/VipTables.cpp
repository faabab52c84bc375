/*
 * Turns the buffs that the levels add into running sums, so that a player's buff is found by level
 * without adding up rows. SumBuffs builds the sums, GetVipBuffValue picks those of the player's
 * current level, and GetVipBonus turns a missing buff into 0.
 */
#include "tables/live/VipTables.h"

#include <utility>

#include "engine/data/Table.h"
#include "playerdata/ProfileUserData.h"
#include "tables/RewardColumns.h"

namespace game {

using Buffs = std::map<eVipBuffType, float>;

static const Table<VipSpecData> levels("Vip");

// What a player of each level has, from level 0.
static std::vector<Buffs> SumBuffs() {
    // Level 0 has an empty map, so a level is its own index and there is one map more than rows.
    std::vector<Buffs> sums(1);
    for (const VipSpecData& level : levels.All()) {
        // Starts from the level below: 5 of a buff at level 1 and 3 at level 2 make 8 at level 2.
        Buffs buffs = sums.back();
        buffs[level.buff_type_01] += level.buff_value_01;
        buffs[level.buff_type_02] += level.buff_value_02;
        sums.push_back(std::move(buffs));
    }
    return sums;
}

std::vector<RewardData> VipSpecData::GetRewardDatas() const {
    return MakeRewards({{reward_type_01, reward_count_01},
                        {reward_type_02, reward_count_02},
                        {reward_type_03, reward_count_03}});
}

const std::vector<VipSpecData>& KxSpecData::GetVips() { return levels.All(); }

std::span<const VipSpecData> KxSpecData::GetVips(int level) {
    return std::span(levels.All()).first(std::clamp(level, 0, levels.Count()));
}

const VipSpecData* KxSpecData::GetVip(int level) { return levels.At(level); }

float KxSpecData::GetVipBuffValue(eVipBuffType buffType) {
    static const Derived sums(&SumBuffs);
    // A level above the table's last one gets the last sums.
    const Buffs& buffs = (*sums)[std::clamp(KxUserData::GetVipLevel(), 0, levels.Count())];
    const auto buff = buffs.find(buffType);
    return buff == buffs.end() ? NoVipBuff : buff->second;
}

float KxSpecData::GetVipBonus(eVipBuffType buffType) {
    const float value = GetVipBuffValue(buffType);
    return value == NoVipBuff ? 0 : value;
}

}  // namespace game
