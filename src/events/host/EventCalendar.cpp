#include "events/host/EventCalendar.h"

#include "core/clock/KxTimer.h"
#include "engine/app/FrameLoop.h"
#include "engine/dev/Commands.h"
#include "game/dev/Shortcuts.h"
#include "game/dev/Showcase.h"
#include "playerdata/events/EventUserData.h"
#include "tables/live/EventTables.h"

namespace game {

double EventCalendar::SecondsUntil(std::string_view eventKey) {
    constexpr double Overlap = 2;  // the event before it ends a moment after its start
    const DateTime now = KxTimer::GetTime();
    const EventSpecData* next = nullptr;
    for (const EventSpecData& run : KxSpecData::GetEvents()) {
        if (run.event_key != eventKey || run.end_date <= now) continue;
        if (!next || run.start_date < next->start_date) next = &run;
    }
    if (!next) throw DataError(Format("the calendar has no further run of {0}", eventKey));
    return std::max(static_cast<double>((next->start_date - now).count()) + Overlap, 0.0);
}

void EventCalendar::Visit(std::string_view eventKey, int tickets) {
    constexpr double GreetingSeconds = 6;  // in which the new day is noticed and its gifts come
    if (const double seconds = SecondsUntil(eventKey); seconds > 0) {
        Finger::Sleep(seconds);
        Finger::Wait(GreetingSeconds);
        Finger::BackToField();
    }
    KxUserData::AddEventDrawCurrency(tickets);
    Showcase::Ready();
    Showcase::Open(ePopup::PopupEvent);
    Finger::Settle();
}

// As many buttons as ever stand in one column: a festival, a hot time and all offers.
static const bool isFullestHudShown = Showcase::Add("CvsInGame/festival", {.Day = 30}, [] {
    constexpr double ToHotTime = 12 * 86400;
    Finger::Sleep(EventCalendar::SecondsUntil("special_700") + ToHotTime);
    Finger::Wait(6);
    Finger::BackToField();
});

static Routine SkipToEvent(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    const double seconds = EventCalendar::SecondsUntil(words[0]);
    if (seconds > 0) FrameLoop::Sleep(seconds);
}

static const bool hasEventCommand =
    Commands::Add("event KEY", "moves the clock to that event's next run: event_200", &SkipToEvent);

}  // namespace game
