/*
 * Gives experience and time to the clover buffs, where an _endTime of 0 means not running. Both
 * loops look with GetCloverData and enlist only a clover they change, so idle ones are not added
 * to the save.
 */
#include "playerdata/collection/CloverUserData.h"

#include "core/KxEventHandler.h"
#include "engine/data/Json.h"
#include "game/GameState.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"
#include "shell/KxNoti.h"

namespace game {

RECORD(CloverData);
RECORD(CloverUserData);

void CloverUserData::AddExp(int exp, bool isAlwaysOn) {
    for (int id = 1; id <= CloverCount; ++id) {
        if (isAlwaysOn || GetCloverData(id)._endTime != 0)
            AddTo(_cloverList.GetEnlisted(id)._exp, exp);
    }
}

void CloverUserData::AddTimer(int seconds) {
    for (int id = 1; id <= CloverCount; ++id) {
        if (GetCloverData(id)._endTime == 0) continue;
        int& timeLeft = _cloverList.GetEnlisted(id)._endTime;
        AddTo(timeLeft, seconds);
        // A negative amount counts down: 10 seconds left and -15 give -5, which is set to 0 so
        // that the clover reads as stopped.
        if (timeLeft > 0) continue;
        timeLeft = 0;
        KxNoti::Check(eNoti::CheckCloverBuffNoti);
        KxEventHandler::CallCloverStatsRefresh();
    }
}

void KxUserData::AddCloverExp(int exp) {
    Mine().Clover().AddExp(exp, Mine().IsAdsRemove());
    KxEventHandler::CallCloverRefresh();
}

void KxUserData::AddCloverTimer(int seconds) {
    if (!gameState.HasDriver || Mine().IsAdsRemove()) return;
    Mine().Clover().AddTimer(seconds);
    KxEventHandler::CallCloverRefresh();
}

}  // namespace game
