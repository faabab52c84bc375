#pragma once

#include <string>

namespace game {

// How a match in one of the arenas has ended.
struct PvpResultData {
    bool _myWin = false;
    double _myDmg = 0;
    std::string _targetNick;
    double _targetDmg = 0;
};

}  // namespace game
