/*
 * Plays the events through their screens, with taps and passing time, and compares tickets, coins
 * and squares won with the tables. A move is booked at the tap and its animation merely follows,
 * so several tests read the balance right after the tap and again later. Enter gives most of them
 * a fresh player in a chosen event, while the power cut tests set up their own start. The current
 * event comes from the calendar, so it has to be fetched again after time has moved on.
 */
#include <map>

#include "core/clock/KxTimer.h"
#include "engine/time/Clock.h"
#include "events/dice/DiceRoll.h"
#include "events/draw/BoardDraw.h"
#include "events/host/EventCalendar.h"
#include "game/PowerCutTest.h"
#include "game/dev/Days.h"
#include "game/dev/Errands.h"
#include "growth/wings/BuyWing.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/events/EventUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/flows/EventLink.h"
#include "shop/exchange/ExchangePage.h"
#include "shop/pages/CellPackage.h"
#include "shop/passes/PassClaim.h"
#include "shop/quests/QuestClaim.h"
#include "shop/store/Purchase.h"
#include "tables/live/ShopTables.h"

namespace game {
namespace {

int Tickets() { return KxUserData::GetEventDrawCurrencyCnt(); }
int Coins() { return KxUserData::GetEventExchangeCnt(); }
int SquaresWon() { return static_cast<int>(KxUserData::GetEventDrawUserDatas()->_idxList.size()); }

// The host must be open. The result is null if it holds no such part, which some tests check for.
template <class Part>
Part* InHost() {
    return KxUi::GetOpenPopup(ePopup::PopupEvent)->GetGameObject().GetComponentInChildren<Part>();
}

class EventsTest : public PlayTest {
protected:
    // The old records are cleared before the game starts, so that it begins without them. Adding
    // the difference makes the balance exactly the wanted number, whatever the visit left there.
    static void Enter(const char* eventKey, int tickets = 0) {
        Days::Adopt(7);
        KxUserData::Mine().Event() = {};  // he takes part for the first time
        KxUserData::GetPassUserData() = {};
        StartGame();
        EventCalendar::Visit(eventKey);
        KxUserData::AddEventDrawCurrency(tickets - Tickets());
        Run(0.5);
    }
};

class EventPowerCutTest : public PowerCutTest {};
class EventRulesTest : public GameTest {};

TEST_F(EventRulesTest, ThePieceFollowsTheSquaresAndEarnsLapsOnlyForwards) {
    std::vector<EventDrawSpecData> rows(8);
    RowList<EventDrawSpecData> board;
    // The board points into rows, which therefore must not grow afterwards.
    for (const EventDrawSpecData& row : rows) board.push_back(&row);
    for (const auto& [square, steps] : {std::pair{1, -2}, {3, 2}, {5, 3}}) {
        rows[square].reward_type = "move";
        rows[square].reward_count = steps;
    }
    // On 8 squares, 7 + 3 ends on 2 with one lap and 6 + 12 on 2 with two. One step from 0 meets
    // the -2 on square 1 and goes back to 7 without a lap. Three steps lead over 3 and 5 to 8,
    // which is square 0 and a lap forwards.
    const struct {
        int From, Steps, End, Laps;
    } cases[] = {{0, 2, 2, 0}, {7, 3, 2, 1}, {6, 12, 2, 2}, {0, 1, 7, 0}, {0, 3, 0, 1}};
    for (const auto& it : cases) {
        const DiceWalk walk = DiceWalk::Of(board, it.From, it.Steps);
        EXPECT_EQ(std::pair(walk.End, walk.Laps), std::pair(it.End, it.Laps)) << it.Steps;
    }
    // Squares 3 and 5 now send the piece to each other for good, so the walk has to be cut off,
    // here after as many legs as there are squares.
    rows[5].reward_count = -2;
    EXPECT_EQ(DiceWalk::Of(board, 0, 3).Legs.size(), rows.size());
}

TEST_F(EventsTest, ALapOfTheDiceBoardIsWalkedByTapsAndPaidAtTheTap) {
    Enter("event_100", 100);
    const EventSpecData& event = *KxSpecData::GetEvent();
    KxUserData::SetEventBoardPos(99);  // counts as the last square, so the roll ends a lap
    const int coins = Coins();
    Tap("btnRoll");
    const int left = Tickets(), paid = Coins();
    EXPECT_GE(paid, coins + event.need_cnt_up);
    // The second number is for a double, which gives one ticket back.
    EXPECT_TRUE(left == 100 - event.need_cnt || left == 101 - event.need_cnt);
    Run(0.3);
    // A tap during the walk must not start another roll, so tickets and coins stay as they were.
    Tap("btnRoll");
    EXPECT_TRUE(RunUntil([] { return !EventGamePage::IsAnyPlaying(); }, 8));
    EXPECT_EQ(std::pair(Tickets(), Coins()), std::pair(left, paid));

    Finger::Tap("btnSkip");
    // Rolls until the piece has come round, seen by its position falling by more than 3; smaller
    // steps back come from the squares. From 17 a move to 15 goes on, a move to 2 ends the loop.
    // The limit on tickets keeps it from running on without a lap.
    for (int before = 0; KxUserData::GetEventBoardPos() >= before - 3 && Tickets() > 50;) {
        before = KxUserData::GetEventBoardPos();
        Tap("btnRoll");
        ASSERT_TRUE(EventGamePage::IsAnyPlaying());
        ASSERT_TRUE(RunUntil([] { return !EventGamePage::IsAnyPlaying(); }, 2));
    }
    EXPECT_GE(Coins(), paid + event.need_cnt_up);
}

TEST_F(EventsTest, LeavingInTheMiddleOfAMoveLosesNothingAndLeavesNoLock) {
    Enter("event_100", 100);
    for (const double seconds : {0.1, 1.0, 1.5, 1.9}) {
        Finger::Tap("btnRoll");
        // Read before any time passes, so it holds what the tap itself booked. Leaving at
        // different moments of the walk and waiting after the return must change none of it.
        const std::tuple record(Tickets(), Coins(), KxUserData::GetEventBoardPos());
        Run(seconds);
        Finger::BackToField();
        ASSERT_TRUE(Finger::Go(ePopup::PopupEvent));
        EXPECT_FALSE(EventGamePage::IsAnyPlaying());
        Run(3);
        EXPECT_EQ(std::tuple(Tickets(), Coins(), KxUserData::GetEventBoardPos()), record);
    }
}

TEST_F(EventPowerCutTest, ARollIsPaidAndWalkedWholeOrNotAtAll) {
    StartGame();
    EventCalendar::Visit("event_100", 50);
    KxUserData::SetEventBoardPos(17);  // so that it also ends a lap
    ExpectOnce([] { EventGamePage::TapAndWatch("btnRoll"); },
               [] {
                   // Price, winnings and position are read together, so a roll that was booked in
                   // part would show.
                   return Goods{1.0 * Tickets(), 1.0 * Coins(),
                                1.0 * KxUserData::GetEventBoardPos(), Wallet::Count(eItemType::gem),
                                Wallet::Count(eItemType::dice)};
               });
}

TEST_F(EventPowerCutTest, ADrawIsPaidAndWonWholeOrNotAtAll) {
    StartGame();
    EventCalendar::Visit("event_200", 50);
    Run(0.5);
    ExpectOnce([] { Finger::Tap("btnDraw"); },
               [] {
                   return Goods{1.0 * Tickets(), 1.0 * SquaresWon()};
               });
}

TEST_F(EventsTest, ADrawBoardIsPlayedToItsEndByTapsAndGrowsDearer) {
    Enter("event_200");
    Finger::Tap("btnSkip");
    for (const char* key : {"event_200", "event_600"}) {
        EventCalendar::Visit(key, 1000);
        const EventSpecData& event = *KxSpecData::GetEvent();
        int coins = Coins();
        // The rows serve to count the draws and add up the coins. The squares may be won in
        // another order, so the coins are compared after the whole board.
        for (int won = 0; const EventDrawSpecData* row : KxSpecData::GetEventDrawList(event.rNo)) {
            ASSERT_EQ(SquaresWon(), won);
            const int before = Tickets();
            EventGamePage::TapAndWatch("btnDraw");
            // The price rises with the squares already won: the first draw costs need_cnt, the
            // third need_cnt + 2 * need_cnt_up.
            EXPECT_EQ(before - Tickets(), event.need_cnt + won++ * event.need_cnt_up);
            if (row->reward_type == "event_exchange") coins += static_cast<int>(row->reward_count);
        }
        EXPECT_EQ(Coins(), coins);
        EXPECT_EQ(SquaresWon(), 0) << "a new board";
    }
}

TEST_F(EventsTest, ADrawBoardIsResetByTwoTaps) {
    Enter("event_600", 100);
    const EventSpecData& event = *KxSpecData::GetEvent();
    EventGamePage::TapAndWatch("btnDraw");
    Finger::Tap("btnReset");
    // The first tap asks and its question lapses in these two seconds, so the next tap is a first
    // one again and the board stays. The tap right after that confirms.
    Run(2);
    Finger::Tap("btnReset");
    EXPECT_EQ(SquaresWon(), 1);
    Finger::Tap("btnReset");
    EXPECT_EQ(SquaresWon(), 0);

    // Leaves tickets for exactly one draw at the price of an empty board. The dot goes out after
    // it, and the second try must win nothing.
    KxUserData::AddEventDrawCurrency(event.need_cnt - Tickets());
    EXPECT_TRUE(KxNoti::IsShow(EventGame::DotPath));
    EventGamePage::TapAndWatch("btnDraw");
    EXPECT_FALSE(KxNoti::IsShow(EventGame::DotPath));
    EventGamePage::TapAndWatch("btnDraw");
    EXPECT_EQ(SquaresWon(), 1);
}

TEST_F(EventsTest, QuestsAndPassPayWhatTheExchangeTakes) {
    Enter("event_100");
    KxUserData::AddQuestValue(eQuestCondiType::UseGem, 3000);
    Finger::Tap("tabEventQuests");
    Finger::Tap("btnClaimAll");
    EXPECT_GE(Tickets(), 4);

    KxUserData::AddMonsterKill(20'000);
    Finger::Tap("tabEventPass");
    Finger::Tap("btnClaimAll");
    const int coins = Coins();
    EXPECT_GE(coins, 20);

    // The two taps together must spend exactly these 50, so the balance returns to what the pass
    // paid.
    KxUserData::AddEventExchangeCurrency(50);
    Finger::Tap("tabEventExchange");
    Finger::Tap("_btnExchange");
    Finger::Tap("_btnExchange");
    EXPECT_EQ(Coins(), coins);
}

TEST_F(EventsTest, TheOpenHostFollowsTheCalendarAndWhatIsOfAnOldEventIsRefused) {
    Enter("event_100", 10);
    const EventSpecData& first = *KxSpecData::GetEvent();
    // The last quest of each list is used here. This one is made ready while its event runs, to
    // show that it can't be claimed later.
    const QuestSpecData& repeating = *KxSpecData::GetQuests(eQuestType::event_100).back();
    const QuestSpecData& next = *KxSpecData::GetQuests(eQuestType::event_200).back();
    const PassSpecData& step = *KxSpecData::GetPassList(ePassType::event_100).front().front();
    KxUserData::AddQuestValue(eQuestCondiType::UseGem, 1'000'000);
    EXPECT_TRUE(QuestClaim(repeating).IsAllowed());
    // Starts a move that is still playing when time jumps to the next event.
    Tap("btnRoll");

    // The six events in the order of the calendar, ending with the next run of the first. The host
    // stays open throughout, gets the game of the new event and starts with no tickets.
    for (const int rNo : {200, 300, 400, 500, 600, 100}) {
        Finger::Sleep(EventCalendar::SecondsUntil(Format("event_{0}", rNo)));
        Run(1.5);
        ASSERT_TRUE(KxUi::GetOpenPopup(ePopup::PopupEvent)) << rNo;
        EXPECT_FALSE(EventGamePage::IsAnyPlaying());
        EXPECT_TRUE(InHost<EventGamePage>()) << rNo;
        EXPECT_EQ(Tickets(), 0);
        if (rNo != 200) continue;
        // Gives tickets and kills in the new event, so that the refusals below are due to the old
        // event being over and not to a lack of means.
        KxUserData::AddEventDrawCurrency(10);
        KxUserData::AddMonsterKill(50'000);
        EXPECT_FALSE(DiceRoll(first).IsAllowed());
        EXPECT_FALSE(QuestClaim(repeating).IsAllowed());
        EXPECT_FALSE(PassClaim::IsAnyReady(step));
        // The million gems were spent before this event began and must not count for its quest.
        EXPECT_LT(QuestClaim(next).Progress().Count, 100'000);
    }

    // Far enough ahead for the calendar to have run out: the host closes and can't be reached any
    // more.
    Finger::Sleep(3600.0 * 24 * 365 * 40);
    Run(2);
    EXPECT_FALSE(KxUi::GetOpenPopup(ePopup::PopupEvent));
    Finger::BackToField();
    EXPECT_FALSE(Finger::CanGo(ePopup::PopupEvent));
}

TEST_F(EventsTest, TheStandInTakesTheDearestOfferThatHeCanPay) {
    Enter("event_100");
    // With 70 coins the errand is to spend 50 and gain at least 100 gems. The 20 left over don't
    // make it due again.
    KxUserData::AddEventExchangeCurrency(70 - Coins());
    const Errand& errand = *std::ranges::find(Errands::All(), "event-exchange", &Errand::Name);
    ASSERT_TRUE(errand.IsDue());
    const double gems = Wallet::Count(eItemType::gem);
    Finger::Go(errand.Screen);
    errand.Do();
    EXPECT_EQ(Coins(), 20);
    EXPECT_GE(Wallet::Count(eItemType::gem), gems + 100);
    EXPECT_FALSE(errand.IsDue()) << "what has no limit can wait";
}

// Each event begins while the screen of the one before it is open and a move in it plays.
TEST_F(EventsTest, AYearOfTheCalendarPassesUnderTheOpenHost) {
    Enter("event_100");
    const DateTime yearLater = AddDays(KxTimer::GetTime(), 365);
    std::map<int, int> runs;
    int festivals = 0;
    while (KxTimer::GetTime() < yearLater) {
        // A copy, since it is compared after the calendar has moved on.
        const EventSpecData old = *KxSpecData::GetEvent();
        // Stops two seconds before the end, which leaves time to open the game and begin a move
        // while the old event still runs.
        Clock::Skip(static_cast<double>((old.end_date - KxTimer::GetTime()).count()) - 2);
        KxTimer::TimeCheck(false);
        Run(0.5);
        Finger::ClearTheWay();
        if (!KxUi::GetOpenPopup(ePopup::PopupEvent)) {
            ASSERT_TRUE(Finger::Go(ePopup::PopupEvent));
        }
        Finger::Tap("tabEventGame");
        KxUserData::AddEventDrawCurrency(100);
        // One button for each kind of game. The event has just its own, so the others are tried
        // without being required.
        for (const char* move : {"btnRoll", "btnDraw", "btnDeal", "btnStamp", "btnStart"})
            Finger::TryTap(move);
        // Makes sure that the move began in the old event; otherwise the change under a playing
        // move wouldn't be tested.
        ASSERT_EQ(KxSpecData::GetEvent()->rNo, old.rNo);

        ASSERT_TRUE(RunUntil([&] { return KxSpecData::GetEvent()->rNo != old.rNo; }, 10));
        Run(2);
        const EventSpecData& event = *KxSpecData::GetEvent();
        SCOPED_TRACE(event.event_key + " on " + ToDateString(event.start_date));
        ASSERT_TRUE(KxUi::GetOpenPopup(ePopup::PopupEvent));
        EXPECT_TRUE(InHost<EventGamePage>());
        EXPECT_FALSE(EventGamePage::IsAnyPlaying());
        EXPECT_EQ(std::pair(Tickets(), Coins()), std::pair(0, 0));
        ++runs[event.rNo];
        festivals += KxSpecData::GetSpecialEvent() != nullptr;
    }
    EXPECT_EQ(runs.size(), 6U);
    EXPECT_GE(festivals, 4);
}

TEST_F(EventsTest, TheBundleGivesTheLooksOfItsEventAndTakesThemOffTheShelf) {
    Enter("event_200");
    Finger::Tap("tabEventShop");
    // Reads the shelf anew at each call, because the purchase changes what is on it.
    const auto shelf = [] {
        std::vector<std::string> keys;
        const auto* list = InHost<PackageShelf>()->GetGameObject().GetComponent<ItemList>();
        for (const Package& it : list->Items<Package>()) keys.push_back(it.Row->product_key);
        return keys;
    };
    ASSERT_EQ(shelf().at(3), "event_bundle_200");
    // Several cards have a button of this name, so the bundle is found by the card two levels
    // above it.
    Finger::Tap(Finger::Search([](GameObject& widget) {
        const GameObject* card = widget.Parent()->Parent();
        return widget.Name == "btnBuy" && card->Name == "CellDummyPackage";
    }));
    Finger::Tap("btnStoreYes");
    Run(2);
    // Buying the bundle also counts as buying the single offers, which is what takes them off the
    // shelf along with the bundle.
    EXPECT_EQ(KxUserData::Mine().GetProductBuyCnt("event_200_wing1"), 2);
    EXPECT_EQ(KxUserData::Mine().GetProductBuyCnt("event_200_costume1"), 2);
    EXPECT_TRUE(KxUserData::Mine().GetCostume(1011)->_isHave);
    EXPECT_TRUE(HasWing(11));
    for (const char* gone : {"event_bundle_200", "event_wing1", "event_costume1"}) {
        EXPECT_EQ(std::ranges::count(shelf(), gone), 0) << gone;
    }
}

TEST_F(EventRulesTest, AnOrderOfACostumeOrWingNamesThatVeryOne) {
    for (const char* key : {"event_costume1", "event_wing1"}) {
        const ShopSpecData& row = *KxSpecData::GetShop(key, "event_200");
        // For costumes and wings the count column holds the number of the item, not an amount, so
        // the order has to carry it over as the id.
        EXPECT_EQ(Purchase::Offer::Of(row).Rewards().front()._id, row.reward_count_01) << key;
    }
}

TEST_F(EventsTest, TheLinksOfWingsAndCostumesOpenShopAndExchange) {
    Enter("event_200");
    for (const auto& [key, tab] : {std::pair{"event_popup_shop", 0}, {"event_popup_exchange", 4}}) {
        Finger::BackToField();
        // Another popup is open first, so the link has to work from there and not just from the
        // field.
        KxUi::OpenPopup(ePopup::PopupTraining);
        FollowEventLink(200, key);
        Run(1);
        EXPECT_EQ(InHost<CommonTab>()->Selected(), tab);
        // The list of wings and costumes is on the first tab; for the exchange the right tab is
        // enough.
        if (tab != 0) continue;
        const auto cells =
            InHost<PackageShelf>()->GetGameObject().GetComponentsInChildren<CellPackage>();
        EXPECT_TRUE(std::ranges::any_of(cells, [](const CellPackage* cell) {
            return cell->IsActiveAndEnabled() && cell->Row().product_key == "event_wing1";
        }));
    }
}

}  // namespace
}  // namespace game
