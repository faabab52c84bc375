/*
 * Shows one guild, loaded by its in-date, and lets a player without a guild ask to join it. Init
 * and the join button both go through Load, which fetches the guild and passes it on to Show or to
 * Ask. An answer that comes too late is dropped, and a failed load closes the popup.
 */
#include "guild/lobby/RootGuildInfo.h"

#include "guild/client/GuildFunc.h"
#include "guild/client/GuildInfoRuntimeData.h"
#include "guild/client/MyGuild.h"
#include "playerdata/ProfileUserData.h"

namespace game {

COMPONENT(RootGuildInfo);

static bool Suffices(const GuildInfo& guild) {
    // Reaching the level is enough: a hero of level 20 meets a condition of 20.
    return KxUserData::GetHeroLevel() >= guild._joinConditionLevel;
}

void RootGuildInfo::Init(const std::string& guildInDate) {
    _guildInDate = guildInDate;
    // Hidden until Show has filled it, so the fields never appear with old or empty content.
    _rtRoot->SetActive(false);
    Load([this](const GuildInfo& guild) { Show(guild); });
}

// Without the guild there is nothing to show.
void RootGuildInfo::Load(std::function<void(const GuildInfo&)> onLoaded) {
    GuildInfoRuntimeData::GetGuildInfoByIndate(
        _guildInDate, [popup = Ref(this), onLoaded = std::move(onLoaded), inDate = _guildInDate,
                       block = CvsLoading::Block("RootGuildInfo_Open")](const GuildInfo* guild) {
            // The popup may be gone, closed or already showing another guild when the answer
            // comes, hence the comparison with the in-date of the request. The test must stay
            // ahead of onLoaded, whose lambdas hold a bare `this`.
            if (!popup || !popup->IsActive() || popup->_guildInDate != inDate) return;
            if (guild) return onLoaded(*guild);
            KxUi::ShowAlert(ToLocalizedString("alert_guild_info_loading_failed"));
            popup->ClosePopup();
        });
}

void RootGuildInfo::Show(const GuildInfo& guild) {
    _rtRoot->SetActive(true);
    _emblemUI->SetEmblem(guild._emblemId);
    _txtName->Value = guild._guildName;
    _txtContent->Value = guild.GetContentToString();
    _txtLevel->Value = guild.GetGuildLevelToString();
    _txtMember->Value = guild.GetMemberToString();
    _txtHowJoin->Value = guild.GetImmediateToString();
    _txtHowJoin->Tint = guild.GetImmediateColor();
    _txtConditionLevel->Value = guild.GetJoinConditionLevelToString();
    _txtConditionLevel->Tint = guild.GetJoinConditionColor();
    _txtMasterName->Value = guild._masterNickname;
    _btnJoinRequest->GetGameObject().SetActive(!MyGuild::Get().HaveGuild());
    // A hero below the level sees the button but cannot press it.
    _btnJoinRequest->Interactable = Suffices(guild);
}

void RootGuildInfo::OnClickJoinRequest() {
    // The guild is loaded again at the tap, because it may have filled up or raised its level
    // since it was shown.
    Load([this](const GuildInfo& guild) { Ask(guild); });
}

void RootGuildInfo::Ask(const GuildInfo& guild) {
    if (!Suffices(guild)) return KxUi::ShowAlert(ToLocalizedString("alert_guild_condition_level"));
    if (guild.IsFull()) return KxUi::ShowAlert(ToLocalizedString("alert_guild_member_full"));
    // Closes after either answer, as the result is not looked at here. The Ref covers a popup that
    // was destroyed during the wait.
    NoGuildFunc::GuildReqJoin(_guildInDate, [popup = Ref(this)](bool) {
        if (popup) popup->ClosePopup();
    });
}

}  // namespace game
