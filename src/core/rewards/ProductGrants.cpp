#include "core/online/GameLogs.h"
#include "core/online/KxIap.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "playerdata/AddItem.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/daily/PassUserData.h"
#include "playerdata/shop/ProductUserData.h"
#include "playerdata/shop/Vip.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

// Each of these finds all the rows that it needs before it records a purchase.
namespace game::Utils {
namespace {

using Rewards = std::vector<RewardData>;

constexpr int BadProductBug = 61;
constexpr int DailyRepeatCoolTime = 300;

Rewards BadProduct(std::string_view productKey) {
    BugLog(Format("The product lacks a row: {0}", productKey), BadProductBug);
    return {};
}

RewardData VipPoints(double count) { return *ReplaceRewardData("vip", count); }

// Regular events share their product keys, so the running one decides which row is meant. The
// products of a special event are in none of their groups.
const ShopSpecData* FindProduct(std::string_view productKey, std::string_view scopedKey) {
    if (scopedKey == productKey || productKey.starts_with("special_"))
        return KxSpecData::GetShop(productKey);
    const EventSpecData* event = KxSpecData::GetEvent();
    return event ? KxSpecData::GetShop(productKey, Format("event_{0}", event->rNo)) : nullptr;
}

void RecordPurchase(const ShopSpecData& row) {
    ProductUserData* record = KxUserData::BuyProduct(row.product_key);
    if (record && row.purchase_type2 == "daily_repeat") {
        record->coolTime = DailyRepeatCoolTime;
        record->isDailyRep = 1;
    }
    if (row.product_key == "day_pack_1" || row.product_key == "day_pack_2") {
        ++KxUserData::GetKeyValue(row.product_key + "_day_count", 0).valueInt;
    }
}

// `passKey` names the pass between its first and last "_": "pass_stage_2", "pass_event_601_1".
Rewards PaidPass(std::string_view productKey, std::string_view passKey, bool isReward) {
    const std::size_t first = passKey.find('_') + 1, last = passKey.rfind('_');
    const auto type = NamesOf<ePassType>().Find(passKey.substr(first, last - first), false);
    const auto id = ParseInt(passKey.substr(last + 1));
    const ShopSpecData* row = KxSpecData::GetShop(productKey);
    if (!type || !id || !row) return BadProduct(productKey);

    RewardData points = VipPoints(row->vip_point);
    if (isReward) {
        KxUserData::BuyProduct(productKey);
        points._log = passKey;
        KxUserData::AddItem(points);
        KxUserData::GetPassUserData().SetPaid(ePassType{*type}, *id);
    }
    return {points};
}

}  // namespace

Rewards ProductReward(std::string_view productKey, bool isReward) {
    if (Contains(productKey, "pass_event")) return EventPassReward(productKey, isReward);
    if (Contains(productKey, "pass")) return PassReward(productKey, isReward);
    if (Contains(productKey, "vip_pack_")) return VipPackReward(productKey, isReward);
    return IapReward(productKey, isReward);
}

bool CanGrantProduct(std::string_view productKey) {
    if (productKey.starts_with("special_") && !KxSpecData::GetSpecialEvent()) return false;
    return !ProductReward(productKey, false).empty();
}

Rewards IapReward(std::string_view productKey, bool isReward) {
    const std::string scopedKey = KxIap::ReplaceProductToEventId(productKey);
    const ShopSpecData* row = FindProduct(productKey, scopedKey);
    if (!row) return BadProduct(productKey);

    Rewards rewards = row->GetRewardDatas();
    if (row->vip_point > 0) rewards.insert(rewards.begin(), VipPoints(row->vip_point));
    if (isReward) RecordPurchase(*row);
    for (RewardData& reward : rewards) {
        reward._log = scopedKey;
        if (isReward) KxUserData::AddItem(reward);
    }
    return rewards;
}

Rewards PassReward(std::string_view productKey, bool isReward) {
    return PaidPass(productKey, productKey, isReward);
}

Rewards EventPassReward(std::string_view productKey, bool isReward) {
    return PaidPass(productKey, KxIap::ReplaceProductToEventId(productKey), isReward);
}

// The pack's first two counts are the level from which it starts and the one that it reaches.
Rewards VipPackReward(std::string_view productKey, bool isReward) {
    const ShopSpecData* row = KxSpecData::GetShop(productKey);
    if (!row) return BadProduct(productKey);
    double exp = 0;
    for (int level = row->reward_count_01; level < row->reward_count_02; ++level) {
        const VipSpecData* next = KxSpecData::GetVip(level + 1);
        if (!next) return BadProduct(productKey);
        exp += next->need_exp;
    }
    if (isReward) {
        KxUserData::BuyProduct(productKey);
        KxUserData::AddVipExp(Truncate<int>(exp));
    }
    return {VipPoints(exp)};
}

}  // namespace game::Utils
