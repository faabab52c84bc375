#pragma once

#include "shell/Screen.h"
#include "shell/widgets/KxUIBlackHole.h"
#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"

namespace game {

class SaleBadge;
struct ShopSpecData;

// A popup that sells one product, on the kind `offer-popup`. When it is closed it flies into the
// button that opens it again.
class OfferPopup : public Popup {
public:
    DESCRIBE(OfferPopup, Popup);

    HANDLER(ClosePopup) override;
    void OnEnablePopup() override;

protected:
    FIELD(eBlackHole, _home) = eBlackHole::none;
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<BuyButton>, _buy);

    void ShowProduct(const ShopSpecData& row);  // its title, picture, badge and price

    void OnEnable() override;
    virtual void RefreshUI() = 0;  // at the open, each second and after each purchase

private:
    FIELD(Ref<PackageBgPanel>, _banner);
    FIELD(Ref<SaleBadge>, _sale);

    void Refresh();

    bool _isFlying = false;
};

std::string ShortTimeText(int seconds);  // rounded to its largest unit, for the HUD

}  // namespace game
