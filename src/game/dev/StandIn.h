#pragma once

#include <limits>
#include <map>
#include <set>

#include "game/dev/Errands.h"

namespace game {

// Plays in place of a person, by the errands that the screens have given him. His methods are
// scripts. An errand that fails is reported, and he goes on.
class StandIn {
public:
    // Signs in and taps until the hero stands on the field; does nothing if he does.
    static Routine EnterGame();
    static void ReturnToField();  // from wherever he is, also from the title
    static void CompareStats();   // with ones that are computed anew, and reports what differs

    // Watches the field, and runs each errand when it is due.
    void Play(double seconds = std::numeric_limits<double>::infinity());
    void Visit(double seconds);  // all errands that are due, then so long of that
    void Run(const Errand& errand);

    static const std::string& Doing() { return _doing; }  // what he is at, "" on the field
    static inline Event<> CallDoingChanges;               // just before that does
    static inline Event<> CallErrandsDone;  // in each visit, before its minutes on the field

    std::map<std::string, double> SecondsOfErrands;  // by name, for those that have run

private:
    static void Note(std::string errand);
    bool RunNextErrand();
    void ReadScreen();

    static inline std::string _doing;

    std::map<std::string, double> _restsUntil;
    std::set<std::string> _badTexts;
};

}  // namespace game
