#pragma once

#include <string>
#include <string_view>

#include "backend/service/Call.h"

namespace game::service {

// Begin a line that makes the members reload their guild.
constexpr std::string_view RefreshTags = "<system><event=refresh_guild_ui>";

// Whoever was heard of so lately is present, since a game may end without a word.
constexpr std::chrono::minutes PresenceLasts{5};

// For an action that the asking player has just done. Whoever lost their seat by it still hears
// the line.
void AllowSystemLine(Call& call, const std::string& guild, const std::string& leaver = "");

// A line of the service that makes the members reload their guild. Its text is worded for each
// reader, with the player's nickname as {0}.
void Announce(Call& call, const std::string& guild, std::string_view textKey,
              const std::string& player);

}  // namespace game::service
