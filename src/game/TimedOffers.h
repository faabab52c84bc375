#pragma once

#include "Prelude.h"

namespace game {

struct ProductUserData;

// Counts down the VIP's offer and the limited packages. Their buttons and popups follow the events.
class TimedOffers {
public:
    Event<ProductUserData*> CallVipPack;  // each second: the running offer, or null
    Event<ProductUserData*> CallShowLimitPackage;
    Event<> CallLimitPackagesChanged;

    void PassSecond();

private:
    void UpdateLimitPackageTimeRemaining();

    std::size_t _curLimitPackageLength = 0;
};

}  // namespace game
