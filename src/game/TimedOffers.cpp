#include "game/TimedOffers.h"

#include "playerdata/shop/LimitPackages.h"
#include "playerdata/shop/Vip.h"
#include "shell/Alerts.h"

namespace game {

void TimedOffers::PassSecond() {
    CallVipPack(KxUserData::UpdateShowVipPackCoolTime());
    UpdateLimitPackageTimeRemaining();
}

// Of several packages that start together, only the last gets the popup.
void TimedOffers::UpdateLimitPackageTimeRemaining() {
    ProductList& packages = KxUserData::GetProgressLimitPackageList();
    std::string newKey;
    bool hasEnded = false;
    for (ProductUserData& package : packages) {
        if (!package.isShow && KxUi::GetPopupCount() == 0) {
            package.isShow = 1;
            newKey = package.product_key;
        }
        if (package.coolTime > 0 && --package.coolTime == 0) hasEnded = true;
    }
    if (hasEnded) KxUserData::CheckDoneAllLimitPackage();

    ProductUserData* shown = KxUserData::GetProgressLimitPackage(newKey);
    if (shown) CallShowLimitPackage(shown);
    const std::size_t before = std::exchange(_curLimitPackageLength, packages.size());
    if (shown || hasEnded || before != packages.size()) CallLimitPackagesChanged();
}

}  // namespace game
