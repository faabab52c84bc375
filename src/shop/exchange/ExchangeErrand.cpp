#include "shop/exchange/ExchangeErrand.h"

#include "game/dev/Errands.h"
#include "tables/live/EventTables.h"

namespace game {

// He leaves out what never sells out.
static int CountInReach(const ExchangeShop& shop) {
    constexpr int Endless = 999;
    double coins = Wallet::Count(shop.Currency);
    int count = 0;
    for (const EventExchangeSpecData* row : shop.Rows()) {
        if (row->purchase_count >= Endless) continue;
        const Exchange exchange(shop, *row);
        const double price = exchange.Prices().front().Amount;
        const int times = std::min(exchange.Left(), Truncate<int>(coins / price));
        coins -= times * price;
        count += times;
    }
    return count;
}

bool ExchangeErrand::Add() const {
    constexpr int TapsForOne = 2;
    const auto work = [taps = Taps, shop = Shop] {
        for (const std::string& tap : taps) Finger::Tap(tap);
        Finger::TapAll("_btnExchange", TapsForOne * CountInReach(shop()));
    };
    return Errands::Add(
        {.Name = Name,
         .Kind = eErrand::Spend,
         .Screen = Screen,
         .IsDue = [isOpen = IsOpen, shop = Shop] { return isOpen() && CountInReach(shop()) > 0; },
         .Do = work});
}

}  // namespace game
