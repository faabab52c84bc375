/*
 * Checks what the player's record keeps for timed events: progress per event, drawn cells,
 * exchange counts and the special buff. Progress lives in a ring of three slots, and a new event
 * takes the next slot and wipes what was there. RunEvent makes one event the current one, after
 * which the getters answer for that event. The clock set by the base fixture lies inside the
 * event's dates.
 */
#include "FeatureTest.h"
#include "tables/live/EventTables.h"
#include "tables/live/QuestTables.h"

namespace game {
namespace {

using namespace KxUserData;

class EventRecordTest : public FeatureTest {
protected:
    EventRecordTest() { Data()._event = {}; }

    // The refresh has to follow the loading, since it picks the current event from the table.
    static void RunEvent(int rNo, std::string type = "dice") {
        LoadTable<EventSpecData>(
            "Event", {{"rNo", "event_type", "start_date", "end_date"},
                      {ToText(rNo), type, "2027-01-01 00:00:00", "2027-02-01 00:00:00"}});
        KxSpecData::RefreshCurrentEvent();
    }
};

TEST_F(EventRecordTest, EventsTakeTurnsInThreeSlots) {
    Ints slots;
    for (int rNo : {101, 102, 103, 104}) {
        RunEvent(rNo);
        slots.push_back(GetEventIdx());
        EXPECT_EQ((Ints{GetEventBoardPos(), GetEventDrawCurrencyCnt()}), (Ints{0, 0}));
        EXPECT_EQ(GetEventFindingSamePicture(rNo)->_eventRno, rNo);
        // Each event stores its own number as its progress, so a value read later tells which
        // event it belongs to.
        AddEventBoardPos(rNo);
        AddEventDrawCurrency(rNo);
        AddMonsterKill(rNo);
    }
    EXPECT_EQ(slots, (Ints{1, 2, 0, 1}));
    // 102 still holds slot 2 and finds its values again. 101 lost slot 1 to 104 and starts from 0,
    // but its kill count outlives the slot.
    RunEvent(102);
    EXPECT_EQ((Ints{GetEventBoardPos(), GetEventDrawCurrencyCnt()}), (Ints{102, 102}));
    RunEvent(101);
    EXPECT_EQ(GetEventDrawCurrencyCnt(), 0);
    EXPECT_EQ(GetMonsterKill(), 101);
}

TEST_F(EventRecordTest, WithoutARegularEventNothingIsKept) {
    RunEvent(7, "special");
    const std::string before = ToJson(Data()._event);
    AddSpecialEventExchangeCurrency(5);
    AddEventBoardPos(1);
    SetEventDraw(1);
    EXPECT_EQ(GetEventMatchBoard(7), nullptr);
    EXPECT_EQ(ToJson(Data()._event), before);
}

TEST_F(EventRecordTest, ADamagedRingStillTakesANewEvent) {
    // The saved index is out of range and the lists are too short for three slots. Wrapped into
    // the ring, -8 stands for slot 1, so the next event takes slot 2.
    Data()._event =
        *FromJson<EventUserData>(R"({"_curEventIdx":-8,"_eventRnos":[5],"_currenyDatas":[]})");
    LoadTable<QuestSpecData>("Quest",
                             {{"rNo", "quest_type", "quest_condition"}, {"1", "repeat", "18"}});
    // A new event also sets the count of this repeating quest back to 0.
    GetQuestValue(1).cnt = 9;
    RunEvent(101);
    EXPECT_EQ(GetEventIdx(), 2);
    EXPECT_EQ(GetQuestValue(1).cnt, 0);
}

TEST_F(EventRecordTest, TheLastCellStartsANewBoard) {
    RunEvent(101);
    LoadTable<EventDrawSpecData>("EventDraw", {{"rNo", "event_rNo"}, {"1", "101"}, {"2", "101"}});
    SetEventDraw(1);
    // Drawing cell 1 again adds nothing. Cell 0 is then the second of two, which empties the list
    // and raises the alert.
    SetEventDraw(1);
    EXPECT_EQ(GetEventDrawUserDatas()->_idxList, Ints{1});
    SetEventDraw(0);
    EXPECT_EQ(GetEventDrawUserDatas()->_idxList, Ints());
    EXPECT_EQ(Alerts, Lines{"event_reset_draw_desc"});
}

TEST_F(EventRecordTest, PurchasesAreCountedInTheListOfTheirReset) {
    LoadTable<EventExchangeSpecData>(
        "EventExchange",
        {{"rNo", "purchase_reset_type"}, {"1", "none"}, {"2", "weekly"}, {"3", "once"}});
    // 1 has no reset and 4 has no row, so neither is counted.
    for (int rNo : {1, 2, 3, 3, 4}) AddExchange(rNo);
    EXPECT_EQ(GetExchangeUserData(1), nullptr);
    EXPECT_EQ(ToJson(Data()._event._exchangeWeeklyList), R"([{"_rNo":2,"_buyCnt":1}])");
    EXPECT_EQ(ToJson(Data()._event._exchangeOnceList), R"([{"_rNo":3,"_buyCnt":2}])");
}

TEST_F(EventRecordTest, TheSpecialBuffEndsOnceWithItsTimeOrItsEvent) {
    RunEvent(7, "special");
    Watch(KxEventHandler::CallEventBuffStatsRefresh, "ended");
    EventUserData& events = Data()._event;
    events._specialBuffEndTime = "2027-01-04 09:00:00";
    // The buff still holds in the very second of its end time.
    EXPECT_TRUE(events.IsActiveSpecialBuff());
    SetNow("2027-01-04 09:00:01");
    EXPECT_FALSE(events.IsActiveSpecialBuff());
    // Asking is what raises the event, and asking again must not raise it a second time.
    EXPECT_FALSE(events.IsActiveSpecialBuff());
    EXPECT_EQ(TakeLog(), Lines{"ended"});

    // The buff would run until March, but the event itself ends on 1 February.
    events._specialBuffEndTime = "2027-03-01 00:00:00";
    SetNow("2027-02-02 00:00:00");
    EXPECT_FALSE(events.IsActiveSpecialBuff());
}

}  // namespace
}  // namespace game
