#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/online/MyGuildData.h"
#include "engine/base/Color.h"
#include "engine/data/JsonValue.h"

namespace game {

// A guild as anybody may see it. Its description and notice were typed by a player: escape them
// before they meet markup.
struct GuildInfo {
    struct ViceMasterData {
        std::string _indate;
        std::string _nickname;
    };

    std::string _inDate;  // the guild's identity
    std::string _guildName;
    int _memberCount = 0;
    std::vector<ViceMasterData> _viceMasterList;
    std::string _masterNickname;
    std::string _masterInDate;
    bool _immediateRegistration = false;  // one joins without approval
    std::string _countryCode;             // the group of the founder: "KR"

    int _emblemId = 0;
    std::string _content;  // the description
    std::string _notice;
    int _level = 0;
    int _joinConditionLevel = 0;  // of the hero; 0 is none
    int _dungeonEvenStarTotalCount = 0;
    int _dungeonOddStarTotalCount = 0;

    // None for a reply without a whole guild.
    static std::optional<GuildInfo> Read(const engine::JsonValue& guild);

    GuildPosition PositionOf(const std::string& playerInDate) const;  // `member` for all others

    int GetMaxMember() const;
    bool IsFull() const { return _memberCount >= GetMaxMember(); }
    int GetNextExp() const;  // what this level needs, in all; 0 at the top
    // The part of the guild's whole experience that counts for the present level.
    int GetCurrentExp(int totalExp) const;
    int GetLevelWith(int totalExp) const;  // the level that this experience raises it to
    int GetCurrentTotalStarCount() const;  // this week's
    int GetPreviousTotalStarCount() const;

    std::string GetGuildLevelToString() const;
    std::string GetMemberToString() const;  // "12/15"
    std::string GetContentToString() const;
    std::string GetImmediateToString() const;
    engine::Color GetImmediateColor() const;
    std::string GetJoinConditionLevelToString() const;
    engine::Color GetJoinConditionColor() const;
};

}  // namespace game
