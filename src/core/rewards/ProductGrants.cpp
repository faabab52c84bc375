#include "core/enums/ShopEnums.h"
#include "core/online/GameLogs.h"
#include "core/online/KxIap.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "playerdata/shop/Deliveries.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

// Products that come by an operator's mail. All rows are found before anything is noted.
namespace game::Utils {
namespace {

using Rewards = std::vector<RewardData>;

constexpr int BadProductBug = 61;

Rewards BadProduct(std::string_view productKey) {
    BugLog(Format("The product lacks a row: {0}", productKey), BadProductBug);
    return {};
}

RewardData VipPoints(double count) { return *ReplaceRewardData("vip", count); }

// Regular events share their product keys, so the running one decides which row is meant. The
// products of a special event are in none of their groups, and passes are in one of their own.
const ShopSpecData* FindProduct(std::string_view productKey, std::string_view recordKey) {
    if (recordKey == productKey || !productKey.starts_with("event_"))
        return KxSpecData::GetShop(productKey);
    const EventSpecData* event = KxSpecData::GetEvent();
    return event ? KxSpecData::GetShop(productKey, Format("event_{0}", event->rNo)) : nullptr;
}

Rewards HandOver(const ShopSpecData& row, Rewards goods, bool isReward) {
    const std::string recordKey = KxIap::ReplaceProductToEventId(row.product_key);
    if (!isReward) return goods;
    KxUserData::NoteDelivery(row, recordKey, KxUserData::eDelivery::Mail);
    return Grant(goods, recordKey);
}

}  // namespace

Rewards ProductReward(std::string_view productKey, bool isReward) {
    if (Contains(productKey, "pass")) return PassReward(productKey, isReward);
    if (Contains(productKey, "vip_pack_")) return VipPackReward(productKey, isReward);
    return IapReward(productKey, isReward);
}

bool CanGrantProduct(std::string_view productKey) {
    if (productKey.starts_with("special_") && !KxSpecData::GetSpecialEvent()) return false;
    return !ProductReward(productKey, false).empty();
}

Rewards IapReward(std::string_view productKey, bool isReward) {
    const ShopSpecData* row = FindProduct(productKey, KxIap::ReplaceProductToEventId(productKey));
    if (!row) return BadProduct(productKey);
    Rewards goods = KxUserData::GoodsOf(*row);
    if (row->vip_point > 0) goods.insert(goods.begin(), VipPoints(row->vip_point));
    return HandOver(*row, std::move(goods), isReward);
}

Rewards PassReward(std::string_view productKey, bool isReward) {
    const ShopSpecData* row = KxSpecData::GetShop(productKey);
    if (!row || !KxUserData::PassOf(KxIap::ReplaceProductToEventId(productKey)))
        return BadProduct(productKey);
    return HandOver(*row, {VipPoints(row->vip_point)}, isReward);
}

Rewards EventPassReward(std::string_view productKey, bool isReward) {
    return PassReward(productKey, isReward);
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
    return HandOver(*row, {VipPoints(exp)}, isReward);
}

}  // namespace game::Utils
