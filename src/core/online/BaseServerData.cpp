/*
 * Keeps the time at which a copy falls due: construction and ResetTimer set it a full period
 * ahead, ModifyForceRefresh pulls it to now, and IsRefresh already counts that exact moment as
 * due.
 */
#include "core/online/BaseServerData.h"

#include "core/clock/KxTimer.h"
#include "tables/OptionSpecData.h"

namespace game {

BaseServerData::BaseServerData(int refreshSecond)
    : _refreshSecond(refreshSecond == UsualPeriod
                         ? KxSpecData::GetOptionInt("server_data_refresh_sec", 60)
                         : refreshSecond) {
    ResetTimer();
}

void BaseServerData::ResetTimer() {
    _nextRefreshTime = KxTimer::GetTime() + std::chrono::seconds(_refreshSecond);
}

bool BaseServerData::IsRefresh() const { return KxTimer::GetTime() >= _nextRefreshTime; }

void BaseServerData::ModifyForceRefresh() { _nextRefreshTime = KxTimer::GetTime(); }

}  // namespace game
