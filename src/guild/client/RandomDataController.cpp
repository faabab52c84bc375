/*
 * Enters the player's guild in the random table of his country group, and draws guilds from that
 * table for a list to join. A draw first asks for the rows, which hold only in-dates, and then
 * reads the guilds one after another. Input stays blocked until the callback has returned.
 */
#include "guild/client/RandomDataController.h"

#include "backend/Backend.h"
#include "core/online/GameLogs.h"
#include "core/online/Replies.h"
#include "engine/base/Text.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildInfoRuntimeData.h"
#include "playerdata/KxUserData.h"
#include "shell/CvsLoading.h"
#include "tables/OptionSpecData.h"

namespace game::RandomDataController {
namespace {

using Picks = std::function<void(const std::vector<GuildInfo>*)>;

constexpr int NoTableBug = 7;

// The table of the player's country group; "" without one.
std::string GetGuildJoinListUUID() {
    const std::string& group = KxUserData::Mine().CountryCode();
    if (group.empty()) return "";
    const OptionSpecData* table = KxSpecData::GetOption("KEY_GUILD_RANDOM_" + group);
    if (!table) Utils::BugLog("no list of guilds for the country group " + group, NoTableBug);
    return table ? table->desc2 : "";
}

Routine Pick(Picks callback) {
    constexpr int AtOnce = 6;
    const Token block = CvsLoading::Block("GetRandomGuildInfoServerData");
    const BackendReply reply = co_await AskForPicks();
    if (!Utils::CommonError(reply)) {
        callback(nullptr);
        co_return;
    }
    std::vector<GuildInfo> guilds;
    int read = 0;
    for (const JsonValue& row : reply.Body["rows"].Elements()) {
        // The callback holds a copy of `guild` and may run at once or later; the routine waits
        // here for either. The guild itself is copied inside, so it does not matter how long
        // `info` lasts.
        const Pending<std::optional<GuildInfo>> guild;
        GuildInfoRuntimeData::GetGuildInfoByIndate(
            row["guildInDate"].ToText(), [guild](const GuildInfo* info) {
                guild.Deliver(info ? std::optional(*info) : std::nullopt);
            });
        const std::optional<GuildInfo> info = co_await guild;
        if (info) guilds.push_back(*info);
        // Rows that could not be read count too. With ten rows there is one pause, after the
        // sixth.
        if (++read % AtOnce == 0) co_await RealSeconds(0.5);
    }
    // No rows at all is a good answer and gives an empty list. Ten rows of which three fail give
    // seven guilds; only when all ten fail is it null, with a notice.
    const bool isRead = !guilds.empty() || read == 0;
    if (!isRead) GuildActions::Tell("guild_join_not_read");
    // The list is a local of this routine, so the receiver must copy what it wants to keep.
    callback(isRead ? &guilds : nullptr);
}

}  // namespace

void AddRandomGuildData() {
    const std::string table = GetGuildJoinListUUID();
    if (table.empty()) return;
    GuildActions::SendUntilAnswered(
        [table] { return Backend::SetRandomPick(table, Backend::ePickKind::Guild, 0); }, {});
}

Backend::Request AskForPicks() {
    constexpr int Gap = 10, Count = 10;
    return Backend::GetRandomPicks(GetGuildJoinListUUID(), Backend::ePickKind::Guild, 0, Gap,
                                   Count);
}

void GetRandomGuildInfoServerData(Picks callback) {
    GuildActions::Start(Pick(std::move(callback)));
}

}  // namespace game::RandomDataController
