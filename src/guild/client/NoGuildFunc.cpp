/*
 * Founds a guild for a player who has none, or applies to an existing one, and then has the
 * player's own guild read anew to learn where he stands. Both ways tell a refusal by its status
 * code and answer the callback once. A founding is first noted in `_founding` of the player's
 * record, and the note goes to disk before the request is sent. A refusal empties it; otherwise it
 * stays for the refresh to settle.
 */
#include "backend/Guilds.h"
#include "core/online/Replies.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"
#include "playerdata/GuildUserData.h"
#include "shell/CvsLoading.h"
#include "tables/OptionSpecData.h"

namespace game::NoGuildFunc {

using namespace GuildActions;

constexpr char FoundingKey[] = "CreateGuildV3";

int GetFoundPrice() { return KxSpecData::GetOptionInt("guild_found_need_gem"); }
bool IsFounding() { return CvsLoading::IsActive(FoundingKey); }

static void TellNotFounded(int statusCode) {
    if (statusCode == 403) Tell("alert_guild_found_failed_backend_console", 2);
    if (statusCode == 409) Tell("alert_guild_found_failed_already_exists", 2);
    if (statusCode == 412) Tell("alert_guild_found_failed_join_condition", 2);
}

// The next refresh finds out whether the guild stands, and then has it paid.
static Routine Found(std::string name, JsonValue parameters, OnGuildResult callback) {
    Token block = CvsLoading::Block(FoundingKey);
    // Saved before the request goes out: if the game ends before the answer comes, the note of the
    // founding is still there at the next start.
    co_await KxUserData::SaveToDisk();
    const BackendReply reply =
        co_await Backend::FoundGuild(name, parameters, KxUserData::Mine().CountryCode());
    // Released before the refresh, which may ask the player whether to try again and so needs his
    // input.
    block.Release();
    // Only a refusal proves that no guild was made. After a lost answer the note has to stay, as
    // the guild may exist.
    if (!Utils::CommonError(reply) && IsRefused(reply)) {
        KxUserData::Mine().Guild()._founding = {};
        TellNotFounded(reply.StatusCode);
    }
    MyGuild::Get().RefreshMyGuildUI(true,
                                    [callback] { Answer(callback, MyGuild::Get().HaveGuild()); });
}

void GuildFound(const std::string& guildName, const std::string& content, int emblemId,
                bool isJoinImmediate, int joinConditionLevel, OnGuildResult callback) {
    if (MyGuild::Get().HaveGuild() || !IsValidName(guildName)) {
        Tell(MyGuild::Get().HaveGuild() ? "alert_guild_found_failed_in_guild"
                                        : "alert_guild_found_failed_guild_name",
             2);
        return Answer(callback, false);
    }
    GuildFoundingData& founding = KxUserData::Mine().Guild()._founding;
    // This ends without a notice. Going on would overwrite the name of the founding that is not
    // settled yet.
    if (!founding._guildName.empty()) return Answer(callback, false);  // still being settled
    founding._guildName = guildName;
    founding._isOpen = isJoinImmediate;
    GuildActions::Start(Found(guildName,
                              JsonValue::Object({{"emblem_id", emblemId},
                                                 {"content", content},
                                                 {"join_condition_level", joinConditionLevel}}),
                              std::move(callback)));
}

static void TellNotJoined(int statusCode) {
    Tell(statusCode == 409   ? "alert_guild_join_failed_already_request"
         : statusCode == 412 ? "alert_guild_join_failed_already_exists"
         : statusCode == 429 ? "alert_guild_join_failed_max_member"
                             : "alert_guild_join_failed_backend_console",
         2);
}

// After a lost answer we may be in the guild as well. The statuses 400 and 404 count as asked.
void GuildReqJoin(const std::string& guildIndate, OnGuildResult callback) {
    Send("req_guild_join", Backend::ApplyToGuild(guildIndate), [=](const BackendReply& reply) {
        const int status = reply.StatusCode;
        const bool isRefused = IsRefused(reply) && status != 400 && status != 404;
        if (isRefused) TellNotJoined(status);
        // A 412 is told like the other refusals, yet goes on to the refresh, since the player may
        // be in a guild that the game has not read. It then answers true only if one is found. A
        // 409 or 429 ends here with false.
        if (isRefused && status != 412) return Answer(callback, false);
        const bool isAsked = reply.IsSuccess() || (IsRefused(reply) && !isRefused);
        MyGuild::Get().RefreshMyGuildUI(true, [callback, isAsked] {
            const bool isIn = MyGuild::Get().HaveGuild();
            if (isAsked) Tell(isIn ? "alert_guild_join" : "alert_guild_join_success_request");
            Answer(callback, isAsked || isIn);
        });
    });
}

}  // namespace game::NoGuildFunc
