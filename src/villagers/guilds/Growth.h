#pragma once

#include <string>
#include <vector>

#include "villagers/Villager.h"

namespace game::villagers {

std::vector<Villager> VillagersIn(Call& call, const std::string& guild);

// What its villagers do is played from then on.
void BeginPlaying(Call& call, const std::string& guild, Moment from);
// From its founding on where nothing else was said.
Moment PlayedUntil(Call& call, const std::string& guild);

// Their visits since it was last played: check-ins, stars, and what follows for the guild.
void PlayGuilds(Call& call, const std::vector<std::string>& guilds, Moment to);

}  // namespace game::villagers
