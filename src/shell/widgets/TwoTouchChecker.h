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
        constexpr TweenId Window = "TwoTouch";
        const bool isSecond = Tween::IsRunning(Window, _owner);
        if (isSecond) {
            Tween::Kill(Window, _owner);
        } else {
            Tween::Start(_owner).Wait(_checkTime).Id(Window);
        }
        return isSecond;
    }

private:
    const Object* _owner;  // holds the checker
    double _checkTime;
};

}  // namespace game
