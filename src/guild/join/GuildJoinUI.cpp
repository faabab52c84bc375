/*
 * Lists guilds that a player may join and sends join requests without him having to choose. A
 * refresh fetches a random pick and a search fetches one guild by its name; both end in
 * ShowGuilds, which replaces whatever the list held. The refresh is held back by a cool-down that
 * a tween counts down, and a failed load lifts it early. JoinAny works apart from the list: it
 * fetches picks of its own and asks their open guilds until one takes the player.
 */
#include "engine/time/Pending.h"
#include "engine/ui/widgets/InputField.h"
#include "guild/cells/GuildEmblemUI.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/GuildInfoRuntimeData.h"
#include "guild/client/MyGuild.h"
#include "guild/client/RandomDataController.h"
#include "guild/lobby/RootGuildInfo.h"
#include "playerdata/ProfileUserData.h"
#include "shop/store/StoreLink.h"

namespace game {

class CellGuildJoinInfo : public ListCell<GuildInfo> {
public:
    DESCRIBE(CellGuildJoinInfo);

    void Show(const GuildInfo& guild) override {
        _emblemUI->SetEmblem(guild._emblemId);
        _txtName->Value = guild._guildName;
        // Only the first line of the text fits the cell: "Hello\nRules" shows "Hello". Without a
        // line break find gives npos, and substr then takes the whole text.
        _txtContent->Value = guild._content.substr(0, guild._content.find('\n'));
        _txtLevel->Value = guild.GetGuildLevelToString();
        _txtMember->Value = guild.GetMemberToString();
        _txtJoinCondition->Value = guild.GetImmediateToString();
        _txtJoinCondition->Tint = guild.GetImmediateColor();
    }

private:
    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtContent);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtMember);
    FIELD(Ref<Text>, _txtJoinCondition);
};
COMPONENT(CellGuildJoinInfo);

// Some guilds of the player's region by chance, or one by its name.
class GuildJoinUI : public Component {
public:
    DESCRIBE(GuildJoinUI);

private:
    FIELD(Ref<InputField>, _inpSearch);
    FIELD(Ref<Button>, _btnRefresh);
    FIELD(Ref<Button>, _btnJoinAny);
    FIELD(Ref<ItemList>, _scrollView);
    FIELD(Ref<GameObject>, _goNotRead);
    HANDLER(OnClickRefreshJoinGuildList);
    HANDLER(OnClickSearchGuild);
    HANDLER(OnClickJoinRandomGuild) { StartRoutine(JoinAny()); }
    HANDLER(OnClickGuild, int index) {
        KxUi::Open<RootGuildInfo>(_scrollView->Items<GuildInfo>().at(index)._inDate);
    }

    void OnEnable() override {
        // Asks by itself only while no pick has been read yet, so coming back to the page keeps
        // the old list. The test of the cool-down keeps its alert from popping up on a mere page
        // change.
        if (_coolDown <= 0 && !_hasList) OnClickRefreshJoinGuildList();
    }

    void CoolDown(double seconds);
    Routine LoadList();
    void ShowGuilds(std::vector<GuildInfo> guilds);
    Routine JoinAny();
    void ShowFound(const GuildInfo* guild);

    double _coolDown = 0;  // seconds until the player may ask again
    // Set once a refresh has been read, even an empty one. A search leaves it as it is.
    bool _hasList = false;
};
COMPONENT(GuildJoinUI);

using Picked = std::optional<std::vector<GuildInfo>>;  // none when they cannot be read

// Turns the callback into something a routine can await. The lambda takes its own copy of the
// Pending, as this function has returned by the time a later answer comes.
static Pending<Picked> PickGuilds() {
    const Pending<Picked> guilds;
    RandomDataController::GetRandomGuildInfoServerData(
        [guilds](const auto* found) { guilds.Deliver(found ? Picked(*found) : std::nullopt); });
    return guilds;
}

void GuildJoinUI::OnClickRefreshJoinGuildList() {
    if (_coolDown > 0) {
        // Rounded up, so that 0.2 seconds left reads as 1 and not as 0.
        return KxUi::ShowAlert(ToLocalizedStringFormat("alert_guild_refresh_time",
                                                       static_cast<int>(std::ceil(_coolDown))));
    }
    // Starts before the load, so a second tap while the answer is on its way is refused too.
    CoolDown(5);
    StartRoutine(LoadList());
}

