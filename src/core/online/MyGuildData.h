#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Enum.h"

namespace game {

ENUM(GuildPosition, noMember, member, viceMaster, master);

// The counters that the service keeps for each guild: its experience, and the stars of its dungeon.
enum class eGuildGoods { goods1, goods2 };

// One such counter, and what each present member gave to it, the largest first.
struct GuildGoods {
    struct Member {
        std::string inDate;
        std::string nickname;
        int totalAmount = 0;
    };

    int Total = 0;
    std::vector<Member> Members;

    int GetMyAmount() const;
};

struct GuildGoodsData {
    GuildGoods Experience;
    GuildGoods Stars;
};

// Our own player's guild, as the rest of the game sees it. This class itself asks no service:
// it is the player without a guild.
class MyGuildData {
public:
    virtual ~MyGuildData() = default;

    static MyGuildData& Get();
    static void Set(std::unique_ptr<MyGuildData> guild);  // null drops what is known of it

    GuildPosition Position = GuildPosition::noMember;
    int TotalStarCount = 0;        // won in this week's guild dungeon
    double DungeonAllWeakMul = 0;  // given by the guild's level

    bool HaveGuild() const { return Position != GuildPosition::noMember; }

    // The callback gets null without a guild and after a failure.
    virtual void GetGoodsData(bool isForce, std::function<void(const GuildGoodsData*)> onResult);

    // `rankingId` names the ranking that the goods count for, if any.
    virtual void LoadGoodsContribute(std::string_view rankingId, eGuildGoods goods, int amount,
                                     std::function<void(bool)> onResult);

    virtual void ModifyGuildStar(int total) { TotalStarCount = total; }
    virtual void JoinChat() {}  // unless it has been joined
    virtual void LeaveChat() {}

    // Realtime messages, on the game's thread.
    virtual void OnReceivedGuildApplicant() {}
    virtual void OnApprovedGuildJoin() {}
    virtual void OnRejectedGuildJoin() {}
};

}  // namespace game
