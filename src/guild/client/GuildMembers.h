#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/online/MyGuildData.h"
#include "engine/data/JsonValue.h"

namespace game {

// The members of a guild: the master, the vice masters, then the others, the latest login first.
struct GuildMembers {
    struct MemberInfo {
        std::string _nickname;
        std::string _gamerIndate;  // the player, as all requests name him
        GuildPosition _position = GuildPosition::member;
        std::string _lastLogin;  // text that sorts
        int _experience = 0;     // that he has given
        int _stars = 0;          // this week
    };

    std::vector<MemberInfo> _memberList;

    // None when the rows are missing.
    static std::optional<GuildMembers> Read(const engine::JsonValue& rows);
    const MemberInfo* Find(const std::string& playerInDate) const;
};

}  // namespace game
