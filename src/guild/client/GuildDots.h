#pragma once

#include "core/online/MyGuildData.h"

// The red dots that lead to what others do in our guild. Nobody else sets or clears them.
namespace game::GuildDots {

// Each lights only for whoever has the page that it leads to.
void SetChat(bool isLit);
void SetApplicants(bool isLit);

void Follow(GuildPosition position, bool isOtherGuild);  // clears what belongs to the last ones

}  // namespace game::GuildDots
