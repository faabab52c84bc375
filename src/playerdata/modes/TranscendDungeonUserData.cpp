/*
 * Changes and reads the transcend currencies of our own player. Each Add method raises the refresh
 * event after the sum has changed, so a listener that reads it back gets the new amount.
 */
#include "playerdata/modes/TranscendDungeonUserData.h"

#include "core/KxEventHandler.h"
#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"
#include "tables/modes/TranscendTables.h"

namespace game {

RECORD(TranscendBuffUserData);
RECORD(TranscendDungeonUserData);

TranscendDungeonBuff TranscendBuffUserData::GetBuffInfo() const {
    return KxSpecData::GetBuffInfo(_idx, _level);
}

// The exchange currency is left out on purpose, as it outlives the week. No event is raised here.
void TranscendDungeonUserData::ResetWeekData() {
    _buffLevelList.clear();
    _questClearList.clear();
    _transUpgradeMatCnt = 0;
}

void KxUserData::AddTransExchangeCurrency(double count) {
    AddTo(Mine().Transcend()._transExchangeCnt, count);
    KxEventHandler::CallRefreshTranscendCurrency();
}

double KxUserData::GetTransExchangeCurrency() { return Mine().Transcend()._transExchangeCnt; }

void KxUserData::AddTransUpgradeMat(double count) {
    AddTo(Mine().Transcend()._transUpgradeMatCnt, count);
    KxEventHandler::CallRefreshTranscendCurrency();
}

double KxUserData::GetTransUpgradeMat() { return Mine().Transcend()._transUpgradeMatCnt; }

}  // namespace game
