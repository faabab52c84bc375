#pragma once

#include "engine/base/DateTime.h"

namespace game {

// A copy of something that the service has, with the time from which it must be asked for again.
class BaseServerData {
public:
    static constexpr int UsualPeriod = -1;  // the option "server_data_refresh_sec"

    explicit BaseServerData(int refreshSecond = UsualPeriod);  // it is fresh at first

    void ResetTimer();
    bool IsRefresh() const;  // it is due
    void ModifyForceRefresh();

private:
    engine::DateTime _nextRefreshTime;
    int _refreshSecond;
};

}  // namespace game
