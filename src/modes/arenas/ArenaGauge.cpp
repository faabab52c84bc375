/*
 * Leads from a finished match to the next one or to the lobby. ShowResult hands a step to the
 * popup; the step starts GoOn, which checks the wish, the tickets and the entry, then enters a new
 * match or leaves the stage.
 */
#include "modes/arenas/ArenaGauge.h"

#include "core/clock/GameDay.h"
#include "playerdata/CurrencyUserData.h"
#include "shell/Screen.h"

namespace game {

COMPONENT(ArenaGauge);

void ArenaGauge::ShowResult(ePopup popup, const std::function<void(Step)>& open) {
    const auto goOn = [gauge = Ref(this)] {
        if (gauge && !gauge->IsOver()) gauge->StartRoutine(gauge->GoOn());
    };
    Guard([&] { open(goOn); });
    // If the popup isn't there, nobody would run the step, so it runs at once.
    if (!KxUi::GetOpenPopup(popup)) goOn();
}

Routine ArenaGauge::GoOn() {
    // The step may come more than once. The flag lets one routine through, and the token lowers it
    // however that routine ends.
    if (std::exchange(_isGoingOn, true)) co_return;
    const Token going([gauge = Ref(this)] {
        if (gauge) gauge->_isGoingOn = false;
    });
    const Token block = CvsLoading::Block(_stageType == eStageType::Pvp ? "PVP_AUTO_BATTLE"
                                                                        : "PVP_PET_AUTO_BATTLE");
    co_await NextFrame();
    const bool goesOn =
        WantsNextMatch() && KxUserData::GetTicketCnt(_stageType) != 0 && Utils::CanEnterPVPBattle();
    if (!goesOn) {
        ExitStage(true);
        OpenLobby();
        co_return;
    }
    // A new match ends this routine, and so does leaving.
    const auto hasFailed = std::make_shared<bool>(false);
    // The flag is shared, as the answer may come when this routine is already gone.
    EnterNextMatch(
        [hasFailed](bool isIn) { isIn ? KxUi::AllClosePopup() : void(*hasFailed = true); });
    while (!*hasFailed) co_await NextFrame();
    ExitStage(true);
}

}  // namespace game
