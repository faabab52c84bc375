#pragma once

#include <map>

#include "engine/data/JsonValue.h"

// How the game ought to go for the ordinary player: the aims of its balance.
namespace game::Windows {

// Days whose figures an aim is about.
bool IsAwaited(int day);

// Puts "windows" into the sum of a run, and the names of the "windows_missed". Left out is what a
// player cannot have reached by this day, or had reached before the run, and the pace of the others
// for one who comes briefly. `lines` are those of the awaited days.
void Judge(engine::JsonValue& sum, int lastDay, const std::map<int, engine::JsonValue>& lines,
           bool comesBriefly = false);

}  // namespace game::Windows
