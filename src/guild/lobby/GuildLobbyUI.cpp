/*
 * Draws the guild's front page from MyGuild and the chat. RefreshUI redraws everything on a guild
 * refresh, while ShowOnline redraws only the count and the table and also runs when the chat's
 * players change or the chat is reset. A finished daily stamp reaches the page as OnStamped and
 * sets off the gauge's animation.
 */
#include "guild/cells/GuildEmblemUI.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "guild/goods/GuildExpGauge.h"
#include "guild/lobby/BreakfastTable.h"
#include "guild/lobby/DailyStamp.h"
#include "playerdata/shop/Deliveries.h"
#include "shell/Screen.h"
#include "tables/live/ShopTables.h"

namespace game {

// What every member sees first: who is at the table, how far the guild is, and the day's stamp.
class GuildLobbyUI : public Component {
public:
    DESCRIBE(GuildLobbyUI);

private:
    static constexpr int ChatTab = 0;

    FIELD(Ref<BreakfastTable>, _table);
    FIELD(Ref<GameObject>, _goGuildBuffPackButton);
    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<GuildExpGauge>, _expGauge);
    FIELD(Ref<Text>, _txtGuildName);
    FIELD(Ref<GameObject>, _goOnline);
    FIELD(Ref<Text>, _txtMember);
    FIELD(Ref<CommonTab>, _tab);
    HANDLER(OnClickOpenGuildBuff) { KxUi::OpenPopup(ePopup::RootGuildExpInfo); }
    HANDLER(OnclickShowGuildBuffPackage) { KxUi::OpenPopup(ePopup::PopupGuildPlusPackage); }
    HANDLER(OnStamped) { _expGauge->PlayColorAnim(); }

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &GuildLobbyUI::RefreshUI, eSpan::Enabled);
        // The page also works without a chat; the online count is then 0 and only guild refreshes
        // redraw it.
        if (KxBackendChat::ins) {
            KxBackendChat::ins->CallPlayers.Add(this, &GuildLobbyUI::ShowOnline, eSpan::Enabled);
            KxBackendChat::ins->CallReset.Add(this, &GuildLobbyUI::ShowOnline, eSpan::Enabled);
        }
        RefreshUI();
    }

    void RefreshUI() {
        const ShopSpecData* pack = KxSpecData::GetShop("pack_guild_dungeon_reward_add_per");
        // Stands before the guild test, so the offer is brought up to date in either case. A pack
        // missing from the tables hides the button.
        _goGuildBuffPackButton->SetActive(pack && KxUserData::IsForSale(*pack));
        const GuildInfo* guild = MyGuild::Get().Info();
        if (!guild) return;  // the popup turns to the other pages
        // The exchange remembers the guild now shown and tells whether it differs from the last
        // one. Only a change of guild goes back to the chat tab; an ordinary refresh leaves the
        // player on the tab he chose.
        const bool isOther = std::exchange(_shown, guild->_inDate) != guild->_inDate;
        if (isOther && _tab->Selected() != ChatTab) _tab->Select(ChatTab);
        const GuildGoodsData* goods = MyGuild::Get().Goods();
        _emblemUI->SetEmblem(guild->_emblemId);
        _txtGuildName->Value = guild->_guildName;
        _expGauge->RefreshGauge(guild->_level,
                                goods ? guild->GetCurrentExp(goods->Experience.Total) : 0,
                                guild->GetNextExp());
        ShowOnline();
    }

    void ShowOnline() {
        const GuildInfo* guild = MyGuild::Get().Info();
        const GuildMembers* members = MyGuild::Get().Members();
        const int online = KxBackendChat::ins ? KxBackendChat::ins->GetInUserCount() : 0;
        // A count of 0 hides the line, though its text is still written below.
        _goOnline->SetActive(guild && online > 0);
        if (guild) {
            _txtMember->Value = ToLocalizedStringFormat(
                "popup_guild_online_member",
                Format("<color=green>{0}</color>/{1}", online, guild->_memberCount));
        }
        // The seating depends on who is online, so the table is laid again with each change of the
        // count.
        if (members) _table->Show(*members);
    }

    std::string _shown;  // the guild's in-date
};
COMPONENT(GuildLobbyUI);

}  // namespace game
