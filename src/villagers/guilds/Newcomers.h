#pragma once

#include <string>

#include "villagers/Villager.h"

namespace game::villagers {

constexpr Moment Never = Moment::max();

// Both do what has fallen due, and answer when to look again.

// Villagers who lead a guild let in whoever has asked, as long as there is a seat, and reject
// whoever has one elsewhere.
Moment AnswerApplicants(Call& call);
// Free villagers come to the guild of a player, which is played on up to now.
Moment LetNewcomersIn(Call& call, const std::string& guild);

}  // namespace game::villagers
