#pragma once

#include "shop/exchange/ExchangePage.h"

namespace game {

// An errand of the stand-in, who buys what his coins reach, from the first row on.
struct ExchangeErrand {
    std::string Name;
    ePopup Screen;
    std::function<bool()> IsOpen;
    std::function<ExchangeShop()> Shop;
    std::vector<std::string> Taps;  // lead from the screen to the exchange

    bool Add() const;
};

}  // namespace game
