#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "game/dev/worth/Purchase.h"
#include "game/dev/worth/Yields.h"

namespace game {

// Gives things to the player who is there, each in a copy of the game.
class Trial {
public:
    struct Finding {
        Promise Said;
        std::vector<Change> Grown;  // the most first

        Change Came() const { return Grown.empty() ? Change() : Grown.front(); }
        bool IsIdle() const;  // less than a tenth of what it says came
    };

    // By the formulas; if these show nothing, in a few fights, and then in many.
    Finding Try(const Purchase& thing);
    // Of what it shows in their place, some may be luck.
    Finding TryByFormulas(const Purchase& thing) {
        return TryBy({false, thing.Show ? 3 : 1}, thing);
    }

private:
    struct Measure {
        bool IsFight;
        int Times;
    };

    Finding TryBy(const Measure& measure, const Purchase& thing);
    std::vector<Yields> MeasureBefore(const Measure& measure, const Purchase& thing);

    // By the start, and how often it was measured.
    std::map<std::pair<int, std::string>, std::vector<Yields>> _before;
};

}  // namespace game