// Starts the wait, or ends it when given 0. The running tween is killed first; otherwise it would
// go on writing _coolDown and its last step would end the new wait too early.
void GuildJoinUI::CoolDown(double seconds) {
    constexpr TweenId Id = "CoolDown";
    Tween::Kill(Id, this);
    _coolDown = seconds;
    _btnRefresh->LooksEnabled = seconds <= 0;
    if (seconds <= 0) return;
    // The tween runs linearly from `seconds` to 0 in just as many seconds, so its value is the
    // time left: 2 seconds into a wait of 5 it is 3.
    const auto count = [this](double left) { _coolDown = left; };
    Tween::Start(this)
        .Animate(seconds, 0, seconds, count, eEase::Linear)
        .Call([this] { CoolDown(0); })
        .Id(Id);
}

// Guilds are picked for the player's group of countries.
Routine GuildJoinUI::LoadList() {
    // The pick depends on the country, so it must not be asked for before that is known.
    co_await KxIap::WaitForCountry();
    Picked guilds = co_await PickGuilds();
    if (!guilds) {
        // A list from an earlier refresh stays on show, and the note appears only if there has
        // been none. Ending the cool-down lets the player try again at once.
        _goNotRead->SetActive(!_hasList);
        CoolDown(0);
        co_return;
    }
    _hasList = true;
    ShowGuilds(std::move(*guilds));
}

void GuildJoinUI::OnClickSearchGuild() {
    if (_inpSearch->Value->empty())
        return KxUi::ShowAlert(ToLocalizedString("alert_please_search_guild_name"));
    // The callback owns the loading block, which therefore lasts as long as the callback does. The
    // page may be closed or hidden when the answer comes, hence the test before it is touched.
    GuildInfoRuntimeData::GetGuildInfoByName(
        _inpSearch->Value,
        [page = Ref(this), block = CvsLoading::Block("SearchGuild")](const GuildInfo* guild) {
            if (page && page->IsActiveAndEnabled()) page->ShowFound(guild);
        });
}

void GuildJoinUI::ShowFound(const GuildInfo* guild) {
    if (!guild) return KxUi::ShowAlert(ToLocalizedString("alert_guild_info_loading_failed"));
    const std::string& mine = KxUserData::Mine().CountryCode();
    const auto isShared = [](const std::string& group) { return group == "RU" || group == "SA"; };
    // A guild of another country counts as not found, except that RU and SA share theirs: a player
    // of SA finds a guild of RU, but one of any third country does not.
    if (guild->_countryCode != mine && !(isShared(guild->_countryCode) && isShared(mine)))
        return KxUi::ShowAlert(ToLocalizedString("alert_guild_not_found"));
    ShowGuilds({*guild});
}

void GuildJoinUI::ShowGuilds(std::vector<GuildInfo> guilds) {
    _goNotRead->SetActive(false);
    // Follows the list on show, although JoinAny fetches new picks and does not read that list.
    _btnJoinAny->LooksEnabled = !guilds.empty();
    _scrollView->Show(std::move(guilds));
}

// Asks the open guilds of a few picks, one after the other.
Routine GuildJoinUI::JoinAny() {
    // Upper bound on the rounds, so a player whom no guild takes gets an answer in the end.
    constexpr int Picks = 6;
    for (int pick = 0; pick < Picks; ++pick) {
        const Picked guilds = co_await PickGuilds();
        // A pick that cannot be read ends the routine without a word, while an empty one leaves
        // the loop for the alert below.
        if (!guilds) co_return;
        if (guilds->empty()) break;
        for (const GuildInfo& guild : *guilds) {
            // Tested anew before each request, because the player may have got into a guild while
            // the routine was waiting.
            if (MyGuild::Get().HaveGuild()) co_return;
            // Full guilds and those that do not take members at once are passed over. The level
            // needed is enough: a condition of 20 admits a hero of level 20 but not one of 19.
            const bool isOpen = guild._immediateRegistration && !guild.IsFull() &&
                                KxUserData::GetHeroLevel() >= guild._joinConditionLevel;
            if (!isOpen) continue;
            const Pending<bool> joined;
            NoGuildFunc::GuildReqJoin(guild._inDate,
                                      [joined](bool isDone) { joined.Deliver(isDone); });
            // Waits for the answer before the next guild is asked, so no two requests of this
            // routine are under way together. A refusal moves on to the next guild.
            const bool isDone = co_await joined;
            if (isDone) co_return;
        }
    }
    KxUi::ShowAlert(ToLocalizedString("alert_guild_not_found_join"));
}

}  // namespace game
