/*
 * Shows a person in two passes: at once with what the caller knows, and again when the service has
 * answered. Show and ShowApplicant both go through ShowLook, which keeps the result in _look.
 * Presence is worked out from that name and the chat, and again at each CallPlayers or CallReset.
 */
#include "guild/cells/GuildPlayerUI.h"

#include "backend/Backend.h"
#include "guild/client/KxBackendChat.h"

namespace game {

COMPONENT(GuildPlayerUI);
COMPONENT(CellGuildMemberInfo);

void GuildPlayerUI::Show(const GuildMembers::MemberInfo& member) {
    // Set before ShowLook, which ends up in ShowPresence and reads it there.
    _hasPresence = true;
    ShowLook(member._nickname, member._gamerIndate, GuildFrameOf(member._position));
}

void GuildPlayerUI::ShowApplicant(const std::string& nickname, const std::string& inDate) {
    _hasPresence = false;
    ShowLook(nickname, inDate, "");
}

void GuildPlayerUI::ShowLook(const std::string& nickname, const std::string& inDate,
                             const std::string& frame) {
    const bool isMe = inDate == Backend::UserInDate();
    _look = isMe ? PlayerLook::Mine()
                 : PlayerLook{.Name = nickname, .ProfileIcon = PlayerLook::UnknownIcon};
    _look.Frame = frame;
    // A row can be shown again for somebody else, whose line must not carry the time of the one
    // before.
    _offlineTime.clear();
    _badge->Show(_look);
    ShowPresence();
    // Our own look is complete from local data, so the service is not asked.
    if (isMe) return _user.Forget();
    _user.Ask(nickname, inDate, [this](const OtherUserServerData* user) {
        // Without an answer the name stays with the unknown icon.
        if (!user) return;
        _look.Level = user->_heroLv;
        _look.ProfileIcon = user->_equipCostumeId;
        _look.TitleRno = user->_titleRno;
        _offlineTime = user->_offlineTime;
        _badge->Show(_look);
        ShowPresence();
    });
}

void GuildPlayerUI::OnEnable() {
    // There may be no chat; presence is then drawn only by ShowLook.
    if (!KxBackendChat::ins) return;
    KxBackendChat::ins->CallPlayers.Add(this, &GuildPlayerUI::ShowPresence, eSpan::Enabled);
    KxBackendChat::ins->CallReset.Add(this, &GuildPlayerUI::ShowPresence, eSpan::Enabled);
}

void GuildPlayerUI::ShowPresence() {
    // We count as online even without a chat. Others are looked up by nickname, not by inDate.
    const bool isOnline = _look.Name == Backend::Nickname() ||
                          (KxBackendChat::ins && KxBackendChat::ins->IsInUser(_look.Name));
    _imgPresence->GetGameObject().SetActive(_hasPresence);
    _imgPresence->Sprite = isOnline ? "marks/online" : "marks/offline";
    _txtOffline->Value = !_hasPresence || isOnline ? "" : Utils::DateAgoToString(_offlineTime);
}

std::string GuildFrameOf(GuildPosition position) {
    return position == GuildPosition::master       ? "marks/frame_master"
           : position == GuildPosition::viceMaster ? "marks/frame_vice"
                                                   : "";
}

}  // namespace game
