#pragma once

#include "core/online/ShownUser.h"
#include "guild/client/GuildMembers.h"
#include "shell/Screen.h"

namespace game {

std::string GuildFrameOf(GuildPosition position);  // the picture around a face; none for most

// `guild-player`: somebody in a guild, or who would like to be. Face, level and title come from the
// service; until then only his name stands there.
class GuildPlayerUI : public Component {
public:
    DESCRIBE(GuildPlayerUI);

    void Show(const GuildMembers::MemberInfo& member);  // with his presence, which it follows
    void ShowApplicant(const std::string& nickname, const std::string& inDate);

private:
    FIELD(Ref<PlayerBadge>, _badge);
    FIELD(Ref<Image>, _imgPresence);
    FIELD(Ref<Text>, _txtOffline);

    void OnEnable() override;
    void ShowLook(const std::string& nickname, const std::string& inDate, const std::string& frame);
    void ShowPresence();

    PlayerLook _look;
    std::string _offlineTime;
    bool _hasPresence = false;
    ShownUser _user;
};

// A row that only shows a member.
class CellGuildMemberInfo : public ListCell<GuildMembers::MemberInfo> {
public:
    DESCRIBE(CellGuildMemberInfo);

    void Show(const GuildMembers::MemberInfo& member) override { _player->Show(member); }

private:
    FIELD(Ref<GuildPlayerUI>, _player);
};

}  // namespace game
