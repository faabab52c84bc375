/*
 * Serves the event tables and keeps a calendar, `schedule`, of what is running by the game's
 * clock. StartSchedule, handed to the event table, rebuilds the calendar from the rows. After that
 * the regular and the special event are searched again when the clock reads a new time, while hot
 * times begin and end in RefreshHotTimeEvent. The calendar holds pointers into the table's rows,
 * so it has to be rebuilt whenever those rows are replaced. The getters for draws, exchanges and
 * boards read their table or an index over it.
 */
#include "tables/live/EventTables.h"

#include <optional>
#include <utility>

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "tables/OptionLists.h"
#include "tables/live/EventData.h"

namespace game {

constexpr std::string_view HotTime = Utils::EVENT_TYPE_HOT_TIME;
constexpr std::string_view Special = Utils::EVENT_TYPE_SPECIAL;

namespace {

// Where the calendar stood when it was last looked at.
struct Schedule {
    // Empty until the first look, and so unequal to whatever the clock reads, which forces that
    // look to search.
    std::optional<DateTime> Time;
    const EventSpecData* Regular = nullptr;
    const EventSpecData* Special = nullptr;
    RowList<EventSpecData> RunningHotTimes;
    RowList<EventSpecData> ComingHotTimes;  // the next first
};

}  // namespace

static Schedule schedule;
static void StartSchedule();

static const Table<EventSpecData> events("Event", nullptr, &StartSchedule);

static const Table<EventDrawSpecData> draws("EventDraw");
static const RowsBy eventDraws(draws, &EventDrawSpecData::event_rNo);

static const Table<EventExchangeSpecData> exchanges(
    "EventExchange", [](std::vector<EventExchangeSpecData>& rows) {
        std::ranges::stable_sort(rows, {}, &EventExchangeSpecData::order);
    });
static const RowsBy exchangeIds(exchanges, &EventExchangeSpecData::rNo);

static const Table<EventMatchWordSpecData> boards("EventMatchWord");
static const RowsBy eventBoards(boards, &EventMatchWordSpecData::event_id);

static void StartSchedule() {
    schedule = {};
    const DateTime now = KxTimer::GetTime();
    for (const EventSpecData& event : events.All()) {
        // Both ends are exclusive in IsRunning, so a hot time that starts exactly now is filed
        // under coming; RefreshHotTimeEvent begins it once the clock has passed its start.
        if (event.event_type != HotTime || event.end_date <= now) continue;
        (event.IsRunning(now) ? schedule.RunningHotTimes : schedule.ComingHotTimes)
            .push_back(&event);
    }
    std::ranges::stable_sort(schedule.RunningHotTimes, {}, &EventSpecData::end_date);
    // RefreshHotTimeEvent stops at the first start that is still ahead, so it depends on this
    // order.
    std::ranges::stable_sort(schedule.ComingHotTimes, {}, &EventSpecData::start_date);
    // Fills the regular and the special event at once, since GetEventTypeToString reads the
    // calendar without looking at the clock.
    KxSpecData::RefreshCurrentEvent();
}

bool EventSpecData::IsRegular() const { return event_type != HotTime && event_type != Special; }

const std::vector<EventSpecData>& KxSpecData::GetEvents() { return events.All(); }

// Kills ask for the event, so the calendar is searched at most once for each second of the clock.
void KxSpecData::RefreshCurrentEvent() {
    const DateTime now = KxTimer::GetTime();
    // Stores the new time and compares the old one in a single step; a clock set back also differs
    // and leads to a new search.
    if (std::exchange(schedule.Time, now) == now) return;
    schedule.Regular = schedule.Special = nullptr;
    for (const EventSpecData& event : events.All()) {
        // Hot times must be left out here, because IsRegular is false for them and they would take
        // the place of the special event.
        if (!event.IsRunning(now) || event.event_type == HotTime) continue;
        const EventSpecData*& current = event.IsRegular() ? schedule.Regular : schedule.Special;
        // Of overlapping events of one kind, the first in the table wins.
        if (!current) current = &event;
    }
}

const EventSpecData* KxSpecData::GetEvent() {
    RefreshCurrentEvent();
    return schedule.Regular;
}

const EventData* KxSpecData::GetEventData() {
    const EventSpecData* event = GetEvent();
    return event ? EventData::Find(event->event_key) : nullptr;
}

const EventSpecData* KxSpecData::GetSpecialEvent() {
    RefreshCurrentEvent();
    return schedule.Special;
}

std::string KxSpecData::GetEventTypeToString() {
    return schedule.Regular ? Format("event_{0}", schedule.Regular->rNo) : "";
}

std::string KxSpecData::GetEventTabNameToLocalizedStr() {
    return schedule.Regular ? ToLocalizedString(GetEventTypeToString() + "_tab_name") : "";
}

// Hot times that came and went while the game slept never begin.
void KxSpecData::RefreshHotTimeEvent() {
    const DateTime now = KxTimer::GetTime();
    const auto isOff = [&](const EventSpecData* event) {
        return event->end_date < now || event->start_date > now;
    };
    bool hasChanged = std::erase_if(schedule.RunningHotTimes, isOff) > 0;
    RowList<EventSpecData>& coming = schedule.ComingHotTimes;
    auto next = coming.begin();
    for (; next != coming.end() && (*next)->start_date < now; ++next) {
        if (isOff(*next)) continue;
        schedule.RunningHotTimes.push_back(*next);
        hasChanged = true;
    }
    // Also drops the ones skipped above, so that they aren't looked at again.
    coming.erase(coming.begin(), next);
    // Raised after both lists are settled, so a handler that asks for the hot times gets the new
    // ones.
    if (hasChanged) KxEventHandler::CallRefreshHotTimeEvent();
}

const RowList<EventSpecData>& KxSpecData::GetHotTimeEvents() { return schedule.RunningHotTimes; }

std::string KxSpecData::GetHotTimeEventsDesc() {
    std::string lines;
    for (const EventSpecData* event : schedule.RunningHotTimes) {
        if (!lines.empty()) lines += '\n';
        lines += ToLocalizedString(event->resource1);
    }
    return lines;
}

const RowList<EventDrawSpecData>& KxSpecData::GetEventDrawList(int eventRno) {
    return eventDraws.All(eventRno);
}

const std::vector<EventExchangeSpecData>& KxSpecData::GetEventExchangeList() {
    return exchanges.All();
}

const EventExchangeSpecData* KxSpecData::GetEventExchange(int rNo) {
    return exchangeIds.First(rNo);
}

const EventMatchWordSpecData* KxSpecData::GetMatchWordBoard(int eventRno, int boardId) {
    return FirstRow(eventBoards.All(eventRno),
                    [&](const EventMatchWordSpecData& row) { return row.board_id == boardId; });
}

const RowList<OptionSpecData>& KxSpecData::GetSpecialEventWarmingUpInfo() {
    return GetOptionLists()._specialEventWarmingUpInfoList;
}

}  // namespace game
