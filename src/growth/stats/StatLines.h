#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"

namespace game {

struct Stat;

// A line of the list of stats, or the heading of those that follow.
struct StatEntry {
    std::string_view Key;
    int Index = 0;  // from 1; 0 for a heading
    std::string_view Icon{};

    std::string CellTemplate() const { return Index == 0 ? "CellStatGroup" : ""; }
};

std::vector<StatEntry> GetStatEntries();

// Of stats that are a share of a whole, which is 100, only what comes on top.
double GetShownStat(const Stat& stats, std::string_view key);

// The attack that it shows includes that of the weapons, but not what the wing adds to them.
std::string GetStatLine(const Stat& stats, const Stat& wing, std::string_view key, int index);

}  // namespace game
