#include "guild/client/MyGuild.h"
#include "shell/Screen.h"

namespace game {

// What only the master and the vice masters can do. It closes as soon as the player is neither.
class RootGuildManage : public Popup {
public:
    DESCRIBE(RootGuildManage, Popup);

    void AgainEnable(ePopup closedAbove) override { _tab->AgainEnable(closedAbove); }

private:
    enum ePage { Info, Applicants };

    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<CellTab>, _masterTab);

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &RootGuildManage::RefreshUI, eSpan::Enabled);
        ShowMasterTab();
        _tab->Select(IsMaster() ? Info : Applicants);
    }

    static bool IsMaster() { return MyGuildData::Get().Position == GuildPosition::master; }
    void ShowMasterTab() { _masterTab->GetGameObject().SetActive(IsMaster()); }

    void RefreshUI() {
        if (MyGuildData::Get().Position < GuildPosition::viceMaster) return ClosePopup();
        ShowMasterTab();
        if (!IsMaster() && _tab->Selected() == Info) _tab->Select(Applicants);
    }
};
COMPONENT(RootGuildManage);

}  // namespace game
