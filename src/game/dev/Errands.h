#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/dev/Ignored.h"
#include "game/dev/Finger.h"

namespace game {

enum class eErrand { Claim, Spend, Fight };  // of those that are due, he takes them in this order

// Something that the stand-in does when it is worth it. It stands beside the screen:
//   const bool hasErrand = Errands::Add({.Name = "quests", .Screen = ePopup::PopupQuest,
//                                        .IsDue = [] { return KxNoti::IsShow("btn_quest"); },
//                                        .Do = [] { Finger::FollowDots(); }});
struct Errand {
    ForTools<std::string> Name;
    eErrand Kind = eErrand::Claim;
    // He goes there first, and lets the errand be while the screen is locked. Else he begins on the
    // field.
    ePopup Screen = ePopup::None;
    double Rest = 300;  // seconds of play after it, in which it is not due; a new visit ends them
    ForTools<std::function<bool()>> IsDue{};  // may read the record; without it, always
    // With `Finger` alone; he finds back to the field by himself.
    ForTools<std::function<void()>> Do{};
};

namespace Errands {

#ifdef RELEASE
constexpr bool Add(Errand) { return true; }
constexpr bool Answer(ePopup, Ignored) { return true; }
#else
bool Add(Errand errand);

// What he taps in a popup that he wants to be rid of: a gift that opens by itself, the result of a
// run. If it is still open then, he presses the back key, as he does for all others.
bool Answer(ePopup popup, std::function<void()> tap);
#endif

const std::vector<Errand>& All();  // by kind, then by name
void GiveAnswer(ePopup popup);

}  // namespace Errands
}  // namespace game
