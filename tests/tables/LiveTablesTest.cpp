/*
 * Loads small event, shop, pass, VIP and quest tables and checks what the look-ups return from
 * them. The event tests move the clock with SetNow, and LoadEvents completes their short rows.
 * What was loaded or found earlier can stay in force until another load, look-up or refresh, so
 * the order of calls inside a test matters. The asserts at the end pin enum numbers at compile
 * time.
 */
#include "core/KxEventHandler.h"
#include "tables/PlayerTablesTest.h"
#include "tables/live/EventData.h"
#include "tables/live/EventTables.h"
#include "tables/live/PassTables.h"
#include "tables/live/QuestTables.h"
#include "tables/live/ShopTables.h"
#include "tables/live/VipTables.h"

namespace game {

using namespace KxSpecData;

class LiveTablesTest : public PlayerTablesTest {
protected:
    static std::string Day(int day) { return Format("2027-01-{0:00} 00:00:00", day); }

    // Rows may leave out their last columns. They are padded to the six of the header, so a row of
    // four cells gets an empty event_key and resource1.
    static void LoadEvents(std::vector<Lines> events) {
        events.insert(events.begin(),
                      {"rNo", "event_type", "start_date", "end_date", "event_key", "resource1"});
        for (Lines& event : events) event.resize(events[0].size());
        LoadTable<EventSpecData>("Event", events);
    }
};

TEST_F(LiveTablesTest, TheFirstRegularEventThatRunsIsTheCurrentOne) {
    LoadEvents({{"1", "hot_time", Day(1), Day(9)},
                {"2", "special", Day(1), Day(5)},
                {"301", "maple", Day(5), Day(7), "../secret"},
                {"4", "maple", Day(1), Day(6), "event_100"}});
    EXPECT_EQ(GetEventTypeToString(), "event_4");
    EXPECT_EQ(NumberOf(GetSpecialEvent()), 2);
    EXPECT_EQ(GetEventData()->Name, "event_100");

    // A start counts only once it has passed: at midnight on day 5 row 301 is not running yet, so
    // row 4 is found although it stands lower. The special event ends at that moment and is
    // already over. One second later 301 is the first that runs.
    SetNow(Day(5));
    EXPECT_EQ(NumberOf(GetEvent()), 4);
    EXPECT_EQ(GetSpecialEvent(), nullptr);
    SetNow("2027-01-05 00:00:01");
    EXPECT_EQ(NumberOf(GetEvent()), 301);
    EXPECT_EQ(GetEventData(), nullptr);

    // The name comes from the event found last, so it still reads event_301 at the moment that
    // event ends. GetEvent looks again and finds none, and only then is the name gone. Swapping
    // these calls would change the result.
    SetNow(Day(7));
    EXPECT_EQ(GetEventTypeToString(), "event_301");
    EXPECT_EQ(GetEvent(), nullptr);
    EXPECT_EQ(GetEventTypeToString() + GetEventTabNameToLocalizedStr(), "");
}

TEST_F(LiveTablesTest, HotTimesComeAndGoWithARefresh) {
    LoadEvents({{"1", "hot_time", Day(1), Day(20), "", "long"},
                {"2", "hot_time", Day(1), Day(6), "", "short"},
                {"3", "hot_time", Day(5), Day(8)},
                {"4", "hot_time", Day(1), Day(2)},
                {"5", "hot_time", Day(10), Day(11)}});
    int changes = 0;
    KxEventHandler::CallRefreshHotTimeEvent.Add(&GameObject::Create("Button"), [&] { ++changes; });
    const auto runningOn = [](int day) {
        SetNow(Day(day));
        RefreshHotTimeEvent();
        return NumbersOf(GetHotTimeEvents());
    };
    // A load sorts by end date, so event 2, which ends on day 6, comes before event 1.
    EXPECT_EQ(GetHotTimeEventsDesc(), "short\nlong");
    EXPECT_EQ(runningOn(5), (std::vector{2, 1}));
    EXPECT_EQ(changes, 0);
    // A refresh appends what has started, so event 3 stands last although it ends before event 1.
    // Event 2 is still listed in the very second of its end.
    EXPECT_EQ(runningOn(6), (std::vector{2, 1, 3}));
    // Event 5 ran on day 10 only, between two refreshes, and is never listed. Events 2 and 3 leave
    // together and count as one change.
    EXPECT_EQ(runningOn(12), std::vector{1});
    EXPECT_EQ(changes, 2);
}

// At the load the start has not passed, so the event is not running yet. The refresh has to count
// a start in that same second as new, or the event would never be listed.
TEST_F(LiveTablesTest, AHotTimeThatStartsInTheSecondOfTheLoadIsNotLost) {
    SetNow(Day(5));
    LoadEvents({{"1", "hot_time", Day(5), Day(6)}});
    SetNow("2027-01-05 00:00:01");
    RefreshHotTimeEvent();
    EXPECT_EQ(GetHotTimeEvents().size(), 1U);
}

TEST_F(LiveTablesTest, ExchangesStandInTheirOrder) {
    LoadTable<EventExchangeSpecData>("EventExchange",
                                     {{"rNo", "order"}, {"1", "3"}, {"2", "1"}, {"3", "2"}});
    EXPECT_EQ(GetEventExchangeList().front().rNo, 2);
    EXPECT_EQ(GetEventExchange(1)->order, 3);
}

TEST_F(LiveTablesTest, AProductIsFoundByItsKeyAndGroupAndGivesFreshRewards) {
    LoadTable<ShopSpecData>("Shop", {{"rNo", "product_key", "product_type", "purchase_type2",
                                      "reward_type_01", "reward_count_01"},
                                     {"1", "pack", "package", "daily_repeat", "gem", "50"},
                                     {"2", "pack", "event_301", "", "", ""}});
    EXPECT_EQ(NumberOf(GetShop("pack")), 1);
    EXPECT_EQ(NumberOf(GetShop("pack", "event_301")), 2);
    // The group is compared with product_type. Here daily_repeat stands in purchase_type2, so
    // nothing is found.
    EXPECT_EQ(GetShop("pack", "daily_repeat"), nullptr);
    EXPECT_EQ(GetShop(1)->first_payment_mul, 1);
    EXPECT_EQ(Describe(GetShop(1)->GetRewardDatas()), Lines{"gem 50"});
}

TEST_F(LiveTablesTest, PassesAreNumberedWithoutGapsInTheirFamily) {
    LoadTable<PassSpecData>("Pass", {{"rNo", "pass_type", "pass_id", "pass_idx", "condtion_cnt"},
                                     {"1", "special_attendance_check", "1", "0", "1"},
                                     {"2", "level", "1", "1", "5"},
                                     {"3", "attendance_check", "1", "1", "1"},
                                     {"4", "attendance_check", "2", "0", "1"},
                                     {"5", "attendance_check", "1", "2", "7"}});
    // The ids of a family start at 1 and have no gaps, so 0 fails, and so does 3 straight after 1.
    // A failed load leaves the table above in use, and the checks below rely on that.
    for (const char* badId : {"0", "3"}) {
        EXPECT_THROW(LoadTable<PassSpecData>("Pass", {{"pass_id"}, {"1"}, {badId}}), DataError);
    }
    constexpr ePassType Calendar = ePassType::attendance_check;
    EXPECT_EQ(NumbersOf(GetAttendanceCheckList(Calendar, 1)), (std::vector{3, 5}));
    // The last day is the condtion_cnt of the final row, 7, and not the number of rows, 2.
    EXPECT_EQ(GetAttendanceCheckMaxDay(Calendar, 1), 7);
    EXPECT_EQ(NumberOf(GetAttendanceCheckData(Calendar, 1, 7)), 5);
    EXPECT_EQ(GetAttendanceCheckData(Calendar, 1, 8), nullptr);
    EXPECT_TRUE(IsAttendanceCheckLoop(Calendar, 1));
    EXPECT_FALSE(IsAttendanceCheckLoop(Calendar, 2) || IsAttendanceCheckLoop(Calendar, 3));
    // Both attendance families are listed by id: one special list and two of the calendar. The
    // level pass stays out.
    ASSERT_EQ(GetAttendanceCheckAllList().size(), 3U);
    EXPECT_EQ(NumbersOf(GetAttendanceCheckAllList()[0]), std::vector{1});
}

// Clearing first leaves no older table to fall back on. Reading stops at id 3, so the first row
// serves alone and the 2 after the gap is not taken. Without a pass_type column a row counts as
// stage.
TEST_F(LiveTablesTest, WithoutABetterTableThePassesBeforeAGapServe) {
    TableBase::ClearAll();
    EXPECT_THROW(LoadTable<PassSpecData>("Pass", {{"pass_id"}, {"1"}, {"3"}, {"2"}}), DataError);
    EXPECT_EQ(GetPassList(ePassType::stage).size(), 1U);
}

TEST_F(LiveTablesTest, VipBuffsAddUpToThePlayersLevelOrTheLastRow) {
    LoadTable<VipSpecData>("Vip", {{"buff_type_01", "buff_value_01"},
                                   {"add_gold_per", "5"},
                                   {"add_gold_per", "5"},
                                   {"add_exp_per", "10"}});
    // A level adds its own row to those below it, so level 3 gives 5 + 5 for gold. Level 40 lies
    // past the last row and gets all three rows, and -1 means that no row up to the level has the
    // buff.
    for (const auto& [level, gold, exp] :
         {std::tuple{0, -1, -1}, {1, 5, -1}, {3, 10, 10}, {40, 10, 10}}) {
        KxUserData::Mine().Profile()._vipLv = level;
        EXPECT_EQ(GetVipBuffValue(eVipBuffType::add_gold_per), gold) << level;
        EXPECT_EQ(GetVipBuffValue(eVipBuffType::add_exp_per), exp) << level;
    }
    EXPECT_EQ(GetVips(2).size(), 2U);
    EXPECT_EQ(GetVips(40).size(), 3U);
}

TEST_F(LiveTablesTest, AQuestOfAnUnknownTypeIsFoundOnlyByItsCondition) {
    LoadTable<QuestSpecData>(
        "Quest",
        {{"rNo", "quest_type", "quest_condition"}, {"1", "Daily", "4"}, {"2", "daily", "4"}});
    // Type names are case-sensitive, so "Daily" belongs to no type list, yet its row still answers
    // to condition 4.
    EXPECT_EQ(NumbersOf(GetQuests(eQuestType::daily)), std::vector{2});
    EXPECT_EQ(NumbersOf(GetQuestsCondi(4)), (std::vector{1, 2}));
}

// Saved records hold these numbers.
static_assert(static_cast<int>(ePassType::event_699) == 101 &&
              static_cast<int>(ePassType::event_610) == 104);
// The build stops here if an edit to the enum moves this number.
static_assert(static_cast<int>(eQuestType::dungeon_transcend) == 100);

}  // namespace game
