#include "backend/Guilds.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "guild/client/GuildActions.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"
#include "playerdata/GuildUserData.h"
#include "tables/OptionSpecData.h"

namespace game::NoGuildFunc {

using namespace GuildActions;

int GetFoundPrice() { return KxSpecData::GetOptionInt("guild_found_need_gem"); }

static void TellNotFounded(int statusCode) {
    if (statusCode == 403) Tell("alert_guild_found_failed_backend_console", 2);
    if (statusCode == 409) Tell("alert_guild_found_failed_already_exists", 2);
    if (statusCode == 412) Tell("alert_guild_found_failed_join_condition", 2);
}

// The next refresh finds out whether the guild stands, and then has it paid.
void GuildFound(const std::string& guildName, const std::string& content, int emblemId,
                bool isJoinImmediate, int joinConditionLevel, OnGuildResult callback) {
    if (MyGuild::Get().HaveGuild() || !IsValidName(guildName)) {
        Tell(MyGuild::Get().HaveGuild() ? "alert_guild_found_failed_in_guild"
                                        : "alert_guild_found_failed_guild_name",
             2);
        return Answer(callback, false);
    }
    GuildFoundingData& founding = KxUserData::Mine().Guild()._founding;
    if (!founding._guildName.empty()) return Answer(callback, false);  // still being settled
    founding._guildName = guildName;
    founding._isOpen = isJoinImmediate;
    KxUserData::SaveData();
    const JsonValue parameters = JsonValue::Object({{"emblem_id", emblemId},
                                                    {"content", content},
                                                    {"join_condition_level", joinConditionLevel}});
    const auto finish = [callback] { Answer(callback, MyGuild::Get().HaveGuild()); };
    Send("CreateGuildV3",
         Backend::FoundGuild(guildName, parameters, KxUserData::Mine().CountryCode()),
         [=](const BackendReply& reply) {
             if (IsRefused(reply)) {
                 KxUserData::Mine().Guild()._founding = {};
                 TellNotFounded(reply.StatusCode);
             }
             MyGuild::Get().RefreshMyGuildUI(true, finish);
         });
}

void GuildReqJoin(const std::string& guildIndate, OnGuildResult callback) {
    Send("req_guild_join", Backend::ApplyToGuild(guildIndate), [=](const BackendReply& reply) {
        if (reply.IsSuccess()) {
            Tell("alert_guild_join_success_request");
        } else if (IsRefused(reply)) {
            Tell(reply.StatusCode == 409   ? "alert_guild_join_failed_already_request"
                 : reply.StatusCode == 412 ? "alert_guild_join_failed_already_exists"
                 : reply.StatusCode == 429 ? "alert_guild_join_failed_max_member"
                                           : "alert_guild_join_failed_backend_console",
                 2);
        }
        if (reply.IsSuccess() || reply.StatusCode == 412) MyGuild::Get().RefreshMyGuildUI(true);
        Answer(callback, reply.IsSuccess());
    });
}

}  // namespace game::NoGuildFunc
