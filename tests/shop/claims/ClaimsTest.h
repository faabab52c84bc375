#pragma once

#include "core/clock/KxTimer.h"
#include "core/enums/ShopEnums.h"
#include "engine/time/Clock.h"
#include "game/PowerCutTest.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/daily/AttendanceCheckUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/Screen.h"

namespace game {

// A player for whom all that is claimed is unlocked, and who has today's stamp. The field is empty.
template <class Base>
class WithClaimsOpen : public Base {
protected:
    WithClaimsOpen() {
        this->SetOptions({{"max_monstert_summon_cnt", 0}});
        KxTimer::TimeCheck(false);
        this->Run(0.1);
        KxUserData::GetMission()._missionLv = 37;
        KxUserData::SetKeyValue("day_pack_1_state", -1);
        KxUserData::RefreshAttendanceCheck();
        Calendar()._recivedDay = 1;
    }

    static AttendanceCheckUserData& Calendar() {
        return *KxUserData::GetAttendanceCheckData(ePassType::attendance_check, 1);
    }
    static double Gems() { return Wallet::Count(eItemType::gem); }

    // Moves the clock on to some seconds before that hour of the day, while the game runs.
    static void ApproachHour(int hour, int secondsBefore) {
        const TimeSpan way = std::chrono::hours(24 + hour) - TimeOfDay(KxTimer::GetTime());
        Clock::Skip(static_cast<double>((way % std::chrono::hours(24)).count() - secondsBefore));
        KxTimer::TimeCheck(false);
        Finger::Wait(0.2);
        KxUserData::Check5HourPass();
    }
};

using ClaimsTest = WithClaimsOpen<PlayTest>;
using ClaimsCutTest = WithClaimsOpen<PowerCutTest>;

}  // namespace game
