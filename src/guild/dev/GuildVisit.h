#pragma once

#include <functional>
#include <string>
#include <vector>

#include "backend/Backend.h"
#include "core/online/MyGuildData.h"

// Other players with guilds, for states of screens and for tests. They are accounts of the embedded
// service, and each acts by requests of his own. All of this is for scripts.
namespace game::GuildVisit {

// What `ask` sends is asked by the player of this name, who is made at his first use.
// `BackendFaults` neither counts nor spoils it.
BackendReply As(const std::string& name, const std::function<Backend::Request()>& ask);
std::string InDateOf(const std::string& name);
void Say(const std::string& name, const std::string& text);  // in his guild's chat
// As his game does after an action that "allows a line" (backend/Guilds.h): all read the guild
// anew.
void Announce(const std::string& name, const std::string& text);

// An open guild of these players in our country group, the master first, which random picks and the
// ranking find. Answers its in-date.
std::string Found(const std::string& guildName, const std::vector<std::string>& people,
                  int stars = 0);

// Some guilds to join or to rank with.
void FoundNeighbours();

// Our player has never been in a guild. The players of the command `day N` who had one are in
// one.
void Leave();

// Makes our player a member since an earlier week. The guild has ten others, of whom some are
// online, a notice, a chat, goods, and two applicants. Ends when all of it is loaded.
void Join(GuildPosition position = GuildPosition::member);
// For a picture: waits until the notices about it have gone by.
void JoinQuietly(GuildPosition position = GuildPosition::member);

}  // namespace game::GuildVisit
