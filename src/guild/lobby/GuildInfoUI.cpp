/*
 * Shows the player's own guild: its text, its terms for joining and its member list, with ways to
 * leave or to manage it. All of it is drawn again from MyGuild when the page is enabled and at
 * each guild refresh.
 */
#include "guild/cells/GuildPlayerUI.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"

namespace game {

// The lobby's second page: what the guild says about itself, and its members.
class GuildInfoUI : public Component {
public:
    DESCRIBE(GuildInfoUI);

private:
    FIELD(Ref<Text>, _txtGuildContent);
    FIELD(Ref<Text>, _txtMember);
    FIELD(Ref<Text>, _txtImmediateRegistration);
    FIELD(Ref<Text>, _txtConLevel);
    FIELD(Ref<ItemList>, _scrollView);
    FIELD(Ref<GameObject>, _goManageBtn);
    HANDLER(OnClickWithdraw) {
        // The request to leave is sent from the confirmation, not from the tap itself.
        KxUi::Confirm(ToLocalizedString("popup_guild_withdraw"),
                      [] { GuildFunc::GuildWithdraw(); });
    }
    HANDLER(OnClickChangeGuildInfo) { KxUi::OpenPopup(ePopup::RootGuildManage); }

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &GuildInfoUI::RefreshUI, eSpan::Enabled);
        RefreshUI();
    }

    void RefreshUI() {
        const GuildInfo* guild = MyGuild::Get().Info();
        // Without a guild the page keeps its last content.
        if (!guild) return;
        _txtGuildContent->Value = guild->GetContentToString();
        _txtMember->Value = guild->GetMemberToString();
        _txtImmediateRegistration->Value = guild->GetImmediateToString();
        _txtImmediateRegistration->Tint = guild->GetImmediateColor();
        _txtConLevel->Value =
            guild->_joinConditionLevel == 0
                ? guild->GetJoinConditionLevelToString()
                : ToLocalizedStringFormat("label_value", ToLocalizedString("guild_hero_level"),
                                          guild->GetJoinConditionLevelToString());
        _txtConLevel->Tint = guild->GetJoinConditionColor();
        // Needs GuildPosition to be ordered by rank: the vice master and those above him see the
        // button.
        _goManageBtn->SetActive(MyGuild::Get().Position >= GuildPosition::viceMaster);
        // The members may not be there yet even though the guild is; the list then stays as it
        // was.
        if (const GuildMembers* members = MyGuild::Get().Members())
            _scrollView->Show(members->_memberList);
    }
};
COMPONENT(GuildInfoUI);

}  // namespace game
