/*
 * Shared behaviour of popups that sell one product. Each second and after each purchase Refresh
 * calls the derived RefreshUI, unless the popup is inactive or flying to its button.
 */
#include "shop/offers/OfferPopup.h"

#include "shop/pages/CellPackage.h"
#include "shop/store/BuyButton.h"
#include "tables/live/ShopTables.h"

namespace game {

std::string ShortTimeText(int seconds) {
    constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    const int unit = seconds >= Day ? Day : seconds >= Hour ? Hour : seconds >= Minute ? Minute : 1;
    // Half a unit is added so that cutting at the first space rounds: 5400 seconds plus 1800 make
    // 7200, two hours.
    const std::string text = Utils::ReplaceTimeLocalizedType1(TimeSpan(seconds + unit / 2));
    return text.substr(0, text.find(' '));
}

void OfferPopup::ShowProduct(const ShopSpecData& row) {
    _txtTitle->Value = CellPackage::TitleOf(row);
    _banner->Refresh(row);
    _sale->Show(row.sale_value);
    _buy->Show(Purchase::Offer::Of(row));
}

void OfferPopup::OnEnable() {
    KxEventHandler::CallOneSecend.Add(this, &OfferPopup::Refresh, eSpan::Enabled);
    Purchase::CallGranted.Add(this, &OfferPopup::Refresh, eSpan::Enabled);
}

void OfferPopup::Refresh() {
    if (IsActive() && !_isFlying) RefreshUI();
}

void OfferPopup::OnEnablePopup() {
    Popup::OnEnablePopup();
    Refresh();
}

void OfferPopup::ClosePopup() {
    if (_isFlying || !IsActive()) return;
    const GameObject* home = _home == eBlackHole::none ? nullptr : KxUIBlackHole::Get(_home);
    if (!home || !home->IsActive()) return Popup::ClosePopup();
    // Set before the flight starts, so that a second close or a refresh cannot interrupt it.
    _isFlying = true;
    _cg->BlocksTouches = false;
    KxUIBlackHole::StartBlackHole(GetGameObject(), *_rtRoot, _home, [this] {
        _isFlying = false;
        Popup::ClosePopup();
    });
}

}  // namespace game
