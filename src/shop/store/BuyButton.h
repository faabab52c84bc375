#pragma once

#include "engine/ui/Widgets.h"
#include "shop/store/Purchase.h"

namespace game {

class UIRedDot;

// `vip-info`: the points that a purchase brings; hidden without any.
class VipInfo : public Component {
public:
    DESCRIBE(VipInfo);

    void Init(int points);

private:
    FIELD(Ref<Text>, _txtPoint);
};

// `sale-badge`: "x5" on a burst; hidden for a row without a `sale_value`.
class SaleBadge : public Component {
public:
    DESCRIBE(SaleBadge);

    void Show(const std::string& saleValue);

private:
    FIELD(Ref<Text>, _txtSale);
};

// `buy-button bought=Handler`: the price, and beside it the limit and the VIP points. A tap buys
// the offer that it shows. It holds back the player until the store has answered.
class BuyButton : public Component {
public:
    DESCRIBE(BuyButton);

    void Show(Purchase::Offer offer);
    void SetDotPath(std::string path);
    const ShopSpecData* Row() const { return _offer.Row(); }

    std::function<void()> InPlaceOfBuying;

private:
    FIELD(Event<>, Bought);
    FIELD(Ref<Button>, _btn);
    FIELD(Ref<Text>, _txtPrice);
    FIELD(Ref<VipInfo>, _vipInfo);
    FIELD(Ref<Image>, _imgButton, eRule::Optional);
    FIELD(Ref<GameObject>, _goAdvert, eRule::Optional);
    FIELD(Ref<Text>, _txtLimit, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDot, eRule::Optional);
    HANDLER(OnClickBuy);

    void OnEnable() override;
    void Refresh();

    Purchase::Offer _offer;
};

}  // namespace game
