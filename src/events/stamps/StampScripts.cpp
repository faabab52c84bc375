// How the stand-in plays the Stamp Board, the states in which its page is shown, and its check.

#include "engine/dev/Checks.h"
#include "events/games/EventGame.h"
#include "events/host/EventCalendar.h"
#include "events/stamps/StampRules.h"
#include "game/dev/Showcase.h"
#include "tables/Localized.h"

namespace game {

// Plays one stamp through the button itself, so the registered game and the timing at the end of
// the file both take the way of a player's tap.
static void StampOnce() { EventGamePage::TapAndWatch("btnStamp"); }

// Nothing reads the constant: its initializer enters the game in the list while the program
// starts. Whether a move is possible is asked of the same rules, on a board made anew from the
// event each time.
static const bool isStampGame = EventGame::Add(
    {.Type = "match_word",
     .CanMove =
         [](const EventSpecData& event) { return PlaceStamp(StampBoard(event)).IsAllowed(); },
     .Move = &StampOnce});

static void CheckStampBoards(Checks::Faults& faults) {
    std::vector<int> checked;
    for (const EventSpecData& event : KxSpecData::GetEvents()) {
        // Several events may share one number and with it the same boards, so each number is
        // looked at once.
        if (event.event_type != "match_word" || Holds(checked, event.rNo)) continue;
        checked.push_back(event.rNo);
        // Ids count up from 1 and the first one without a row ends the loop, so the ids of an
        // event must have no gaps. With boards 1 to 3, the lookup of 4 finds nothing and stops.
        for (int id = 1; const auto* row = KxSpecData::GetMatchWordBoard(event.rNo, id); ++id) {
            if (!EventAnswerMatchWordBoardData::Find(row->board_key))
                faults.push_back(Format("EventMatchWord: there is no picture {0}", row->board_key));
            if (!KxSpecData::HasLocalized(row->hint_local_key))
                faults.push_back(
                    Format("EventMatchWord: there is no text {0}", row->hint_local_key));
        }
    }
}

static const bool areStampBoardsChecked = Checks::Add(eCheck::Tables, &CheckStampBoards);

// The record is prepared before the tabs are tapped, so the page opens on a board that is already
// in the wanted state.
static void ShowStampBoard(int boardId, int stamps) {
    EventCalendar::Visit("event_400", 60);
    const StampBoard board(*KxSpecData::GetEvent());
    board.Record()._boardRno = boardId;
    // The returned position is dropped; the draw is made for what it does to the board.
    for (int stamp = 0; stamp < stamps; ++stamp) board.GetRandomPickPos();
    if (stamps > 0) board.SetStamp(0, 1);
    Finger::Tap("tabEventQuests");
    Finger::Tap("tabEventGame");
}

// The chain stops at the first registration that returns false. The measurement comes last because
// it names a state that must have been added before.
static const bool areStampsShown =
    Showcase::Add("PopupEvent/stamps-begun", {.Day = 7}, [] { ShowStampBoard(4, 8); }) &&
    Showcase::Add("PopupEvent/stamps-hidden", {.Day = 7}, [] { ShowStampBoard(3, 0); }) &&
    Showcase::Add("PopupEvent/stamps-moving", {.Day = 7},
                  [] {
                      ShowStampBoard(6, 8);
                      Finger::Tap("btnMove");
                      Finger::Tap("square_0");
                  }) &&
    Showcase::Measure("event_stamps_move_ms", "PopupEvent/stamps-begun", &StampOnce);

}  // namespace game
