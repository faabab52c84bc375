// How the stand-in plays Find the Pairs, and the states in which its page is shown.

#include <array>

#include "events/games/EventGame.h"
#include "events/host/EventCalendar.h"
#include "events/pairs/PairsRules.h"
#include "game/dev/Showcase.h"

namespace game {

// A current event is a precondition here, since its pointer is dereferenced at once.
static PairsBoard RunningPairs() { return PairsBoard(*KxSpecData::GetEvent()); }

static void TurnCard(int cell) { EventGamePage::TapAndWatch(("card_" + ToText(cell)).c_str()); }

// He knows only the cards that he has seen, and forgets none of them.
static void FindPairs(int wanted) {
    const PairsBoard board = RunningPairs();
    if (!board.Record()._isStart) Finger::Tap("btnDeal");
    // The picture known in each cell, with 0 for unseen, as pictures count from 1. It starts empty
    // at each call, so nothing is remembered from an earlier one.
    std::array<int, PairsBoard::CardCount> seen{};
    const auto find = [&](int picture, int except) {
        for (int cell = 0; cell < PairsBoard::CardCount; ++cell) {
            if (cell != except && seen[cell] == picture && !board.IsAnswerCard(cell)) return cell;
        }
        return PairsBoard::NoCard;
    };
    // An open card is answered with its known twin. With none open, a known pair is begun: if
    // cells 3 and 7 both hold picture 4, this returns 7, and the next call returns 3. Failing
    // that, `find(0, open)` gives the first unseen card.
    const auto choose = [&] {
        const int open = board.Record()._lastPickCardIdx;
        if (open != PairsBoard::NoCard) seen.at(open) = board.GetCardIdx(open);
        for (int cell = 0; cell < PairsBoard::CardCount; ++cell) {
            if (seen[cell] == 0 || (open != PairsBoard::NoCard && cell != open)) continue;
            if (const int twin = find(seen[cell], cell); twin != PairsBoard::NoCard) return twin;
        }
        return find(0, open);
    };
    constexpr int MostPicks = 4 * PairsBoard::CardCount;
    for (int pick = 0; pick < MostPicks; ++pick) {
        // The count is of cards, so 2 wanted pairs stop at 4. They are a total for the board,
        // including pairs found before the call.
        if (!board.Record()._isStart || board.GetAnswerCount() >= 2 * wanted) return;
        const int cell = choose();
        if (cell == PairsBoard::NoCard) return;
        // Noted before the tap, because the tap that finds the last pair closes the board.
        seen[cell] = board.GetCardIdx(cell);
        TurnCard(cell);
    }
}

static const bool isPairsGame =
    EventGame::Add({.Type = "same_picture",
                    .CanMove =
                        [](const EventSpecData& event) {
                            const PairsBoard board(event);
                            return board.Record()._isStart || DealPairs(board).IsAllowed();
                        },
                    .Move = [] { FindPairs(PairsBoard::CardCount / 2); }});

static void ShowBegunPairs(int hints) {
    EventCalendar::Visit("event_300", 60);
    Finger::Tap("btnSkip");
    FindPairs(2);
    Finger::Tap("btnSkip");
    // Written straight into the record and not by a move, so the tab is left and entered again
    // afterwards.
    RunningPairs().Record()._remainAdsCount -= hints;
    Finger::Tap("tabEventQuests");
    Finger::Tap("tabEventGame");
}

static void ShowLastPair() {
    EventCalendar::Visit("event_300", 60);
    Finger::Tap("btnDeal");
    // Leaves one pair to find: cells 0 and 1 get picture 1, and the rest become negative, which
    // marks them as found, such as -2 for cells 2 and 3.
    for (int cell = 0; int& card : RunningPairs().Record()._answerBoardNums) {
        card = cell < 2 ? 1 : -(cell / 2 + 1);
        ++cell;
    }
    Finger::Tap("tabEventQuests");
    Finger::Tap("tabEventGame");
}

// The chain stops at the first `false`, which would leave the entries after it unregistered. The
// measured run finds one pair more than the two of `pairs-begun`.
static const bool arePairsShown =
    Showcase::Add("PopupEvent/pairs-new", {.Day = 7},
                  [] { EventCalendar::Visit("event_300", 60); }) &&
    Showcase::Add("PopupEvent/pairs-begun", {.Day = 7}, [] { ShowBegunPairs(0); }) &&
    Showcase::Add("PopupEvent/pairs-paid-hint", {.Day = 7}, [] { ShowBegunPairs(1); }) &&
    Showcase::Add("PopupEvent/pairs-hinted", {.Day = 7},
                  [] {
                      ShowBegunPairs(1);
                      Finger::Tap("btnDrawHint");
                  }) &&
    Showcase::Add("PopupEvent/pairs-last", {.Day = 7}, &ShowLastPair) &&
    Showcase::Measure("event_pairs_move_ms", "PopupEvent/pairs-begun", [] { FindPairs(3); });

}  // namespace game
