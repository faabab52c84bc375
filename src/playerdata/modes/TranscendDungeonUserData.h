/*
 * Declares what is saved of the transcend dungeon: buffs with their levels, cleared quests and two
 * currencies, which the functions below reach for our own player.
 */
#pragma once

#include "Prelude.h"
#include "engine/data/RecordList.h"

namespace game {

struct TranscendDungeonBuff;

// The index and the level together pick the row that GetBuffInfo returns, and the index alone is
// the key in the list.
struct TranscendBuffUserData {
    SAVED(TranscendBuffUserData);
    FIELD(int, _idx) = 0;
    FIELD(int, _level) = 0;

    TranscendDungeonBuff GetBuffInfo() const;
};

// All but the exchange currency starts over each week.
struct TranscendDungeonUserData {
    using BuffInfo = TranscendBuffUserData;
    using List = RecordList<BuffInfo, &BuffInfo::_idx>;

    SAVED(TranscendDungeonUserData);
    FIELD(List, _buffLevelList);
    FIELD(std::vector<int>, _questClearList);
    FIELD(double, _transExchangeCnt) = 0;
    FIELD(double, _transUpgradeMatCnt) = 0;

    BuffInfo& GetBuffInfo(int idx) { return _buffLevelList.Get(idx); }
    void ResetWeekData();
};

namespace KxUserData {

void AddTransExchangeCurrency(double count);
double GetTransExchangeCurrency();
void AddTransUpgradeMat(double count);
double GetTransUpgradeMat();

}  // namespace KxUserData
}  // namespace game
