#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/ShopEnums.h"
#include "engine/base/DateTime.h"
#include "engine/data/RowList.h"

namespace game {

struct EventData;
struct OptionSpecData;

// A row of the table "Event": a regular event, a special one beside it, or a hot time.
struct EventSpecData {
    DESCRIBE(EventSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, event_type);  // "hot_time", "special", or the game of a regular event
    FIELD(std::string, event_key);
    FIELD(DateTime, start_date){};
    FIELD(DateTime, end_date){};
    FIELD(std::string, resource1);  // of a hot time: the key of its text
    FIELD(int, need_cnt) = 0;       // of a hot time: how much it drops
    FIELD(int, need_cnt_up) = 0;    // of a hot time: the weight of its drop
    FIELD(std::string, resource2);  // of a hot time: what it drops

    bool IsRegular() const;
    bool IsRunning(DateTime now) const { return start_date < now && now < end_date; }
};

// A row of the table "EventDraw": one slot of an event's board.
struct EventDrawSpecData {
    DESCRIBE(EventDrawSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, event_rNo) = 0;
    FIELD(int, slot) = 0;
    FIELD(std::string, reward_type);
    FIELD(double, reward_count) = 0;
    FIELD(int, prob) = 0;
};

// A row of the table "EventExchange": one offer of an event, an arena, the guild or a dungeon.
struct EventExchangeSpecData {
    DESCRIBE(EventExchangeSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, event_rNo) = 0;  // the event, or the fixed number of another exchange
    FIELD(int, order) = 0;
    FIELD(std::string, exchange_type);
    FIELD(double, exchange_count) = 0;
    FIELD(std::string, reward_type);
    FIELD(double, reward_count) = 0;
    FIELD(eResetDate, purchase_reset_type, eRule::Exact){};
    FIELD(int, purchase_count) = 0;
    FIELD(std::string, desc_key);
};

// A row of the table "EventMatchWord": one board of the word game.
struct EventMatchWordSpecData {
    DESCRIBE(EventMatchWordSpecData);
    FIELD(int, board_id) = 0;
    FIELD(int, event_id) = 0;
    FIELD(std::string, board_key);
    FIELD(int, is_hiden) = 0;
    FIELD(std::string, hint_local_key);
    FIELD(int, is_repeat) = 0;
    FIELD(std::string, reward_type_01);
    FIELD(int, reward_count_01) = 0;
    FIELD(std::string, reward_type_02);
    FIELD(int, reward_count_02) = 0;
    FIELD(std::string, reward_type_03);
    FIELD(int, reward_count_03) = 0;
};

namespace KxSpecData {

const std::vector<EventSpecData>& GetEvents();

// Look at the clock; null when no such event is running.
void RefreshCurrentEvent();
const EventSpecData* GetEvent();
const EventData* GetEventData();
const EventSpecData* GetSpecialEvent();

// Of the regular event that was found last, so that it still has its name while it is wound up.
std::string GetEventTypeToString();  // "event_301", or ""
std::string GetEventTabNameToLocalizedStr();

// Hot times begin and end only in this call, which raises `CallRefreshHotTimeEvent` if any did.
void RefreshHotTimeEvent();
const RowList<EventSpecData>& GetHotTimeEvents();
std::string GetHotTimeEventsDesc();  // a line for each

const RowList<EventDrawSpecData>& GetEventDrawList(int eventRno);
const std::vector<EventExchangeSpecData>& GetEventExchangeList();  // in the order of display
const EventExchangeSpecData* GetEventExchange(int rNo);
const EventMatchWordSpecData* GetMatchWordBoard(int eventRno, int boardId);
const RowList<OptionSpecData>& GetSpecialEventWarmingUpInfo();

}  // namespace KxSpecData
}  // namespace game
