// The arenas in the awkward moments that every run must come through.

#include "core/KxEventHandler.h"
#include "game/GameState.h"
#include "modes/petarena/match/MapPvpPet.h"
#include "modes/runs/RunTest.h"
#include "playerdata/arena/PvpUserDatas.h"

namespace game {
namespace {

void WinWithTheHero() {
    gameState.PvpDmg1 += BigInt::PowerOfTen(100);
    RunTest::RunOutOfTime();
}

void WinWithThePets() {
    const PetMatch& match = *dynamic_cast<MapPvpPet&>(*KxGame::ins->_curMap)._match;
    for (const Ref<PetEntity>& pet : match.GetTeam(false)) {
        if (pet) pet->SetHp(0);
    }
    KxEventHandler::RefreshPvpPetTopHpUI();
}

int WinsOfTheHero() { return static_cast<int>(KxUserData::GetPVPExchangeCurrencyCnt()) / 10; }
int WinsOfThePets() { return static_cast<int>(KxUserData::GetPvpPetExchangeCurrencyCnt()) / 10; }

INSTANTIATE_TEST_SUITE_P(Arenas, EveryRunTest,
                         testing::Values(ModeCase{.Mode = eStageType::Pvp,
                                                  .Win = &WinWithTheHero,
                                                  .AtTimeOut = eOutcome::Failed,
                                                  .AtDeath = eOutcome::Won,
                                                  .TicketsOfAWin = 0,
                                                  .CountPayments = &WinsOfTheHero},
                                         ModeCase{.Mode = eStageType::PvpPet,
                                                  .Win = &WinWithThePets,
                                                  .TicketsOfAWin = 0,
                                                  .CountPayments = &WinsOfThePets}));

}  // namespace
}  // namespace game
