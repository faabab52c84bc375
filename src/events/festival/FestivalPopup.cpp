/*
 * Keeps a festival screen in step with the festival. Each showing calls Begin and then a first
 * tick; after that the one-second event renews the countdown and calls Tick. Once the tables give
 * no festival, the tick closes the popup and refreshes the event buttons. VisitFestival puts the
 * game into a running festival for showcases.
 */
#include "events/festival/FestivalPopup.h"

#include "core/clock/KxTimer.h"
#include "engine/time/Clock.h"
#include "events/host/EventCalendar.h"
#include "game/GameState.h"
#include "game/dev/Finger.h"
#include "playerdata/Resets.h"
#include "playerdata/daily/AttendanceCheckUserData.h"
#include "playerdata/daily/AttendanceRules.h"
#include "playerdata/events/EventUserData.h"
#include "tables/live/EventTables.h"

namespace game {

COMPONENT(FestivalPopup);

void FestivalPopup::OnEnable() {
    KxEventHandler::CallOneSecend.Add(this, &FestivalPopup::OnCallOneSec, eSpan::Enabled);
}

void FestivalPopup::OnEnablePopup() {
    Popup::OnEnablePopup();
    const EventSpecData* festival = KxSpecData::GetSpecialEvent();
    if (!festival) return;  // the first tick closes it
    Begin(*festival);
    OnCallOneSec();
}

void FestivalPopup::OnCallOneSec() {
    if (const EventSpecData* festival = KxSpecData::GetSpecialEvent()) {
        if (_endTime) _endTime->Until(festival->end_date);
        return Tick();
    }
    ClosePopup();
    shellState.RefreshEventButtons();
}

void VisitFestival(int warmingUps) {
    constexpr double UntilMorning = 9 * 3600;
    // Zero or less skips nothing. A start two days off, 172,800 seconds, skips 205,200, which
    // lands nine hours after it.
    if (const double seconds = EventCalendar::SecondsUntil("special_700"); seconds > 0) {
        Clock::Skip(seconds + UntilMorning);
        KxTimer::TimeCheck(false);
        Finger::Wait(0.2);
    }
    KxUserData::RefreshAttendanceCheck();
    for (AttendanceCheckUserData& calendar : KxUserData::GetAttendanceCheckList()) {
        calendar._recivedDay = KxUserData::LastDayDue(calendar);
    }
    KxUserData::SaveCheck();
    std::vector<int>& taken = KxUserData::Mine().Event()._specialWarmingupReceiveList;
    taken.clear();
    // Stores 0 up to warmingUps - 1: 2 gives 0 and 1, and 0 leaves the list empty.
    for (int index = 0; index < warmingUps; ++index) taken.push_back(index);
    gameState.RefreshNoti(true);
    shellState.RefreshEventButtons();
    Finger::BackToField();
}

}  // namespace game
