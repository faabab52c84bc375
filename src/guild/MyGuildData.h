#pragma once

#include "engine/data/Enum.h"

namespace game {

ENUM(GuildPosition, noMember, member, viceMaster, master);

// What the rest of the game knows of the player's own guild.
struct MyGuildData {
    GuildPosition Position = GuildPosition::noMember;
    int TotalStarCount = 0;        // won in this week's guild dungeon
    double DungeonAllWeakMul = 0;  // given by the guild's level

    static MyGuildData& Get() {
        static MyGuildData mine;
        return mine;
    }
};

}  // namespace game
