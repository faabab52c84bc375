#include "guild/client/GuildDots.h"

#include "shell/KxNoti.h"

namespace game::GuildDots {

void SetChat(bool isLit) {
    KxNoti::Set("btn_guild/tab_chat", isLit && MyGuildData::Get().HaveGuild());
}

void SetApplicants(bool isLit) {
    KxNoti::Set("btn_guild/tab_guild_info/btn_guild_info/tab_join_manage",
                isLit && MyGuildData::Get().Position >= GuildPosition::viceMaster);
}

void Follow(GuildPosition position, bool isOtherGuild) {
    if (isOtherGuild) SetChat(false);
    if (isOtherGuild || position < GuildPosition::viceMaster) SetApplicants(false);
}

}  // namespace game::GuildDots
