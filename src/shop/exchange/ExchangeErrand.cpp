#include "shop/exchange/ExchangeErrand.h"

#include "game/dev/Errands.h"
#include "tables/live/EventTables.h"

namespace game {

static std::map<eItemType, double> spent;

// Of the offers that he can pay; `None` without one.
static int DearestOffer(const ExchangeShop& shop) {
    constexpr int Endless = 999;
    const std::vector<const EventExchangeSpecData*> rows = shop.Rows();
    int dearest = ItemList::None;
    for (int i = 0; i < std::ssize(rows); ++i) {
        if (rows[i]->purchase_count >= Endless || !Exchange(shop, *rows[i]).IsAllowed()) continue;
        if (dearest == ItemList::None || rows[i]->exchange_count > rows[dearest]->exchange_count)
            dearest = i;
    }
    return dearest;
}

static void BuyDearestOffer(const ExchangeShop& shop) {
    const int offer = DearestOffer(shop);
    const Price price = Exchange(shop, *shop.Rows().at(offer)).Prices().front();
    const double coins = Wallet::Count(price.Kind);
    for (int tap = 0; tap < 2; ++tap) {  // the second one confirms
        const auto* cell = Finger::Find<ListCell<const EventExchangeSpecData*>>(
            [offer](auto& candidate) { return candidate.Index() == offer; });
        Finger::TryTap({cell, "_btnExchange"});
    }
    spent[price.Kind] += coins - Wallet::Count(price.Kind);
}

bool ExchangeErrand::Add() const {
    constexpr int MostPurchases = 30;
    const auto work = [taps = Taps, shop = Shop] {
        for (const std::string& tap : taps) Finger::Tap(tap);
        for (int i = 0; i < MostPurchases && DearestOffer(shop()) != ItemList::None; ++i)
            BuyDearestOffer(shop());
    };
    return Errands::Add(
        {.Name = Name,
         .Kind = eErrand::Spend,
         .Screen = Screen,
         .IsDue = [isOpen = IsOpen,
                   shop = Shop] { return isOpen() && DearestOffer(shop()) != ItemList::None; },
         .Do = work});
}

double ExchangeErrand::Spent(eItemType coin) {
    const auto found = spent.find(coin);
    return found == spent.end() ? 0 : found->second;
}

}  // namespace game
