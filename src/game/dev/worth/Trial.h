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
        Change Came;

        bool IsIdle() const;  // less than a tenth of what it says came
    };

    // By the formulas, and if these show nothing, in a fight.
    Finding Try(const Purchase& thing);

private:
    enum class eMeasure { Formulas, Fight };

    Finding TryBy(eMeasure measure, const Purchase& thing);
    std::vector<Yields> MeasureBefore(eMeasure measure, const Purchase& thing);

    std::map<std::pair<eMeasure, std::string>, std::vector<Yields>> _before;  // by the start
};

}  // namespace game
