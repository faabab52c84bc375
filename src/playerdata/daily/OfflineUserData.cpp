/*
 * Turns the stored offline rewards into a list, pays the bonus at most once and computes how large
 * it is.
 */
#include "playerdata/daily/OfflineUserData.h"

#include <cmath>

#include "core/rewards/Grants.h"
#include "engine/data/Json.h"
#include "tables/OptionSpecData.h"
#include "tables/live/VipTables.h"

namespace game {

RECORD(OfflineUserData);

std::vector<RewardData> OfflineUserData::Paid() const {
    std::vector<RewardData> paid = RewardsOf(_rewards);
    if (_isBonusPaid) std::ranges::move(RewardsOf(_bonus), std::back_inserter(paid));
    return MergeRewards(paid);
}

void OfflineUserData::PayBonus() {
    if (IsAnswered() || std::exchange(_isBonusPaid, true)) return;
    // The result of Grant replaces the offer, so Paid lists that from now on.
    _bonus = ItemsOf(Grant(RewardsOf(_bonus), "offline_bonus"));
}

double OfflineUserData::BonusFactor() {
    return KxSpecData::GetOptionValue("off_reward_bonus_per") * 0.01 +
           KxSpecData::GetVipBonus(eVipBuffType::offline_ads_reward_per) * 0.01;
}

// Rounded up: 30 and 20 percent make 0.5, and a count of 5 gives 3.
double OfflineUserData::BonusOf(double count) { return std::ceil(BonusFactor() * count); }

}  // namespace game
