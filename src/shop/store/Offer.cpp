// What the products of the table "Shop" hold, and what each kind does besides.

#include "backend/Backend.h"
#include "core/enums/ShopEnums.h"
#include "core/online/KxIap.h"
#include "engine/data/Json.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/daily/PassUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Screen.h"
#include "shop/store/Purchase.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/ShopTables.h"

namespace game::Purchase {

RECORD(Item);
RECORD(Offer);

namespace {

constexpr char VipText[] = "vip";
constexpr int AdvertPauseSeconds = 300;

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

void CompletePackage(const Offer& offer) {
    KxUserData::AddMission(eMissionCondition::shop_package_free, 1);
    const ShopSpecData* row = offer.Row();
    ProductUserData* record = KxUserData::GetProduct(offer.RecordKey);
    if (!row || !record || row->purchase_type2 != "daily_repeat") return;
    record->isDailyRep = 1;
    if (row->purchase_type != "ads") {
        record->coolTime = 1;
    } else if (row->product_type == "package") {
        record->coolTime = AdvertPauseSeconds;
    } else {  // of an event or the festival
        record->coolTime = KxSpecData::GetOptionInt("event_pack_ads_cool_time", AdvertPauseSeconds);
        TitleUserData::RegisterAddEventFreeRewardsBuyCount(1);
    }
}

// The key names the pass between its first and last "_": "pass_stage_2", "pass_event_601_1".
void CompletePass(const Offer& offer) {
    const std::string_view key = offer.RecordKey;
    const std::size_t first = key.find('_') + 1, last = key.rfind('_');
    const auto type = NamesOf<ePassType>().Find(key.substr(first, last - first), false);
    const auto id = ParseInt(key.substr(last + 1));
    if (!type || !id) return ReportError(offer.RecordKey + " names no pass");
    KxUserData::GetPassUserData().SetPaid(ePassType{*type}, *id);
    KxNoti::Check(eNoti::CheckPassAllNoti);
}

void CompleteDayPack(const Offer& offer) {
    ++KxUserData::GetKeyValue(offer.ProductKey + "_day_count", 0).valueInt;
    KxNoti::Check(eNoti::CheckDayPack);
}

void CompleteVipPack(const Offer&) { KxUi::ShowAlert(ToLocalizedString("vip_pack_buy"), 2); }

const bool areKindsKnown = AddKind("package", &CompletePackage) && AddKind("pass", &CompletePass) &&
                           AddKind("day_pack", &CompleteDayPack) &&
                           AddKind("vip_pack", &CompleteVipPack);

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
    const auto set = [&](const char* kind, const char* logTag, double seconds) {
        offer.Kind = kind;
        offer.LogTag = logTag;
        offer.Seconds = seconds;
    };
    std::vector<RewardData> rewards;
    if (row.product_type == "vip_pack") {
        set("vip_pack", "vip_pack", 0);
        rewards = Utils::VipPackReward(row.product_key, false);
    } else if (row.product_type == "pass") {
        set("pass", "pass_iap", 2.5);
    } else if (row.product_key.starts_with("day_pack_")) {
        set("day_pack", "day_package", 6);
    } else {
        rewards = row.GetRewardDatas();
    }
    for (const RewardData& reward : rewards) offer.Items.push_back(Item::Of(reward));
    if (row.vip_point > 0 && offer.Kind != "vip_pack") {
        offer.Items.push_back({VipText, static_cast<double>(row.vip_point)});
    }
    if (row.product_type.starts_with("limit_")) offer.LogTag = "limit_package";
    if (row.product_key.starts_with("gem_")) {
        set("", "shop_currency", 3);
        MultiplyFirstPurchase(offer, row);
    }
    return offer;
}

Offer Offer::OfPackage(const ShopSpecData& row) {
    Offer offer = Of(row);
    offer.Kind = "package";
    offer.LogTag = "shop_package";
    if (row.product_type != "package") {
        offer.Seconds = 5;
    } else if (row.vip_point > 0) {
        std::ranges::rotate(offer.Items, offer.Items.end() - 1);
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
    if (Kind == "vip_pack" && !Items.empty()) return Truncate<int>(Items.front().Count);
    const ShopSpecData* row = Row();
    return row ? row->vip_point : 0;
}

int Offer::TimesBought() const { return KxUserData::Mine().GetProductBuyCnt(RecordKey); }

bool Offer::IsSoldOut() const {
    const ShopSpecData* row = Row();
    return !row || (row->limit_count != 0 && TimesBought() >= row->limit_count);
}

int Offer::SecondsToWait() const {
    const ShopSpecData* row = Row();
    const ProductUserData* record = KxUserData::GetProduct(RecordKey);
    return row && record && row->purchase_type2 == "daily_repeat" ? record->coolTime : 0;
}

}  // namespace game::Purchase
