// How the stand-in spends what he wins in the arenas.

#include "core/Constants.h"
#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "shop/exchange/ExchangeErrand.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

// Fills in what both arenas have in common. The name and the taps are left to the caller, who must
// set them before Add.
static ExchangeErrand SpendingCoinsOf(eButtonUnlockType arena, ExchangeShop shop) {
    // The lock is looked up at each call, so an arena unlocked later opens its errand without a
    // new registration.
    return {.Screen = ePopup::PopupPvpEnter,
            .IsOpen = [arena] { return !Utils::IsContentLock(arena); },
            .Shop = [shop = std::move(shop)] { return shop; }};
}

static bool AddArenaErrands() {
    ExchangeErrand heroes =
        SpendingCoinsOf(eButtonUnlockType::btn_pvp_enter,
                        {.Id = Utils::PVP_EXCHANGE_EVENT_RNO, .Currency = eItemType::pvp_exchange});
    heroes.Name = "hero-arena-coins";
    heroes.Taps = {"btnPvpHero", "tabHeroExchange"};
    ExchangeErrand pets = SpendingCoinsOf(
        eButtonUnlockType::btn_pvp_pet_enter,
        {.Id = Utils::PVP_PET_EXCHANGE_EVENT_RNO, .Currency = eItemType::pvp_pet_exchange});
    pets.Name = "pet-arena-coins";
    pets.Taps = {"btnPvpPet", "tabPetExchange"};
    return heroes.Add() && pets.Add();
}

// Runs while statics are initialised. Outside a developer build the second half isn't evaluated,
// and no errand is added.
static const bool areArenaCoinsSpent = Build::IsDeveloper && AddArenaErrands();

}  // namespace game
