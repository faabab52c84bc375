#include "events/games/EventGame.h"
#include "events/host/EventCalendar.h"
#include "events/stamps/StampRules.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "playerdata/events/EventUserData.h"

namespace game {
namespace {

class StampsTest : public PowerCutTest {
protected:
    static void Enter(int tickets) {
        Days::Adopt(7);
        StartGame();
        EventCalendar::Visit("event_400");
        KxUserData::AddEventDrawCurrency(tickets - Tickets());
        Run(0.5);
    }

    static void StampAllBut(int empty) {
        Board().Record()._boardRno = 1;
        for (int cell = 0; cell < StampCellCount; ++cell) Board().SetStamp(cell, cell != empty);
    }

    static StampBoard Board() { return StampBoard(*KxSpecData::GetEvent()); }
    static int Tickets() { return KxUserData::GetEventDrawCurrencyCnt(); }
    static int Coins() { return KxUserData::GetEventExchangeCnt(); }
};

TEST_F(StampsTest, ABoardIsStampedToItsEndByTaps) {
    Enter(StampCellCount);
    const int coins = Coins();
    Tap("btnStamp");
    Run(0.3);
    Tap("btnStamp");
    EXPECT_EQ(Board().Stamps().count(), 1U) << "the second tap came too soon";
    Run(2);
    Finger::Tap("btnSkip");
    for (int stamp = 1; stamp < StampCellCount && Board().GetEventBoardId() == 1; ++stamp)
        EventGamePage::TapAndWatch("btnStamp");
    EXPECT_EQ(Board().GetEventBoardId(), 2);
    EXPECT_TRUE(Board().Stamps().none());
    EXPECT_EQ(Coins(), coins + 3 * (StampCellCount - Tickets()) + 40);
}

TEST_F(StampsTest, AStampIsMovedInFourTapsAndBringsOnlyTheBoardsReward) {
    Enter(2);
    EXPECT_EQ(ShiftStamp(Board()).Refusal(), "can_not_move_stamp");
    StampAllBut(0);  // the sun needs its corner, but not the square beside it
    const int coins = Coins();
    for (const char* tap : {"btnMove", "square_1", "square_0", "btnCancel", "btnMove"})
        Finger::Tap(tap);
    EXPECT_FALSE(Finger::TryTap("square_0"));
    Finger::Tap("square_1");
    EXPECT_FALSE(Finger::TryTap("square_2"));
    for (const char* tap : {"btnMove", "square_0"}) Finger::Tap(tap);
    EXPECT_EQ(Tickets(), 2);
    EXPECT_FALSE(Board().Stamps()[0]);
    Tap("btnMove");
    ASSERT_TRUE(RunUntil(&KxUi::AreRewardsShown));
    EXPECT_TRUE(EventGamePage::IsAnyPlaying()) << "the reward waited for the next board";
    ASSERT_TRUE(RunUntil([] { return !EventGamePage::IsAnyPlaying(); }));
    EXPECT_EQ(std::tuple(Tickets(), Coins(), Board().GetEventBoardId()),
              std::tuple(0, coins + 40, 2));
    EXPECT_EQ(ShiftStamp(Board()).Refusal(), "need_currency_desc");
}

TEST_F(StampsTest, LaterRoundsPlayOnlyTheBoardsThatRepeat) {
    Enter(0);
    const auto row = [](int id) {
        return const_cast<EventMatchWordSpecData*>(KxSpecData::GetMatchWordBoard(400, id));
    };
    const auto next = [] { return Board().SetClearBoard(), Board().GetEventBoardId(); };
    constexpr int Boards = 12;
    for (int id = 1; id <= Boards; ++id) row(id)->is_repeat = id == 3;
    for (int id = 2; id <= Boards; ++id) EXPECT_EQ(next(), id);
    EXPECT_EQ(next(), 3);
    EXPECT_EQ(next(), 3);
    row(3)->is_repeat = 0;
    EXPECT_EQ(next(), 1);
    for (int id = 1; id <= Boards; ++id) row(id)->is_repeat = 1;
}

TEST_F(StampsTest, LeavingAtAnyStepOfTheLastStampPaysOnceAndLeavesNoLock) {
    Enter(4);
    for (const double seconds : {0.2, 1.0, 2.6, 4.0}) {
        StampAllBut(0);
        const int coins = Coins();
        Finger::Tap("btnStamp");
        Run(seconds);
        Finger::BackToField();
        ASSERT_TRUE(Finger::Go(ePopup::PopupEvent));
        EXPECT_FALSE(EventGamePage::IsAnyPlaying());
        EXPECT_EQ(std::pair(Coins(), Board().GetEventBoardId()), std::pair(coins + 43, 2));
    }
}

TEST_F(StampsTest, TheLastStampComesThroughAnEndOfTheProcess) {
    Enter(1);
    StampAllBut(0);
    ExpectOnce([] { EventGamePage::TapAndWatch("btnStamp"); },
               [] {
                   return Goods{1.0 * Tickets(), 1.0 * Coins(), 1.0 * Board().GetEventBoardId()};
               });
}

TEST_F(StampsTest, ACompleteBoardInASaveIsPaidWhenShownAndAnOldBoardTakesNoStamp) {
    Enter(0);
    StampAllBut(1);
    const int coins = Coins();
    Finger::Tap("tabEventQuests");
    Finger::Tap("tabEventGame");
    EXPECT_EQ(Coins(), coins + 40);

    const StampBoard old = Board();
    EventCalendar::Visit("event_500", 20);
    EXPECT_FALSE(PlaceStamp(old).Run());
}

}  // namespace
}  // namespace game
