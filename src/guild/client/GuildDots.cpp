/*
 * Lights and clears the guild's red dots according to the seat that the player holds now. `Follow`
 * is to run after `MyGuildData` has the new seat, because it compares that with the `last` one
 * passed in.
 */
#include "guild/client/GuildDots.h"

#include "backend/Guilds.h"
#include "engine/time/Routine.h"
#include "shell/KxNoti.h"

namespace game::GuildDots {

void SetChat(bool isLit) {
    KxNoti::Set("btn_guild/tab_chat", isLit && MyGuildData::Get().HaveGuild());
}

void SetApplicants(bool isLit) {
    KxNoti::Set("btn_guild/tab_guild_info/btn_guild_info/tab_join_manage",
                isLit && MyGuildData::Get().Position >= GuildPosition::viceMaster);
}

static bool areApplicantsUnknown = false;  // as long as no answer has come

static Routine AskForApplicants() {
    areApplicantsUnknown = false;
    const BackendReply reply = co_await Backend::GetGuildApplicants(1, 0);
    // A failed request leaves this set, so the next `Follow` asks again even if the seat is
    // unchanged.
    areApplicantsUnknown = !reply.IsSuccess();
    if (!reply.Body["rows"].Elements().empty()) SetApplicants(true);
}

void Follow(GuildPosition last, bool isOtherGuild) {
    const bool isLeader = MyGuildData::Get().Position >= GuildPosition::viceMaster;
    if (isOtherGuild) SetChat(false);
    if (isOtherGuild || !isLeader) SetApplicants(false);
    // A member who becomes vice master causes a request; a vice master who becomes master of the
    // same guild does not, unless the last answer failed.
    if (isLeader && (isOtherGuild || last < GuildPosition::viceMaster || areApplicantsUnknown))
        Routines::Start(AskForApplicants());
}

}  // namespace game::GuildDots
