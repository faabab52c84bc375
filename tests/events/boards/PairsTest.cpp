#include "events/games/EventGame.h"
#include "events/host/EventCalendar.h"
#include "events/pairs/PairsRules.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "playerdata/events/EventUserData.h"

namespace game {
namespace {

class PairsTest : public PowerCutTest {
protected:
    static void Enter(int tickets) {
        Days::Adopt(7);
        StartGame();
        EventCalendar::Visit("event_300");
        KxUserData::AddEventDrawCurrency(tickets - Tickets());
        Run(0.5);
    }

    // Cards 0 and 1 are a pair, 2 and 3 the next; those from `cardsLeft` on are found.
    static void DealInOrder(int cardsLeft = PairsBoard::CardCount) {
        Finger::Tap("btnDeal");
        for (int cell = 0; int& card : Board().Record()._answerBoardNums) {
            card = (cell / 2 + 1) * (cell < cardsLeft ? 1 : -1);
            ++cell;
        }
    }

    static PairsBoard Board() { return PairsBoard(*KxSpecData::GetEvent()); }
    static int Tickets() { return KxUserData::GetEventDrawCurrencyCnt(); }
    static int Coins() { return KxUserData::GetEventExchangeCnt(); }
    static void Turn(int cell) { EventGamePage::TapAndWatch(("card_" + ToText(cell)).c_str()); }
};

TEST_F(PairsTest, ABoardIsPlayedToItsEndByTapsAndPaidOnce) {
    Enter(10);
    const int coins = Coins();
    Turn(0);
    EXPECT_EQ(Board().Record()._lastPickCardIdx, PairsBoard::NoCard) << "nothing is dealt";
    DealInOrder();
    EXPECT_EQ(Tickets(), 0);
    Turn(0);
    EXPECT_FALSE(Finger::TryTap("card_0")) << "it is up";
    Turn(2);
    EXPECT_EQ(Board().Record()._reverseCount, 1);
    EXPECT_EQ(Board().Record()._lastPickCardIdx, PairsBoard::NoCard);
    for (const int cell : {0, 1}) Turn(cell);
    EXPECT_FALSE(Finger::TryTap("card_1")) << "it is found";
    EXPECT_EQ(Board().GetAnswerCount(), 2);

    Finger::Tap("btnSkip");
    Board().Record()._reverseCount =
        17;  // the last pair would be the turn that ends the best bonus
    for (int cell = 2; cell < PairsBoard::CardCount; ++cell) Turn(cell);
    EXPECT_EQ(Coins(), coins + 51);
    EXPECT_FALSE(Board().Record()._isStart);
    Finger::Tap("btnDeal");
    EXPECT_FALSE(Board().Record()._isStart) << "no tickets";
}

TEST_F(PairsTest, TheBonusFallsWithTheTurns) {
    Enter(0);
    const struct {
        int Turns, Percent, Left, Coins;
    } cases[] = {{0, 150, 24, 51}, {23, 150, 1, 51}, {24, 125, 8, 42}, {40, 100, 0, 34}};
    for (const auto& it : cases) {
        Board().Record()._reverseCount = it.Turns;
        const PairsBonus bonus = Board().GetBonusInfo();
        EXPECT_EQ(bonus.Percent, it.Percent);
        EXPECT_EQ(bonus.TurnsLeft, it.Left);
        EXPECT_EQ(Board().RewardsAt(bonus.Percent).front()._cnt, it.Coins);
    }
}

TEST_F(PairsTest, TheFirstHintIsForAnAdvertAndTheOthersCostMoreAndMore) {
    Enter(13);
    DealInOrder();
    Finger::Tap("btnSkip");
    EXPECT_FALSE(TakePairsHint(Board(), eHint::NeedDraw).Run());
    Finger::Tap("btnAdsHint");
    ASSERT_TRUE(RunUntil([] { return Board().IsHintCard(15) && Board().IsHintCard(14); }));
    EXPECT_FALSE(TakePairsHint(Board(), eHint::NeedDraw).Run()) << "one is showing";
    for (const int cell : {14, 15, 2}) Turn(cell);
    Finger::Tap("btnDrawHint");
    EXPECT_TRUE(Board().IsHintCard(3)) << "the partner of the open card";
    EXPECT_EQ(Tickets(), 2);
    Turn(3);
    Finger::Tap("btnDrawHint");
    EXPECT_EQ(Tickets(), 0);
    for (const int cell : {12, 13}) Turn(cell);
    EXPECT_EQ(Board().GetHintState(), eHint::UseUp);
}

TEST_F(PairsTest, LeavingAtAnyStepOfTheLastPickPaysOnceAndLeavesNoLock) {
    Enter(40);
    for (const double seconds : {0.2, 1.5, 3.2, 4.5}) {
        DealInOrder(2);
        const int coins = Coins();
        Turn(0);
        Tap("card_1");
        Run(seconds);
        KxUi::AllClosePopup();
        Run(0.6);
        Finger::Settle();
        ASSERT_TRUE(Finger::Go(ePopup::PopupEvent));
        EXPECT_FALSE(EventGamePage::IsAnyPlaying());
        EXPECT_EQ(Coins(), coins + 51);
    }
}

TEST_F(PairsTest, TheLastPickComesThroughAnEndOfTheProcess) {
    Enter(10);
    DealInOrder(2);
    Turn(0);
    ExpectOnce([] { Turn(1); },
               [] {
                   return Goods{1.0 * Coins(), 1.0 * Board().Record()._isStart};
               });
}

TEST_F(PairsTest, ACompleteBoardInASaveIsPaidWhenShownAndAnOldBoardTakesNoMove) {
    Enter(20);
    DealInOrder(0);
    const int coins = Coins();
    Finger::Tap("tabEventQuests");
    Finger::Tap("tabEventGame");
    EXPECT_EQ(Coins(), coins + 51);

    const PairsBoard old = Board();
    EventCalendar::Visit("event_400", 20);
    EXPECT_FALSE(DealPairs(old).Run());
}

}  // namespace
}  // namespace game
