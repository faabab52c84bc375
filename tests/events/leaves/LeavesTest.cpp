#include <set>

#include "events/host/EventCalendar.h"
#include "events/leaves/LeafRules.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "game/dev/Errands.h"
#include "playerdata/events/EventUserData.h"

namespace game {
namespace {

class LeavesTest : public PowerCutTest {
protected:
    static void Enter(int tickets) {
        Days::Adopt(7);
        StartGame();
        EventCalendar::Visit("event_500");
        KxUserData::AddEventDrawCurrency(tickets - Tickets());
        LayOut();
    }

    // The coins lie on 0 to 3, the clocks on 5, 8 and 11.
    static void LayOut() {
        constexpr int Clock = LeafBoard::Clock;
        Board().Deal();
        Board().Record()._cardList = {0, 1, 2, 3, 4, Clock, 5, 6, Clock, 7, 8, Clock};
        ShowAgain();
    }

    static void ShowAgain() {
        Finger::Tap("tabEventQuests");
        Finger::Tap("tabEventGame");
    }

    static void Turn(int place) {
        Finger::Tap("btnStart");
        EventGamePage::TapAndWatch(("leaf_" + ToText(place)).c_str());
    }

    static LeafBoard Board() { return LeafBoard(*KxSpecData::GetEvent()); }
    static int Tickets() { return KxUserData::GetEventDrawCurrencyCnt(); }
    static int Coins() { return KxUserData::GetEventExchangeCnt(); }
    static int OpenCount() { return static_cast<int>(Board().OpenCards().size()); }
};

TEST_F(LeavesTest, ABoardIsPlayedToItsEndByTapsAndPaidOnce) {
    Enter(25);
    const int coins = Coins();
    Finger::Tap("leaf_0");
    Finger::Tap("btnFinish");
    EXPECT_EQ(OpenCount(), 0) << "not started";
    EXPECT_FALSE(Finger::CanTap("btnTake"));
    Turn(0);
    Turn(0);
    Finger::Tap("btnCancel");
    EXPECT_EQ(Tickets(), 23) << "an open leaf costs nothing";

    Turn(5);
    Finger::Tap("btnClosePanel");
    EXPECT_FALSE(Finger::CanTap("btnStart"));
    ShowAgain();
    Finger::Tap("btnContinue");
    EXPECT_EQ(Tickets(), 19);

    for (const int place : {1, 2, 3, 4, 6, 7, 9, 10}) Turn(place);
    EXPECT_EQ(Tickets(), 1) << "a clock does not raise the prices";
    EXPECT_TRUE(KxNoti::IsShow(EventGame::DotPath));
    EXPECT_FALSE(Finger::CanTap("btnClosePanel"));
    EXPECT_EQ(Coins(), coins);
    Finger::Tap("btnTake");
    EXPECT_EQ(Coins(), coins + 150);
    EXPECT_EQ(OpenCount(), 0);
    EXPECT_EQ(Board().Record()._continueCnt, 0);
    EXPECT_FALSE(TakeLeaves(*KxSpecData::GetEvent()).Run());
}

TEST_F(LeavesTest, EveryDealHoldsEachRewardOnceAndOneRowWithoutAClock) {
    Enter(0);
    std::set<int> clockPlaces;
    for (int deal = 0; deal < 100; ++deal) {
        Board().Deal();
        const std::vector<int> cards = Board().Record()._cardList;
        ASSERT_TRUE(Board().IsDealt());
        EXPECT_EQ(std::set(cards.begin(), cards.end()).size(), 10U);
        int rowsWithClock = 0;
        for (int row = 0; row < LeafBoard::Rows; ++row) rowsWithClock += Board().HasClock(row);
        EXPECT_EQ(rowsWithClock, 3);
        for (int place = 0; place < LeafBoard::CardCount; ++place) {
            if (cards[place] == LeafBoard::Clock) clockPlaces.insert(place);
        }
    }
    EXPECT_EQ(clockPlaces.size(), 12U);

    Board().Record()._selectList = {40};
    ShowAgain();
    EXPECT_TRUE(Board().IsDealt()) << "a damaged board is dealt anew";
}

TEST_F(LeavesTest, TheBonusGrowsWithTheOpenRewards) {
    Enter(0);
    const struct {
        std::vector<int> Open;
        double Percent, Share, Coins;
    } cases[] = {{{0, 5}, 100, 1.0 / 3, 10},
                 {{0, 1, 2}, 110, 0, 49.5},
                 {{0, 4, 1, 2}, 110, 0.5, 49.5},
                 {{0, 1, 2, 3, 4, 6, 7, 9}, 150, 0.5, 112.5}};
    for (const auto& it : cases) {
        Board().Record()._selectList = it.Open;
        EXPECT_EQ(Board().Bonus().Percent, it.Percent);
        EXPECT_DOUBLE_EQ(Board().Bonus().Share, it.Share);
        EXPECT_DOUBLE_EQ(Board().Rewards().front()._cnt, it.Coins);
    }
}

TEST_F(LeavesTest, WithoutTicketsABlownBoardCanOnlyBeEnded) {
    Enter(2);
    const int coins = Coins();
    Turn(5);
    EXPECT_FALSE(KxNoti::IsShow(EventGame::DotPath));
    Tap("btnContinue");
    EXPECT_TRUE(Board().IsBlown());
    Finger::Tap("btnTake");
    EXPECT_EQ(Coins(), coins);
    Tap("btnStart");
    Finger::Tap("leaf_0");
    EXPECT_EQ(OpenCount(), 0);
}

TEST_F(LeavesTest, LeavingAtAnyStepOfATurnKeepsItAndLeavesNoLock) {
    Enter(40);
    for (const int place : {0, 5}) {
        for (const double seconds : {0.05, 0.35, 0.9}) {
            LayOut();
            const int tickets = Tickets();
            Finger::Tap("btnStart");
            Tap("leaf_" + ToText(place));
            Tap("leaf_1");
            Run(seconds);
            KxUi::AllClosePopup();
            Run(0.6);
            ASSERT_TRUE(Finger::Go(ePopup::PopupEvent));
            EXPECT_EQ(Board().Record()._selectList, std::vector{place});
            EXPECT_EQ(Tickets(), tickets - 2);
            EXPECT_FALSE(EventGamePage::IsAnyPlaying());
            EXPECT_TRUE(Finger::CanTap(place == 0 ? "btnStart" : "btnContinue"));
        }
    }

    const EventSpecData& old = *KxSpecData::GetEvent();
    EventCalendar::Visit("event_600", 20);
    EXPECT_FALSE(DealLeaves(old).Run() || TurnLeaf(old, 2).Run() || ContinueLeaves(old).Run() ||
                 TakeLeaves(old).Run());
}

TEST_F(LeavesTest, TheStandInSpendsHisTicketsAndLeavesNoClockRinging) {
    Enter(30);
    const int coins = Coins();
    std::ranges::find(Errands::All(), "event-game", &Errand::Name)->Do();
    EXPECT_LT(Tickets(), 10);
    EXPECT_GT(Coins(), coins);
    EXPECT_FALSE(Board().IsBlown());
}

TEST_F(LeavesTest, ATurnComesThroughAnEndOfTheProcess) {
    Enter(10);
    ExpectOnce([] { Turn(0); }, [] { return Goods{1.0 * Tickets(), 1.0 * OpenCount()}; });
}

TEST_F(LeavesTest, TakingTheRewardsComesThroughAnEndOfTheProcess) {
    Enter(10);
    Turn(0);
    Finger::Tap("btnFinish");
    ExpectOnce([] { Finger::Tap("btnTake"); },
               [] {
                   return Goods{1.0 * Coins(), 1.0 * OpenCount()};
               });
}

}  // namespace
}  // namespace game
