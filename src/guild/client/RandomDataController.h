#pragma once

#include <functional>
#include <vector>

#include "backend/Backend.h"
#include "guild/client/GuildInfo.h"

// Guilds by chance, from the table of the player's country group.
namespace game::RandomDataController {

void AddRandomGuildData();  // enters the own guild, whose master we are

// Up to ten guilds, never the own one; null when they cannot be read, which is told here. Blocks
// input.
void GetRandomGuildInfoServerData(std::function<void(const std::vector<GuildInfo>*)> callback);

Backend::Request AskForPicks();  // their rows alone

}  // namespace game::RandomDataController
