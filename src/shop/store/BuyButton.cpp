#include "shop/store/BuyButton.h"

#include "core/clock/KxTimer.h"
#include "playerdata/shop/Deliveries.h"
#include "shell/Screen.h"
#include "shell/widgets/UIRedDot.h"
#include "shop/store/StoreLink.h"
#include "tables/collection/CostumeTables.h"
#include "tables/collection/WingTables.h"
#include "tables/live/EventTables.h"
#include "tables/live/ShopTables.h"

namespace game {

COMPONENT(VipInfo);
COMPONENT(SaleBadge);
COMPONENT(BuyButton);

namespace {

// What the wings or the costume of an event will cost in gems; none for other products.
std::optional<double> PriceAfterEvent(const ShopSpecData& row) {
    const eItemType kind = Utils::ReplaceItemType(row.reward_type_01);
    if (kind != eItemType::wing && kind != eItemType::costume) return {};
    const int id = row.GetRewardDatas().at(0)._id;
    if (kind == eItemType::wing) {
        if (const auto* wing = KxSpecData::GetWing(id)) return wing->need_item_amount;
    } else if (const auto* costume = KxSpecData::GetCostume(id)) {
        return costume->purchase_amount;
    }
    return {};
}

// When the shelf on which the product stands is cleared; none for the shop's own.
std::optional<DateTime> EndOfShelf(const ShopSpecData& row) {
    const EventSpecData* event = row.product_type.starts_with("special_")
                                     ? KxSpecData::GetSpecialEvent()
                                 : row.product_type.starts_with("event_") ? KxSpecData::GetEvent()
                                                                          : nullptr;
    return event ? std::optional(event->end_date) : std::nullopt;
}

std::string LimitText(const ShopSpecData& row, int bought) {
    if (const std::optional<double> gems = PriceAfterEvent(row)) {
        return ToLocalizedStringFormat("end_event_wing_costume_gem_price",
                                       Utils::GetThousandCommaText(*gems));
    }
    const int limit = row.limit_count;
    if (limit == 0) return "";
    const std::string left =
        Format(bought > 0 ? "<color=green>{1}/{0}</color>" : "<color=green>{0}</color>", limit,
               limit - bought);
    if (row.purchase_type2 == "daily_repeat") {
        return ToLocalizedStringFormat("package_daily_limit", left);
    }
    const std::optional<TimeSpan> rest = KxUserData::TimeToWeeklyReset(row);
    if (!rest) {
        return ToLocalizedStringFormat("buy_cnt", Format("<color=orange>{0}</color>", limit));
    }
    if (const auto end = EndOfShelf(row); end && KxTimer::GetTime() + *rest >= *end) {
        return ToLocalizedStringFormat("event_once_buy_cnt_desc", left);
    }
    return ToLocalizedStringFormat("package_week_limit", left,
                                   Utils::ReplaceTimeLocalizedType1(*rest));
}

}  // namespace

void VipInfo::Init(int points) {
    _txtPoint->Value = "VIP +" + Utils::GetThousandCommaText(points);
    GetGameObject().SetActive(points > 0);
}

void SaleBadge::Show(const std::string& saleValue) {
    _txtSale->Value = "x" + saleValue;
    GetGameObject().SetActive(!saleValue.empty());
}

void BuyButton::Show(Purchase::Offer offer) {
    _offer = std::move(offer);
    Refresh();
}

void BuyButton::SetDotPath(std::string path) { _redDot->SetPath(std::move(path)); }

void BuyButton::OnEnable() {
    KxIap::CallStoreInitialized.Add(this, &BuyButton::Refresh, eSpan::Enabled);
    Purchase::CallGranted.Add(this, &BuyButton::Refresh, eSpan::Enabled);
    KxEventHandler::CallOneSecend.Add(this, &BuyButton::Refresh, eSpan::Enabled);
    Refresh();
}

void BuyButton::Refresh() {
    const ShopSpecData* row = _offer.Row();
    if (!row) return;
    const bool isAdvert = row->purchase_type == "ads", isFree = row->purchase_type == "free";
    const bool isWaiting = !KxIap::IsStoreInitialized();
    if (IsActiveAndEnabled()) CvsLoading::SetActive(*this, isWaiting, "IapWait");

    const int bought = _offer.TimesBought();
    std::string price = isFree ? ToLocalizedString("free") : KxIap::GetPrice(row->product_key);
    if (isAdvert) {
        price = row->limit_count == 0
                    ? ToLocalizedString(KxUserData::Mine().IsAdsRemove() ? "free" : "watch_ad")
                    : Format("{0}/{1}", row->limit_count - bought, row->limit_count);
    }
    _btn->LooksEnabled = !price.empty() && _offer.IsForSale() && _offer.SecondsToWait() <= 0;
    _txtPrice->Value = price.empty() && !isWaiting ? ToLocalizedString("store_closed") : price;
    _vipInfo->Init(_offer.VipPoints());
    if (_imgButton) {
        _imgButton->Skin = isAdvert ? "button-blue" : isFree ? "button-green" : "button-gold";
    }
    if (_goAdvert) _goAdvert->SetActive(isAdvert);
    if (!_txtLimit) return;
    const std::string limit = LimitText(*row, bought);
    _txtLimit->Value = limit;
    _txtLimit->GetGameObject().SetActive(!limit.empty());
}

void BuyButton::OnClickBuy() {
    if (InPlaceOfBuying) return InPlaceOfBuying();
    Purchase::Buy(_offer, this, [this] {
        Celebrate({.Sparks = &_btn->GetGameObject()});
        Bought();
    });
}

}  // namespace game
