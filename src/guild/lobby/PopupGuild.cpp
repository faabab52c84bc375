#include "guild/client/MyGuild.h"
#include "shell/CvsSafeMode.h"
#include "shell/Screen.h"

namespace game {

// The pages of a member, or those of a player who has no guild yet.
class GuildTabs : public Component {
public:
    DESCRIBE(GuildTabs);

    void AgainEnable(ePopup closedAbove) { _tab->AgainEnable(closedAbove); }

private:
    FIELD(Ref<CommonTab>, _tab);

    void OnEnable() override { _tab->Select(0); }
};
COMPONENT(GuildTabs);

// The guild's one screen. Joining, founding, leaving or being expelled turns it over at once.
class PopupGuild : public Popup {
public:
    DESCRIBE(PopupGuild, Popup);

    void AgainEnable(ePopup closedAbove) override {
        for (const Ref<GuildTabs>& root : {_beforeJoin, _afterJoin}) {
            if (root->IsActiveAndEnabled()) root->AgainEnable(closedAbove);
        }
    }

private:
    FIELD(Ref<GuildTabs>, _beforeJoin);
    FIELD(Ref<GuildTabs>, _afterJoin);

    void OnEnable() override {
        if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(false);
        KxEventHandler::CallGuildUIRefresh.Add(this, &PopupGuild::RefreshUI, eSpan::Enabled);
        RefreshUI();
    }

    void OnEnablePopup() override {
        Popup::OnEnablePopup();
        MyGuild::Get().RefreshMyGuildUI(false);
    }

    void OnClosed() override {
        if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(true);
    }

    void RefreshUI() {
        const bool hasGuild = MyGuild::Get().HaveGuild();
        const bool hasTurned = hasGuild != _afterJoin->GetGameObject().IsActiveSelf();
        // He may have been let in meanwhile.
        _beforeJoin->GetGameObject().SetActive(!hasGuild && !MyGuild::Get().IsRefreshDue());
        _afterJoin->GetGameObject().SetActive(hasGuild);
        Popup* info = hasTurned ? KxUi::GetOpenPopup(ePopup::RootGuildInfo) : nullptr;
        if (info) info->ClosePopup();
    }
};
COMPONENT(PopupGuild);

}  // namespace game
