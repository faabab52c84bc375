/*
 * Switches the arena popup between ranking and exchange, and opens the settings page for a match.
 * Init() starts a routine that waits for the country before it selects the first tab, and
 * OnClickTab() fills the page behind a tab. The second half registers developer states that reach
 * a screen by tapping through the real buttons, and an errand that plays a match the same way.
 * Both work by button names and by what CellPVPSkill reports, so they depend on the order in which
 * the pages open.
 */
#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "core/online/GameLogs.h"
#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "modes/heroarena/PvpHero.h"
#include "modes/heroarena/lobby/HeroArenaPages.h"
#include "modes/ranking/RankingPage.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/progress/MissionUserData.h"
#include "shop/exchange/ExchangePage.h"
#include "shop/store/StoreLink.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"
#include "tables/live/EventTables.h"

namespace game {

COMPONENT(PopupPVP);

void PopupPVP::Init() { StartRoutine(ShowFirstTab()); }

Routine PopupPVP::ShowFirstTab() {
    _tab->OnClickCell(0);  // which asks for nothing yet
    // The rest runs when the routine resumes, so Init() returns before the first tab is selected.
    co_await KxIap::WaitForCountry();
    _tab->Select(0);
}

void PopupPVP::OnClickTab(int index) { index == 0 ? ShowRanking() : ShowExchange(); }
void PopupPVP::ShowPvpResultList() { KxUi::OpenPopup(ePopup::PopupPvpResultList); }
void PopupPVP::OnSkillsChanged() { _settingUI->Refresh(); }

void PopupPVP::OnClick1vs1() {
    // Counted before the entry test, so a tap that is then refused still adds to the mission.
    KxUserData::AddMission(eMissionCondition::pvp_open, 1);
    if (!Utils::CanEnterPVPBattle())
        return KxUi::ShowAlert(ToLocalizedString("can_not_enter_pvp_battle"));
    _settingUI->Open();
}

void PopupPVP::ShowRanking() {
    // The lambdas hold their own copies of the rules, because the ranking may answer after this
    // method has returned and its locals are gone.
    const Arena arena = PvpHero::Rules();
    _rankUI->Show({.Id = arena.RankingId(),
                   .AskMine = &KxUserData::GetMyPvpRankData,
                   .OnUnranked = [arena] { arena.PushScore(); },
                   .OnFailure =
                       [this, arena] {
                           // A failure closes the whole popup when there is no ranking id; with
                           // one, the popup stays open and the exchange can still be used.
                           if (!arena.RankingId()) Popup::ClosePopup();
                       }});
}

void PopupPVP::ShowExchange() {
    _exchangeUI->Show({.Id = Utils::PVP_EXCHANGE_EVENT_RNO,
                       .Currency = eItemType::pvp_exchange,
                       .LogTag = "투기장 교환소",
                       .LackKey = "popup_pvp_need_currency_desc",
                       .SoldOutKey = "popup_pvp_exchange_desc",
                       .Log = [](const EventExchangeSpecData& row, int before,
                                 int) { Utils::PvpExchange(row.rNo, before); },
                       .NextReset = &Utils::GetNext5HourWeek});
}

namespace {

// The country is set before opening, since ShowFirstTab() waits for one. The popup must really be
// open afterwards, as the result is dereferenced.
PopupPVP& OpenHeroArena() {
    KxUserData::SetCountryCode("KR");
    Showcase::Open(ePopup::PopupPVP);
    return *KxUi::GetOpenPopup<PopupPVP>();
}

// The lambda copies its values because it runs long after registration. Day 0 skips the sample
// skills, which gives the states of a new player. Taps run in order: "btnArenaSkills" comes after
// "btnHeroMatch", which opens the page it is on.
bool AddHeroArenaState(const std::string& name, int day, std::vector<std::string> taps) {
    return Showcase::Add(name, {.Day = day}, [=] {
        if (day > 0) EquipSampleArenaSkills();
        OpenHeroArena();
        for (const std::string& target : taps) Finger::Tap(target);
    });
}

// A chain of && in an initializer, so registration happens as the program starts. Outside
// developer builds the first operand is false and nothing is added; an Add() that returns false
// would likewise stop those after it.
const bool isHeroArenaShown =
    Build::IsDeveloper &&
    Showcase::Add("PopupPVP/ranking", {.Day = 120},
                  [] { ShowSampleRanking(*OpenHeroArena()._rankUI, 1400, 37); }) &&
    AddHeroArenaState("PopupPVP/rewards", 120, {"btnHeroRewards"}) &&
    AddHeroArenaState("PopupPVP/exchange", 120, {"tabHeroExchange"}) &&
    AddHeroArenaState("PopupPVP/settings", 120, {"btnHeroMatch"}) &&
    AddHeroArenaState("PopupPVP/settings-new", 0, {"btnHeroMatch"}) &&
    AddHeroArenaState("PopupPVP/skills", 120, {"btnHeroMatch", "btnArenaSkills"}) &&
    AddHeroArenaState("PopupPVP/skills-none", 0, {"btnHeroMatch", "btnArenaSkills"}) &&
    Showcase::Add("PopupPvpSkillEquip", {.Day = 120}, [] {
        // The sample fills the slots first, so that the equip button opens the swap popup instead
        // of equipping directly. A skill must be left over for the tap on a spare cell.
        EquipSampleArenaSkills();
        OpenHeroArena();
        for (const char* name : {"btnHeroMatch", "btnArenaSkills"}) Finger::Tap(name);
        Finger::Tap(Finger::Find<CellPVPSkill>(&CellPVPSkill::IsSpare));
        Finger::Tap("btnSkillIn");
    });

// All slots, also the one that only an item opens. Then his latest costume's skill takes the place
// of the first one.
void ChooseArenaSkills() {
    const std::vector<ArenaSkill> owned = ArenaSkill::Owned();
    // A reference to the live preset, so the loop below sees the list grow with each tap.
    const PvpSkillPresetData& mine = KxUserData::Mine().GetPvpSkillPresetData();
    if (owned.empty() || mine.IsEquip(owned.back().CostumeId)) return;
    Finger::Tap("btnArenaSkills");
    // One pass selects a spare skill and equips it, after which that skill is no longer spare and
    // the next pass finds another. The loop ends when the slots are full, no spare skill is left
    // or a button can't be tapped.
    while (mine._equipList.size() < Utils::MAX_PVP_SKILL_SLOT &&
           Finger::TryTap(Finger::Find<CellPVPSkill>(&CellPVPSkill::IsSpare)) &&
           Finger::TryTap("btnSkillIn"))
        continue;
    const auto isLatest = [&](CellPVPSkill& cell) {
        return cell.IsSpare() && cell.CostumeId() == owned.back().CostumeId;
    };
    // If the loop has already equipped the latest skill, it is not spare and nothing is replaced.
    // Otherwise the full list makes the button open the swap popup, where the cell with index 0 is
    // the first slot.
    if (Finger::TryTap(Finger::Find<CellPVPSkill>(isLatest)) && Finger::TryTap("btnSkillIn"))
        Finger::Tap(Finger::Find<CellPVPSkill>([](auto& cell) { return cell.Index() == 0; }));
    Finger::Tap("OnclickClose");
}

const bool hasHeroArenaErrand =
    Errands::Add({.Name = "hero-arena",
                  .Kind = eErrand::Fight,
                  .Screen = ePopup::PopupPvpEnter,
                  .Rest = 60,
                  .IsDue =
                      [] {
                          return !Utils::IsContentLock(eButtonUnlockType::btn_pvp_enter) &&
                                 Utils::CanEnterPVPBattle() &&
                                 KxUserData::GetTicketCnt(eStageType::Pvp) > 0;
                      },
                  .Do =
                      [] {
                          // The result is ignored; whether the next button can be tapped decides
                          // if the errand goes on. The enter button is tested before any skill is
                          // changed and tapped afterwards.
                          Finger::TryTap("btnPvpHero");
                          if (!Finger::TryTap("btnHeroMatch") || !Finger::CanTap("btnHeroEnter"))
                              return;
                          ChooseArenaSkills();
                          if (Finger::TryTap("btnHeroEnter")) Finger::SeeRunThrough();
                      }});

}  // namespace
}  // namespace game
