// How the stand-in plays Leaf Cards, and the states in which its page is shown.

#include "engine/app/Build.h"
#include "events/host/EventCalendar.h"
#include "events/leaves/LeafRules.h"
#include "game/dev/Showcase.h"

namespace game {

static void TapLeaf(int place) {
    Finger::Tap("btnStart");
    EventGamePage::TapAndWatch(("leaf_" + ToText(place)).c_str());
}

// He knows what the screen tells: the rows with a clock, and the cards that are open.
static int SafestLeaf(const LeafBoard& board) {
    int best = 0;
    // Higher than any risk can be, as that is at most 1, so the first row with a closed leaf is
    // always taken as the best so far.
    double leastRisk = 2;
    for (int row = 0; row < LeafBoard::Rows; ++row) {
        bool hidesClock = board.HasClock(row);
        std::vector<int> closed;
        for (int column = 0; column < LeafBoard::Columns; ++column) {
            const int place = row * LeafBoard::Columns + column;
            if (!board.IsOpen(place)) {
                closed.push_back(place);
            } else if (board.CardAt(place) == LeafBoard::Clock) {
                // Deal puts at most one clock in a row, so once it is open the other leaves of the
                // row carry no risk.
                hidesClock = false;
            }
        }
        if (closed.empty()) continue;
        // A hidden clock among three closed leaves is a risk of 1/3, among two 1/2. Equal risks
        // keep the upper row, because a later one must be strictly lower.
        const double risk = hidesClock ? 1.0 / static_cast<double>(closed.size()) : 0;
        if (risk >= leastRisk) continue;
        leastRisk = risk;
        best = closed.front();
    }
    return best;
}

// He pays for the first clock of a board, and takes his rewards at the second.
static void PlayLeaf() {
    const EventSpecData& event = *KxSpecData::GetEvent();
    const LeafBoard board(event);
    // The board reads the live record, so the checks below already see the card that this tap
    // turned.
    if (TurnLeaf(event, TurnLeaf::Any).IsAllowed()) TapLeaf(SafestLeaf(board));
    if (!board.IsBlown() && !board.IsCleared()) return;
    if (!Finger::CanTap("btnTake")) Finger::Tap("btnFinish");
    // ContinueLeaves needs a blown board, so one that is cleared and not blown goes to btnTake
    // even when no continue was bought.
    const bool goesOn = board.Record()._continueCnt == 0 && ContinueLeaves(event).IsAllowed();
    Finger::Tap(goesOn ? "btnContinue" : "btnTake");
}

static bool HasLeafMove(const EventSpecData& event) {
    const LeafBoard board(event);
    const std::optional<Price> price = board.CardPrice();
    // A cleared board counts without tickets, since its rewards can still be taken.
    return board.IsCleared() || (price && Wallet::Has(*price));
}

static const bool isLeafGame =
    EventGame::Add({.Type = "maple", .CanMove = &HasLeafMove, .Move = &PlayLeaf});

static bool ShowsLeaves(const char* state, std::vector<int> places, const char* button = nullptr) {
    return Showcase::Add(state, {.Day = 7}, [=] {
        constexpr int Clock = LeafBoard::Clock;
        EventCalendar::Visit("event_500", 60);
        // The cards are set after the visit, because Record hands out a throwaway blank while the
        // event is not running. The clocks lie at places 1, 8 and 9, so the row of 3, 4 and 5 has
        // none.
        LeafBoard(*KxSpecData::GetEvent()).Record()._cardList = {4, Clock, 0,     8,     2, 6,
                                                                 1, 5,     Clock, Clock, 3, 7};
        Finger::Tap("tabEventQuests");
        Finger::Tap("tabEventGame");
        for (const int place : places) TapLeaf(place);
        if (button) Finger::Tap(button);
    });
}

// The blown and continued states turn place 1, a clock, while the cleared one turns all nine
// rewards and no clock. Outside developer builds the chain stops before the first state is added.
static const bool areLeavesShown =
    Build::IsDeveloper && ShowsLeaves("PopupEvent/leaves-new", {}) &&
    ShowsLeaves("PopupEvent/leaves-choosing", {3, 4, 5, 0}, "btnStart") &&
    ShowsLeaves("PopupEvent/leaves-stopped", {3, 4}, "btnFinish") &&
    ShowsLeaves("PopupEvent/leaves-blown", {3, 4, 5, 0, 1}) &&
    ShowsLeaves("PopupEvent/leaves-continued", {3, 1}, "btnContinue") &&
    ShowsLeaves("PopupEvent/leaves-cleared", {3, 4, 5, 0, 2, 6, 7, 10, 11}) &&
    Showcase::Measure("event_leaves_move_ms", "PopupEvent/leaves-new", [] { TapLeaf(3); });

}  // namespace game
