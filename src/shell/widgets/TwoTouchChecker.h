#pragma once

#include "Prelude.h"

namespace game {

// Asks for a second tap before something is done.
class TwoTouchChecker {
public:
    TwoTouchChecker(const Object& owner, double checkTime)
        : _owner(&owner), _checkTime(checkTime) {}

    // False for a first tap, true for one that follows it in time. A checker that asks about
    // several things is told about which, and a tap for another one is a first tap again.
    bool IsTwoTouch(int subject = 0) {
        if (std::exchange(_subject, subject) != subject) Reset();
        const bool isSecond = IsWaiting();
        isSecond ? Reset() : void(Tween::Start(_owner).Wait(_checkTime).Id(Window));
        return isSecond;
    }

    bool IsWaiting() const { return Tween::IsRunning(Window, _owner); }
    void Reset() { Tween::Kill(Window, _owner); }

private:
    static constexpr TweenId Window = "TwoTouch";

    const Object* _owner;  // holds the checker
    double _checkTime;
    int _subject = 0;
};

}  // namespace game
