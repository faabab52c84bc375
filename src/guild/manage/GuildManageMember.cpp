/*
 * Lists the guild's members and shows the chosen one in detail, with buttons to expel, demote or
 * promote him. Refresh runs on enabling and on the guild's refresh event, finds the chosen member
 * again and hands him to Choose, which fills the panel at once and adds another player's level and
 * last visit when the service answers. ShowActions compares his position with the viewer's to
 * decide which buttons appear. The buttons work on _chosen and go through a confirmation before
 * they act.
 */
#include "backend/Backend.h"
#include "core/online/ShownUser.h"
#include "engine/text/Markup.h"
#include "guild/cells/GuildPlayerUI.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "guild/lobby/BreakfastTable.h"

namespace game {

using MemberInfo = GuildMembers::MemberInfo;

class CellManageMember : public ListCell<MemberInfo> {
public:
    DESCRIBE(CellManageMember);

    void Show(const MemberInfo& member) override {
        _player->Show(member);
        _txtTotalGoodsAmount->Value = Utils::GetThousandCommaText(member._experience);
    }
    void SetSelected(bool isSelected) override { _goSelect->SetActive(isSelected); }

private:
    FIELD(Ref<GuildPlayerUI>, _player);
    FIELD(Ref<Text>, _txtTotalGoodsAmount);
    FIELD(Ref<GameObject>, _goSelect);
};
COMPONENT(CellManageMember);

// The members. The chosen one stands there large, with what the viewer's position lets him do.
class GuildManageMember : public Component {
public:
    DESCRIBE(GuildManageMember);

private:
    FIELD(Ref<GuildSeat>, _seat);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtPosition);
    FIELD(Ref<StatLine>, _level);
    FIELD(Ref<StatLine>, _experience);
    FIELD(Ref<StatLine>, _stars);
    FIELD(Ref<StatLine>, _lastSeen);
    FIELD(Ref<GameObject>, _goExile);
    FIELD(Ref<GameObject>, _goDegradation);
    FIELD(Ref<GameObject>, _goAdvancement);
    FIELD(Ref<Text>, _txtAdvancement);
    FIELD(Ref<Text>, _txtNoAction);
    FIELD(Ref<ItemList>, _scrollView);
    HANDLER(OnChoose, int index) { Choose(_scrollView->Items<MemberInfo>().at(index)); }
    HANDLER(OnClickExile);
    HANDLER(OnClickDegradation);
    HANDLER(OnClickAdvancement);

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &GuildManageMember::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh();
    void Choose(const MemberInfo& member);
    void ShowPresence(const std::string& offlineTime);
    void ShowActions();

    MemberInfo _chosen;
    ShownUser _user;
};
COMPONENT(GuildManageMember);

void GuildManageMember::Refresh() {
    const GuildMembers* members = MyGuild::Get().Members();
    // Without members nothing is touched, and the panel keeps what it showed.
    if (!members || members->_memberList.empty()) return;
    // Looked up by id, because a refresh may have replaced or reordered the list. If he isn't
    // found, the first member takes his place.
    const MemberInfo* chosen = members->Find(_chosen._gamerIndate);
    if (!chosen) chosen = &members->_memberList.front();
    _scrollView->Show(members->_memberList);
    // The index is the distance from the first element: the member at data() + 3 selects cell 3.
    // So Find has to return a pointer into this same list.
    _scrollView->Select(static_cast<int>(chosen - members->_memberList.data()));
    Choose(*chosen);
}

void GuildManageMember::Choose(const MemberInfo& member) {
    // A copy, so that the choice outlives the list it came from. ShowActions and ShowPresence read
    // it, so it must be set before they run.
    _chosen = member;
    _seat->Show(&member);
    _txtName->Value = member._nickname;
    _txtPosition->Key = ToName(member._position);
    _experience->Show(
        {ToLocalizedString("guild_exp"), Utils::GetThousandCommaText(member._experience)});
    _stars->Show({ToLocalizedString("guild_stars_of_week"), ToText(member._stars)});
    const auto showLevel = [this](int level) {
        // Level 0 means not known and is shown as a dash.
        _level->Show({ToLocalizedString("guild_hero_level"), level > 0 ? ToText(level) : "-"});
    };
    ShowActions();
    const bool isMe = member._gamerIndate == Backend::UserInDate();
    showLevel(isMe ? PlayerLook::Mine().Level : 0);
    // Shown once before the answer, so that the line doesn't keep the time of the member chosen
    // before.
    ShowPresence("");
    // No question is needed about the viewer himself. The former one is forgotten, as its answer
    // would put another player's level into his panel.
    if (isMe) return _user.Forget();
    _user.Ask(member._nickname, member._gamerIndate,
              [this, showLevel](const OtherUserServerData* user) {
                  // Without an answer the dash and the first presence text stay.
                  if (!user) return;
                  showLevel(user->_heroLv);
                  ShowPresence(user->_offlineTime);
              });
}

