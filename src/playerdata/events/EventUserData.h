#pragma once

#include <array>
#include <list>

#include "engine/data/RecordList.h"
#include "playerdata/events/EventBoards.h"

namespace game {

// In percent.
struct SpecialBuffOptions {
    double ItemDrop, GoldDrop, Exp;
};

// Regular events take turns in a ring of slots, so that one that comes back soon finds its things.
struct EventUserData {
    static constexpr int SlotCount = 3;
    static constexpr int DailySpecialBuffs = 3;

    template <class Entry>
    using Slots = std::array<Entry, SlotCount>;
    using ExchangeList = RecordList<EventExchangeUserData, &EventExchangeUserData::_rNo>;

    SAVED(EventUserData);
    FIELD(int, _isReceiveSpecialDailyReward) = 0;
    FIELD(std::string, _specialBuffEndTime);
    FIELD(std::string, _lastSpecialBuffEndTime);
    FIELD(int, _specialBuffRemainCnt) = DailySpecialBuffs;
    FIELD(int, _curEventIdx) = 0;
    FIELD(Slots<int>, _eventRnos) = {};
    FIELD(std::vector<int>, _specialWarmingupReceiveList);
    FIELD(ExchangeList, _exchangeList);
    FIELD(ExchangeList, _exchangeWeeklyList);
    FIELD(ExchangeList, _exchangeOnceList);
    FIELD(Slots<int>, _boardPositions) = {};
    FIELD(Slots<EventCurrencyData>, _currenyDatas) = {};
    FIELD(Slots<EventMapleDatas>, _eventMapleDatas) = {};
    FIELD(Slots<EventDrawUserData>, _eventDrawLists) = {};
    FIELD(Slots<EventMatchBoardData>, _matchEvents) = {};
    FIELD(Slots<EventFindingSamePicturesUserData>, _findingSamePictures) = {};

    // Ends a buff whose time or whose event is over.
    bool IsActiveSpecialBuff();
    static SpecialBuffOptions GetSpeicialBuffOptions();
    bool IsWarmingupAllClear() const;
};

struct EventMonsterKillUserData {
    SAVED(EventMonsterKillUserData);
    FIELD(int, _eventRno) = 0;
    FIELD(double, _killCnt) = 0;
};

using EventMonsterKillList = std::list<EventMonsterKillUserData>;

// While no regular event runs, what is added is dropped, and the answers are 0 or null.
namespace KxUserData {

// The slot of the running event, or -1. A new event takes the next slot and clears it; during
// a special event, that one's coins and tickets move along.
int GetEventIdx();

void SetEventBoardPos(int position);
void AddEventBoardPos(int steps);
int GetEventBoardPos();

EventCurrencyData* GetEventCurrencyData();
void AddEventDrawCurrency(int count);
void AddEventExchangeCurrency(int count);
void AddEventSpecialExchangeCurrency(int count);
int GetEventDrawCurrencyCnt();
int GetEventExchangeCnt();
int GetEventSpecialExchangeCnt();

// The special event keeps its currencies in the fields of the regular one.
void AddSpecialEventDrawCurrency(int count);
void AddSpecialEventExchangeCurrency(int count);
void AddSpecialEventExchangeTicketCurrency(int count);
int GetSpecialEventExchangeCnt();
int GetSpecialEventExchangeTicketCnt();
int GetSpecialEventBuffNeedTicketCnt();

// For all exchange shops, with or without an event. Null for an offer without a limit.
EventExchangeUserData* GetExchangeUserData(int exchangeRno);
void AddExchange(int exchangeRno);

void SetEventDraw(int cell);  // the last cell starts a new board
void ResetEventDrawList();
EventDrawUserData* GetEventDrawUserDatas();
EventMapleDatas* GetEventMapleDatas();
EventMatchBoardData* GetEventMatchBoard(int eventRno);
EventFindingSamePicturesUserData* GetEventFindingSamePicture(int eventRno);

void AddMonsterKill(double kills);  // counts for the titles in any case
EventMonsterKillUserData* GetEventMonsterKillData();
double GetMonsterKill();

// The steps of event passes may have grown since they were taken. Each event's kills then go on
// from the last one taken, so that the next is never far.
void CatchUpWithTakenSteps();

}  // namespace KxUserData
}  // namespace game
