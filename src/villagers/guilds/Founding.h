#pragma once

#include <string>

#include "villagers/Villager.h"

namespace game::villagers {

// The villagers' own guilds, made at the first call. The group reads "kr" or "KR"; without a known
// one there are none yet, and the answer is false.
bool MakeGuilds(Call& call, std::string group);

// So that draws from this list find them.
void EnterPicks(Call& call, const std::string& list);

}  // namespace game::villagers