void GuildManageMember::ShowPresence(const std::string& offlineTime) {
    // The viewer counts as online without asking the chat. For others the chat must exist and know
    // the nickname; otherwise the time of the last visit is shown.
    const bool isOnline = _chosen._gamerIndate == Backend::UserInDate() ||
                          (KxBackendChat::ins && KxBackendChat::ins->IsInUser(_chosen._nickname));
    _lastSeen->Show(
        {ToLocalizedString("guild_last_seen"),
         isOnline ? ToLocalizedString("guild_online_now") : Utils::DateAgoToString(offlineTime)});
}

void GuildManageMember::ShowActions() {
    const GuildPosition mine = MyGuild::Get().Position;
    // The chosen one must stand strictly lower. A vice master can thus act on plain members, but
    // not on another vice master, the master or himself.
    const bool isBelow = mine >= GuildPosition::viceMaster && _chosen._position < mine;
    const bool isMaster = mine == GuildPosition::master;
    const bool isVice = _chosen._position == GuildPosition::viceMaster;
    _goExile->SetActive(isBelow);
    _goDegradation->SetActive(isBelow && isMaster && isVice);
    _goAdvancement->SetActive(isBelow && isMaster);
    // One button serves two steps: a member is promoted to vice master, a vice master is handed
    // the guild. OnClickAdvancement makes the same distinction and has to stay in line with this.
    _txtAdvancement->Key = isVice ? "guild_hand_over" : "guild_promote";
    // Explains why there are no buttons. The master sees it on himself; a vice master sees it on
    // himself or another vice master, but not on the master.
    _txtNoAction->GetGameObject().SetActive(
        !isBelow && (isMaster || _chosen._position != GuildPosition::master));
    _txtNoAction->Key =
        isMaster ? "alert_guild_master_withdraw_failed" : "guild_manage_master_only";
}

// Asks first. The answer concerns him for whom it was asked, whoever is chosen by then.
static void AskAbout(const MemberInfo& member, std::string_view key, GuildPosition position,
                     void (*act)(const std::string&, const std::string&, OnGuildResult)) {
    // The nickname is a player's own text, so its tags are escaped before it goes into the
    // message. The lambda below captures by copy, which stores the member himself although the
    // parameter is a reference.
    KxUi::Confirm(ToLocalizedStringFormat(key, EscapeTags(member._nickname),
                                          ToLocalizedString(ToName(position))),
                  [=] { act(member._gamerIndate, member._nickname, {}); });
}

void GuildManageMember::OnClickExile() {
    // The position may have changed since the buttons were drawn. Whoever has fallen below vice
    // master gets a refresh instead of the question.
    if (MyGuild::Get().Position < GuildPosition::viceMaster)
        return MyGuild::Get().RefreshMyGuildUI(true);
    AskAbout(_chosen, "popup_guild_exile_desc", {}, &GuildViceMasterFunc::ExpelMember);
}

void GuildManageMember::OnClickDegradation() {
    AskAbout(_chosen, "popup_guild_degradation_desc", GuildPosition::member,
             &GuildMasterFunc::ReleaseViceMaster);
}

void GuildManageMember::OnClickAdvancement() {
    if (_chosen._position == GuildPosition::viceMaster) {
        AskAbout(_chosen, "popup_guild_nominate_master_desc", GuildPosition::master,
                 &GuildMasterFunc::NominateGuildMaster);
    } else {
        AskAbout(_chosen, "popup_guild_advancement_desc", GuildPosition::viceMaster,
                 &GuildMasterFunc::NominateViceMaster);
    }
}

}  // namespace game
