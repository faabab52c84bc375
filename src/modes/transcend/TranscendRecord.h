#pragma once

#include <string>

namespace game {

// The best run of this week.
struct TranscendRecord {
    int Wave = 0;
    int Kills = 0;

    static TranscendRecord Mine();
    std::string ToText() const;
};

// What the monsters' attack is divided by with that value of the buff: "÷13". Fractions do not
// count.
std::string MonsterAttackText(double buff);

void RefreshTranscendDots();  // a payment clears all dots of the dungeons

}  // namespace game
