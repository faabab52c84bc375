// How the stand-in spends what he wins in the arenas.

#include "core/Constants.h"
#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "shop/exchange/ExchangePage.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {
namespace {

struct Stall {
    const char* Name;
    eButtonUnlockType Arena;
    int Id;
    eItemType Coin;
    const char* ArenaButton;
    const char* Tab;
};

bool AddExchangeErrand(const Stall& stall) {
    const auto countInReach = [stall] {
        return ExchangesInReach({.Id = stall.Id, .Currency = stall.Coin});
    };
    return Errands::Add(
        {.Name = stall.Name,
         .Kind = eErrand::Spend,
         .Screen = ePopup::PopupPvpEnter,
         .IsDue = [=] { return !Utils::IsContentLock(stall.Arena) && countInReach() > 0; },
         .Do =
             [=] {
                 constexpr int TapsForOne = 2;
                 Finger::Tap(stall.ArenaButton);
                 Finger::Tap(stall.Tab);
                 Finger::TapAll("_btnExchange", TapsForOne * countInReach());
             }});
}

[[maybe_unused]] const bool areCoinsSpent =
    AddExchangeErrand({"hero-arena-coins", eButtonUnlockType::btn_pvp_enter,
                       Utils::PVP_EXCHANGE_EVENT_RNO, eItemType::pvp_exchange, "btnPvpHero",
                       "tabHeroExchange"}) &&
    AddExchangeErrand({"pet-arena-coins", eButtonUnlockType::btn_pvp_pet_enter,
                       Utils::PVP_PET_EXCHANGE_EVENT_RNO, eItemType::pvp_pet_exchange, "btnPvpPet",
                       "tabPetExchange"});

}  // namespace
}  // namespace game
