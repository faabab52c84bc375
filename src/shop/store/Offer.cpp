// What the products of the table "Shop" hold, and how they are shown.

#include "backend/Backend.h"
#include "core/online/KxIap.h"
#include "engine/data/Json.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/shop/Deliveries.h"
#include "shell/Screen.h"
#include "shop/store/Purchase.h"
#include "tables/live/ShopTables.h"

namespace game::Purchase {

RECORD(Item);
RECORD(Offer);

namespace {

constexpr char VipText[] = "vip";

void MultiplyFirstPurchase(Offer& offer, const ShopSpecData& row) {
    if (row.first_payment_mul <= 0) return;
    if (!KxUserData::Mine().Profile().IsFirstBuyProduct(row.product_key)) return;
    for (Item& item : offer.Items) {
        using enum eItemType;
        const eItemType kind = Utils::ReplaceItemType(item.Type);
        if (kind != vipPoint && kind != wing && kind != costume)
            item.Count *= row.first_payment_mul;
    }
}

}  // namespace

Item Item::Of(const RewardData& reward) {
    const bool isNamedByCount =
        reward._eItemType == eItemType::wing || reward._eItemType == eItemType::costume;
    return {reward._itemType, isNamedByCount ? reward._id : reward._cnt};
}

Offer Offer::Of(const ShopSpecData& row) {
    Offer offer;
    offer.Account = Backend::UserInDate();
    offer.ProductKey = row.product_key;
    offer.ProductType = row.product_type;
    offer.RecordKey = KxIap::ReplaceProductToEventId(row.product_key);
    const auto set = [&](const char* logTag, double seconds) {
        offer.LogTag = logTag;
        offer.Seconds = seconds;
    };
    for (const RewardData& reward : offer.IsVipPack() ? Utils::VipPackReward(row.product_key, false)
                                                      : KxUserData::GoodsOf(row)) {
        offer.Items.push_back(Item::Of(reward));
    }
    if (row.vip_point > 0 && !offer.IsVipPack()) {
        offer.Items.push_back({VipText, static_cast<double>(row.vip_point)});
    }
    if (offer.IsVipPack()) set("vip_pack", 0);
    if (row.product_type == "pass") set("pass_iap", 2.5);
    if (row.product_key.starts_with("day_pack_")) set("day_package", 6);
    if (row.product_type.starts_with("limit_") || row.product_type == "bundle") {
        offer.LogTag = "limit_package";
    }
    if (row.product_key.starts_with("gem_")) {
        set("shop_currency", 3);
        MultiplyFirstPurchase(offer, row);
    }
    return offer;
}

Offer Offer::OfPackage(const ShopSpecData& row) {
    Offer offer = Of(row);
    offer.LogTag = "shop_package";
    if (row.product_type != "package") {
        offer.Seconds = 5;
    } else if (row.vip_point > 0) {
        std::rotate(offer.Items.begin(), offer.Items.end() - 1, offer.Items.end());
    }
    return offer;
}

const ShopSpecData* Offer::Row() const { return KxSpecData::GetShop(ProductKey, ProductType); }

std::vector<RewardData> Offer::Rewards() const {
    std::vector<RewardData> rewards;
    for (const Item& item : Items) {
        if (auto reward = Utils::ReplaceRewardData(item.Type, item.Count)) {
            rewards.push_back(std::move(*reward));
        }
    }
    return rewards;
}

int Offer::VipPoints() const {
    if (IsVipPack() && !Items.empty()) return Truncate<int>(Items.front().Count);
    const ShopSpecData* row = Row();
    return row ? row->vip_point : 0;
}

int Offer::TimesBought() const { return KxUserData::Mine().GetProductBuyCnt(RecordKey); }

bool Offer::IsForSale() const {
    const ShopSpecData* row = Row();
    return row && RecordKey == KxIap::ReplaceProductToEventId(ProductKey) &&
           KxUserData::IsForSale(*row);
}

int Offer::SecondsToWait() const {
    const ShopSpecData* row = Row();
    const ProductUserData* record = KxUserData::GetProduct(RecordKey);
    return row && record && row->purchase_type2 == "daily_repeat" ? record->coolTime : 0;
}

}  // namespace game::Purchase
