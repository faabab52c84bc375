#pragma once

// Follows what the service tells a running game: the operator's commands, its own state, new mail
// and notices, and news of the guild.
namespace game {

void BackendNotiConnect();
void BackendNotiDisconnect();

}  // namespace game
