#pragma once

#include "guild/cells/GuildEmblemUI.h"
#include "guild/client/GuildInfo.h"
#include "shell/Screen.h"

namespace game {

// Any guild, as whoever looks for one or sees it in a ranking wants to know it:
// `KxUi::Open<RootGuildInfo>(guildInDate)`.
class RootGuildInfo : public Popup {
public:
    DESCRIBE(RootGuildInfo, Popup);

    void Init(const std::string& guildInDate);

private:
    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtContent);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtMember);
    FIELD(Ref<Text>, _txtHowJoin);
    FIELD(Ref<Text>, _txtConditionLevel);
    FIELD(Ref<Text>, _txtMasterName);
    FIELD(Ref<Button>, _btnJoinRequest);
    HANDLER(OnClickJoinRequest);

    void Load(std::function<void(const GuildInfo&)> onLoaded);
    void Show(const GuildInfo& guild);
    void Ask(const GuildInfo& guild);

    std::string _guildInDate;
};

}  // namespace game
