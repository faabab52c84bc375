#pragma once

#include <functional>
#include <string>

#include "guild/client/GuildInfo.h"
#include "guild/client/GuildMembers.h"

// Any guild's data. Each question is answered once, with null when the guild cannot be read; at
// once while the copy is fresh. What comes may be used until the callback ends. The asker may be
// gone by then, so he captures a `Ref`. Nothing here blocks input: see `CvsLoading::Block`.
namespace game::GuildInfoRuntimeData {

using OnInfo = std::function<void(const GuildInfo*)>;
using OnMembers = std::function<void(const GuildMembers*)>;

void GetGuildInfoByIndate(const std::string& guildIndate, OnInfo callback);
void GetGuildInfoByName(const std::string& guildName, OnInfo callback);
void GetGuildMemberInfo(const std::string& guildIndate, bool isForce, OnMembers callback);
const GuildMembers* GetKnownMembers(const std::string& guildIndate);  // without asking; may be null

}  // namespace game::GuildInfoRuntimeData
