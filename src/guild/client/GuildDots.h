#pragma once

#include "core/online/MyGuildData.h"

// The red dots that lead to what others do in our guild. Nobody else sets or clears them.
namespace game::GuildDots {

// Each lights only for whoever has the page that it leads to.
void SetChat(bool isLit);
void SetApplicants(bool isLit);

// Clears what belongs to the last seat, and looks for who knocked before the new one was ours.
void Follow(GuildPosition last, bool isOtherGuild);

}  // namespace game::GuildDots
