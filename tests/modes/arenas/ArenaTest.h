#pragma once

#include <ostream>

#include "backend/Operator.h"
#include "core/clock/KxTimer.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "modes/arenas/Arena.h"
#include "modes/petarena/PvpPet.h"
#include "playerdata/PlayerRecords.h"
#include "shell/Screen.h"

namespace game {

// What tests of both arenas must know of one.
struct ArenaCase {
    eStageType Mode;
    ePopup Lobby;
    ePopup Result;
    std::string Choice, Match, Enter, Exchange;  // the buttons on the way

    static ArenaCase OfHeroes() {
        return {eStageType::Pvp, ePopup::PopupPVP, ePopup::PopupPvpResult, "btnPvpHero",
                "btnHeroMatch",  "btnHeroEnter",   "tabHeroExchange"};
    }
    static ArenaCase OfPets() {
        return {eStageType::PvpPet, ePopup::PopupPvpPet, ePopup::PopupPvpPetResult, "btnPvpPet",
                "btnPetMatch",      "btnPetEnter",       "tabPetExchange"};
    }
};

inline void PrintTo(const ArenaCase& arena, std::ostream* out) { *out << ToName(arena.Mode); }

// A player of day 30 with five tickets and coins to spend, among villagers, and matches of a
// second. `Base` is any fixture of the running game.
template <class Base>
class InArena : public Base, public testing::WithParamInterface<ArenaCase> {
protected:
    void SetUp() override {
        Base::Await(Operator::SetVillagers(true));
        KxUserData::SetCountryCode("KR");
        Days::Adopt(30);
        PvpUserDatas& arena = KxUserData::Mine().Arena();
        arena._pvpExchangeCurrency = arena._pvpPetExchangeCurrency = 500;
        KxUserData::Mine().Event()._exchangeWeeklyList.clear();  // of both exchanges, too
        MakeSparringPartner();                                   // fills an empty deck, too
        Base::SetOptions({{"pvp_play_time", 1}, {"pvp_pet_play_time", 1}});
        Base::StartGame();
        KxUserData::SaveAllServerData();
        Base::Run(1);
        KxUserData::AddTicketCnt(Case().Mode, 5 - Tickets());
        KxTimer::TimeCheck(false);  // from now on it also hears of a device that wakes up
    }

    static const ArenaCase& Case() { return InArena::GetParam(); }
    static Arena Rules() { return Arena(Case().Mode); }
    static int Tickets() { return KxUserData::GetTicketCnt(Case().Mode); }
    static int Matches() { return static_cast<int>(Rules().History().size()); }

    static void OpenLobby() {
        ASSERT_TRUE(Finger::Go(ePopup::PopupPvpEnter));
        Finger::Tap(Case().Choice);
    }

    static void OpenSettings() {
        OpenLobby();
        Finger::Tap(Case().Match);
    }

    static void Enter() {
        OpenSettings();
        Finger::Tap(Case().Enter);
    }

    static bool AwaitResult() {
        return Base::RunUntil([] { return KxUi::IsPopupActive(Case().Result); });
    }
};

}  // namespace game
