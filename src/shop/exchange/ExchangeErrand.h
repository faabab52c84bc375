#pragma once

#include "shop/exchange/ExchangePage.h"

namespace game {

// An errand of the stand-in. He takes what an exchange offers only so often, the dearest first.
struct ExchangeErrand {
    std::string Name{};
    ePopup Screen;
    std::function<bool()> IsOpen;
    std::function<ExchangeShop()> Shop;
    std::vector<std::string> Taps{};  // lead from the screen to the exchange

    bool Add() const;
    static double Spent(eItemType coin);  // at all exchanges, since the game was started
};

}  // namespace game
