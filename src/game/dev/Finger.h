#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Prelude.h"
#include "shell/ePopup.h"

// What a player's finger can do, for showcases, errands and tests. These are verbs of a `Script`:
// they return when it is done, and the game runs meanwhile. They act on the real widgets, and the
// same with and without a display.
//
// After a touch they wait until the screen has settled and the service has answered. What stands in
// the way of the next one is dealt with: Nodkin is heard out and a window of rewards is confirmed.
namespace game::Finger {

// A widget by its name as for `tap`, or the first widget of an object, or the one of this name
// inside it: `{cell, "btnClaim"}`. With a null object there is none.
struct Target {
    Target(const char* name) : Name(name) {}
    Target(std::string name) : Name(std::move(name)) {}
    Target(const GameObject* object, std::string name = "");
    Target(const Component* component, std::string name = "");

    std::string Name;
    Ref<GameObject> Inside;
    bool IsAnywhere = true;
};

// In reach now, not locked, and it does not look disabled.
bool CanTap(const Target& target);
bool TryTap(const Target& target);  // if it can

// Taps whatever the widget looks like. It waits some seconds for it and closes popups that have
// come in between, then throws a DataError.
void Tap(const Target& target);

// Lets go when that is so, when the widget can no longer be tapped, or after the seconds. False if
// it could not be tapped at all.
bool HoldUntil(const Target& target, const std::function<bool()>& isDone, double mostSeconds = 10);
inline bool Hold(const Target& target, double seconds = 10) {
    return HoldUntil(
        target, [] { return false; }, seconds);
}

void Type(const Target& field, const std::string& text);  // in place of what stands there
void Swipe(Vector2 start, Vector2 way);                   // in pixels of the screen
void Back();                                              // the back key

void Wait(double seconds);
void Sleep(double seconds);  // puts the device away, and comes back
bool WaitUntil(const std::function<bool()>& isDone, double mostSeconds = 15);  // false if never
// Until no overlay and no lock keeps the player waiting; throws when one stays for 15 s.
void Settle();
void ClearTheWay();  // the same, and then Nodkin and the rewards

// The first widget in reach that is wanted, or null. Lists are scrolled through from their top.
GameObject* Search(const std::function<bool(GameObject& widget)>& isWanted);

// The first cell that is wanted and has a widget in reach, or null. It is scrolled into view, and
// stands for its entry until the next touch.
template <class Cell>
Cell* Find(const std::function<bool(Cell&)>& isWanted = {}) {
    const GameObject* widget = Search([&](GameObject& candidate) {
        Cell* cell = candidate.GetComponentInParent<Cell>();
        return cell && (!isWanted || isWanted(*cell));
    });
    return widget ? widget->GetComponentInParent<Cell>() : nullptr;
}

// Taps each button of this name that can be tapped, in all rows of a list too, until none is left
// or it has tapped so often. Answers how often.
int TapAll(const std::string& name, int most = 50);

// Taps each button with a red dot in the open popup once, the innermost first: the rows of a page,
// then the next tab. A popup that opens is searched too, and closed. `atEach` runs after each tap.
int FollowDots(const std::function<void()>& atEach = {});

// Whether the main screen or its menu has a button for the screen, and that is unlocked.
bool CanGo(ePopup screen);
bool Go(ePopup screen);  // back to the field, then by that button; false if the screen did not open

ePopup TopPopup();  // `None` on the field
void CloseTop();    // as `Errands::Answer` says for that popup, else by the back key

// After the tap that starts a battle mode: waits until the run is over, answers its popups, and
// ends on the stage. False if no run began. A run that goes on by itself from level to level is
// told to stop with the present one when `mayLeadOn` says no.
bool SeeRunThrough(const std::function<bool()>& mayLeadOn = {});

// Closes all that is open, and sees the present level of a run through. Throws when there is no way
// back.
void BackToField();

}  // namespace game::Finger
