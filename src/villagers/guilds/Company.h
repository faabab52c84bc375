#pragma once

#include <string>

#include "backend/service/guilds/Members.h"
#include "villagers/Villager.h"

namespace game::villagers {

// What the villagers remember of a player in a guild.
struct Guest {
    std::string Guild;
    std::string Newest;  // the membership that was the last to begin
    std::int64_t Level = 0;
    Moment MetAt;
};

// The villagers of the asking player's guild are present after their visits, say a few lines, and
// turn to him. Answers when to look again.
Moment KeepCompany(Call& call, const service::Seat& seat, Guest& guest);

// What was said on the last day in a guild that the player may be about to join.
void TalkBefore(Call& call, const std::string& guild);

}  // namespace game::villagers
