#pragma once

#include "Prelude.h"

namespace game {

// Asks for a second tap before something is done.
class TwoTouchChecker {
public:
    TwoTouchChecker(const Object& owner, double checkTime)
        : _owner(&owner), _checkTime(checkTime) {}

    // False for a first tap, true for one that follows it in time.
    bool IsTwoTouch() {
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
};

}  // namespace game
