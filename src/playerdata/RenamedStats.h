#pragma once

namespace game {

struct UserData;

// Rolled options are saved by the name of their stat. Those that are out of use get the stat that
// has taken their place.
void RenameStats(UserData& save);

}  // namespace game
