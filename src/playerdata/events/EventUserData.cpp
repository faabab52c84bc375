/*
 * Keeps what the player has in timed events in a ring of slots and moves on to the next slot when
 * a new event starts. The slot accessors go through Current to GetEventIdx, which finds or clears
 * the slot of the running event, so even a plain getter may change the record. Without a running
 * event they give null or 0, and additions to the slots are dropped. Kills are kept apart, in one
 * record for each event, and the special event's buff has its own end time.
 */
#include "playerdata/events/EventUserData.h"

#include <cmath>
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Counters.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/live/EventTables.h"
#include "tables/live/PassTables.h"
#include "tables/live/QuestTables.h"

namespace game {

RECORD(EventCurrencyData);
RECORD(EventDrawUserData);
RECORD(EventExchangeUserData);
RECORD(EventMapleDatas);
RECORD(EventMatchBoardData);
RECORD(EventFindingSamePicturesUserData);
RECORD(EventUserData);
RECORD(EventMonsterKillUserData);

namespace {

constexpr int NoEvent = -1;
constexpr double DefaultSpecialBuffPercent = 50;
constexpr std::size_t WarmingupRewardCount = 5;
constexpr double NewBoardAlertSeconds = 1.5;
constexpr TimeSpan Overlap(1);  // an event ends a second after the next has begun
constexpr double KillsBetweenPassChecks = 100;

// What the repeating quests of each slot's event count.
constexpr EventUserData::Slots<eQuestCondiType> RepeatQuests{
    eQuestCondiType::EventRepeat, eQuestCondiType::EventRepeat17, eQuestCondiType::EventRepeat18};

EventUserData& Events() { return KxUserData::Mine().Event(); }

// The quests of all events count all year, so what an event finds at its start is not its own.
void ClearQuestsOf(int eventRno) {
    // Event 7 has its quests under the type named "event_7"; an event without such a type has
    // nothing to clear.
    const auto number = NamesOf<eQuestType>().Find("event_" + ToText(eventRno));
    if (!number) return;
    QuestValueDatas::List& records = KxUserData::Mine().Quest()._questValueDatas._questList;
    for (const QuestSpecData* quest : KxSpecData::GetQuests(static_cast<eQuestType>(*number))) {
        if (QuestValueData* record = records.Find(quest->rNo)) record->cnt = record->clearCnt = 0;
    }
}

// Hands the slot to an event and wipes what the former one left in it, the count of the slot's
// repeating quest included. Whatever is to be carried over into the slot has to be moved after
// this.
void ClearSlot(EventUserData& events, int slot, int eventRno) {
    events._eventRnos[slot] = eventRno;
    events._boardPositions[slot] = 0;
    events._eventDrawLists[slot] = {};
    (events._currenyDatas[slot] = {})._eventRno = eventRno;
    (events._eventMapleDatas[slot] = {})._rNo = eventRno;
    (events._matchEvents[slot] = {})._eventRno = eventRno;
    (events._findingSamePictures[slot] = {})._eventRno = eventRno;
    KxUserData::SetQuestValue(RepeatQuests[slot], 0);
    ClearQuestsOf(eventRno);
}

// Asks whether the festival was running when the event ended. An event that ends at 00:00:01
// because the next began at 00:00:00 is judged at 00:00:00.
bool HasEndedInFestival(int eventRno) {
    const EventSpecData* festival = KxSpecData::GetSpecialEvent();
    return festival && std::ranges::any_of(KxSpecData::GetEvents(), [&](const EventSpecData& run) {
               // A run of the same event that is still to come says nothing about the one just
               // played.
               const bool hasBegun = run.start_date < KxTimer::GetTime();
               return run.rNo == eventRno && hasBegun &&
                      festival->IsRunning(run.end_date - Overlap);
           });
}

// Empties the old purse while filling the new one, so the same money cannot be moved twice. The
// draw currency stays behind.
void MoveFestivalMoney(EventCurrencyData& from, EventCurrencyData& to) {
    AddTo(to._exchangeCurrency, std::exchange(from._exchangeCurrency, 0));
    AddTo(to._specialExchangeCurrent, std::exchange(from._specialExchangeCurrent, 0));
}

// The entry of the running event, or null.
template <class Entry>
Entry* Current(EventUserData::Slots<Entry>& slots) {
    const int slot = KxUserData::GetEventIdx();
    return slot == NoEvent ? nullptr : &slots[slot];
}

// A slot of a save that is older than the game has a board that belongs to no event yet.
template <class Board>
Board* CurrentBoard(EventUserData::Slots<Board>& slots, int eventRno) {
    Board* board = Current(slots);
    if (board && board->_eventRno == 0) board->_eventRno = eventRno;
    return board;
}

int CountOf(int EventCurrencyData::*currency) {
    const EventCurrencyData* purse = KxUserData::GetEventCurrencyData();
    return purse ? purse->*currency : 0;
}

// Adds to the running event's purse and then tells the listeners, by default those of the exchange
// currency. False without an event, and then no one is told.
bool Add(int EventCurrencyData::*currency, int count,
         Event<>& refresh = KxEventHandler::CallEventExchangeCurrencyRefresh) {
    EventCurrencyData* purse = KxUserData::GetEventCurrencyData();
    if (!purse) return false;
    AddTo(purse->*currency, count);
    refresh();
    return true;
}

}  // namespace

// Asking also ends the buff: once its time is over or the special event is gone, the end time is
// cleared and the listeners are told. While the clock is not known the answer is no, but the end
// time is kept.
bool EventUserData::IsActiveSpecialBuff() {
    if (_specialBuffEndTime.empty() || !KxTimer::IsKnown()) return false;
    if (KxSpecData::GetSpecialEvent() &&
        ParseAnyDateTime(_specialBuffEndTime) >= KxTimer::GetTime())
        return true;
    // Cleared before anyone is told, so a listener that asks again returns at the first test
    // instead of coming back here.
    _specialBuffEndTime.clear();
    KxEventHandler::CallEventBuffStatsRefresh();
    KxNoti::Check(eNoti::CheckSpecialEventBuff);
    return false;
}

SpecialBuffOptions EventUserData::GetSpeicialBuffOptions() {
    const OptionSpecData* option = KxSpecData::GetOption("special_event_buff_value");
    if (option) return {option->value_0, option->value_1, option->value_2};
    return {DefaultSpecialBuffPercent, DefaultSpecialBuffPercent, DefaultSpecialBuffPercent};
}

bool EventUserData::IsWarmingupAllClear() const {
    return _specialWarmingupReceiveList.size() >= WarmingupRewardCount;
}

// Finds the slot of the running event, or takes the one after the last used and clears it: with 3
// slots, a new event after slot 2 goes into slot 0. The index is then stored, so later calls see
// no change of slots.
int KxUserData::GetEventIdx() {
    const EventSpecData* event = KxSpecData::GetEvent();
    if (!event) return NoEvent;
    EventUserData& events = Events();
    const int last = FloorModulo(events._curEventIdx, EventUserData::SlotCount);
    int slot = static_cast<int>(std::ranges::find(events._eventRnos, event->rNo) -
                                events._eventRnos.begin());
    if (slot == EventUserData::SlotCount) {
        slot = (last + 1) % EventUserData::SlotCount;
        ClearSlot(events, slot, event->rNo);
    }
    // Runs after ClearSlot, which would otherwise wipe the money just moved. `last` still names
    // the former event's slot here.
    if (slot != last && HasEndedInFestival(events._eventRnos[last])) {
        MoveFestivalMoney(events._currenyDatas[last], events._currenyDatas[slot]);
    }
    return events._curEventIdx = slot;
}

void KxUserData::SetEventBoardPos(int position) {
    if (int* place = Current(Events()._boardPositions)) *place = position;
}

void KxUserData::AddEventBoardPos(int steps) {
    if (int* place = Current(Events()._boardPositions)) AddTo(*place, steps);
}

int KxUserData::GetEventBoardPos() {
    const int* place = Current(Events()._boardPositions);
    return place ? *place : 0;
}

EventCurrencyData* KxUserData::GetEventCurrencyData() { return Current(Events()._currenyDatas); }

void KxUserData::AddEventDrawCurrency(int count) {
    Add(&EventCurrencyData::_drawCurrency, count, KxEventHandler::CallEventDrawCurrencyRefresh);
}

void KxUserData::AddEventExchangeCurrency(int count) {
    Add(&EventCurrencyData::_exchangeCurrency, count);
}

void KxUserData::AddEventSpecialExchangeCurrency(int count) {
    Add(&EventCurrencyData::_specialExchangeCurrent, count);
}

int KxUserData::GetEventDrawCurrencyCnt() { return CountOf(&EventCurrencyData::_drawCurrency); }

int KxUserData::GetEventExchangeCnt() { return CountOf(&EventCurrencyData::_exchangeCurrency); }

int KxUserData::GetEventSpecialExchangeCnt() {
    return CountOf(&EventCurrencyData::_specialExchangeCurrent);
}

// Fills the same draw currency as AddEventDrawCurrency, but tells the listeners of the exchange
// currency.
void KxUserData::AddSpecialEventDrawCurrency(int count) {
    Add(&EventCurrencyData::_drawCurrency, count);
}

void KxUserData::AddSpecialEventExchangeCurrency(int count) { AddEventExchangeCurrency(count); }

void KxUserData::AddSpecialEventExchangeTicketCurrency(int count) {
    AddEventSpecialExchangeCurrency(count);
}

int KxUserData::GetSpecialEventExchangeCnt() { return GetEventExchangeCnt(); }

int KxUserData::GetSpecialEventExchangeTicketCnt() { return GetEventSpecialExchangeCnt(); }

int KxUserData::GetSpecialEventBuffNeedTicketCnt() {
    const OptionSpecData* prices = KxSpecData::GetOption("special_event_buff_need_ticket");
    if (!prices || !KxSpecData::GetSpecialEvent()) return 0;
    // The price follows the count that is left: 2 reads `value_1`, 1 reads `value_2`, and any
    // other number, 0 included, reads `value_0`.
    switch (Events()._specialBuffRemainCnt) {
        case 1:
            return Truncate<int>(prices->value_2);
        case 2:
            return Truncate<int>(prices->value_1);
        default:
            return Truncate<int>(prices->value_0);
    }
}

EventExchangeUserData* KxUserData::GetExchangeUserData(int exchangeRno) {
    const EventExchangeSpecData* offer = KxSpecData::GetEventExchange(exchangeRno);
    // The reset type picks the list, which keeps the purchases of each period apart. An unknown
    // offer or another type gives null, and AddExchange then counts nothing.
    switch (offer ? offer->purchase_reset_type : eResetDate::none) {
        case eResetDate::daily:
            return &Events()._exchangeList.Get(exchangeRno);
        case eResetDate::weekly:
            return &Events()._exchangeWeeklyList.Get(exchangeRno);
        case eResetDate::once:
            return &Events()._exchangeOnceList.Get(exchangeRno);
        default:
            return nullptr;
    }
}

void KxUserData::AddExchange(int exchangeRno) {
    if (EventExchangeUserData* purchases = GetExchangeUserData(exchangeRno))
        AddTo(purchases->_buyCnt, 1);
}

void KxUserData::SetEventDraw(int cell) {
    EventDrawUserData* board = GetEventDrawUserDatas();
    // A cell entered twice would fill the board too early, as only the length is compared below.
    if (!board || Holds(board->_idxList, cell)) return;
    board->_idxList.push_back(cell);
    // The stored index is right because GetEventDrawUserDatas has just been through GetEventIdx.
    const int eventRno = Events()._eventRnos[Events()._curEventIdx];
    // The draw that takes the last cell starts a new board at once: of 20 cells, the 20th empties
    // the list.
    if (board->_idxList.size() >= KxSpecData::GetEventDrawList(eventRno).size())
        ResetEventDrawList();
}

void KxUserData::ResetEventDrawList() {
    EventDrawUserData* board = GetEventDrawUserDatas();
    if (!board) return;
    board->_idxList.clear();
    KxUi::ShowAlert(ToLocalizedString("event_reset_draw_desc"), NewBoardAlertSeconds);
}

EventDrawUserData* KxUserData::GetEventDrawUserDatas() { return Current(Events()._eventDrawLists); }

EventMapleDatas* KxUserData::GetEventMapleDatas() { return Current(Events()._eventMapleDatas); }

EventMatchBoardData* KxUserData::GetEventMatchBoard(int eventRno) {
    return CurrentBoard(Events()._matchEvents, eventRno);
}

EventFindingSamePicturesUserData* KxUserData::GetEventFindingSamePicture(int eventRno) {
    return CurrentBoard(Events()._findingSamePictures, eventRno);
}

// TitleUserData is told of the kills with or without an event; the event's own count needs a
// running one.
void KxUserData::AddMonsterKill(double kills) {
    TitleUserData::RegisterAllMonsterKill(kills);
    EventMonsterKillUserData* record = GetEventMonsterKillData();
    if (!record) return;
    AddTo(record->_killCnt, kills);
    // Kills can be fractions, so the whole part decides: 200.4 goes on to the check, 201 returns
    // here.
    if (std::fmod(std::floor(record->_killCnt), KillsBetweenPassChecks) != 0) return;
    if (const auto pass = NamesOf<ePassType>().Find("event_" + ToText(record->_eventRno))) {
        KxNoti::Check(eNoti::CheckPassNoti, *pass);
    }
}

// The first question about an event creates its record, so GetMonsterKill may add one too.
EventMonsterKillUserData* KxUserData::GetEventMonsterKillData() {
    const EventSpecData* event = KxSpecData::GetEvent();
    if (!event) return nullptr;
    return &FindOrAdd(Mine().Data()._eventMonsterKillPassCntData,
                      &EventMonsterKillUserData::_eventRno, event->rNo);
}

double KxUserData::GetMonsterKill() {
    const EventMonsterKillUserData* record = GetEventMonsterKillData();
    return record ? record->_killCnt : 0;
}

// Lifts each event's kill count to the highest condition among the steps whose reward was taken:
// with 320 kills and the step for 500 taken it becomes 500. A count that is already higher stays.
void KxUserData::CatchUpWithTakenSteps() {
    for (EventMonsterKillUserData& record : Mine().Data()._eventMonsterKillPassCntData) {
        const auto type = NamesOf<ePassType>().Find("event_" + ToText(record._eventRno));
        if (!type) continue;
        for (const PassSteps& pass : KxSpecData::GetPassList(ePassType{*type})) {
            for (const PassSpecData* step : pass) {
                if (GetPassUserData().GetReward(step->pass_type, step->pass_id, step->pass_idx))
                    record._killCnt = std::max(record._killCnt, step->condtion_cnt);
            }
        }
    }
}

}  // namespace game
