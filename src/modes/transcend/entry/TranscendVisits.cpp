// The transcend dungeon's screens in the gallery, and what the stand-in does there.

#include "core/clock/GameDay.h"
#include "core/enums/ShopEnums.h"
#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "modes/ranking/RankingPage.h"
#include "modes/transcend/TranscendRecord.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "playerdata/modes/TranscendDungeonUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/cells/CellSkill.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/hero/SkillTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {
namespace {

// Kills are derived from the wave: 27 gives 267 and 12 gives 117, while 0 would give -3 and is
// raised to 0. The data must be in place before the popup opens, because the page reads it when it
// is enabled.
void ShowTranscendTab(int wave) {
    KxUserData::SetCountryCode("KR");
    DungeonRecordData& record = KxUserData::GetDungeonRecordData(eStageType::DungeonTranscend);
    record.SetRecordValue1(std::max(wave * 10 - 3, 0));
    // The wave goes into the second value and the kills into the first, as TranscendRecord::Mine
    // reads them.
    record._recordValue2 = wave;
    KxUserData::SetQuestValue(eQuestCondiType::dungeon_transcend_wave, wave);
    Showcase::Open(ePopup::PopupDungeon);
    Finger::Tap("tabTranscend");
}

void ShowLateTranscendTab(const char* button) {
    KxUserData::Mine().Transcend().GetBuffInfo(0)._level = KxSpecData::GetBuffMaxLevel(0);
    KxUserData::Mine().Transcend().GetBuffInfo(2)._level = 12;
    Showcase::Give("trans_upgrade_mat", 25);
    Showcase::Give("trans_exchange", 400);
    ShowTranscendTab(27);
    if (button) Finger::Tap(button);
}

bool AddTranscendStates() {
    const auto add = [](const char* name, const char* button) {
        // The lambda keeps the bare pointer and runs later, so the button's name must outlive this
        // call, as a literal does.
        return Showcase::Add(name, {.Day = 120}, [=] { ShowLateTranscendTab(button); });
    };
    Showcase::Add("PopupDungeon/transcend-new", {.Day = 120}, [] { ShowTranscendTab(0); });
    Showcase::Add("PopupDungeon/transcend-closed", {.Day = 120}, [] {
        ShowTranscendTab(12);
        // The country code is cleared only now because ShowTranscendTab sets it. The wait is
        // longer than a second, which gives the page's once-a-second check time to run.
        KxUserData::Mine().CountryCode().clear();
        Finger::Wait(1.2);
    });
    add("PopupDungeon/transcend", nullptr);
    add("PopupDungeon/transcend-exchange", "tabExchange");
    add("PopupSkill/resting", "btnSkills");
    add("PopupTranscendDungeonUpgrade", "btnUpgrade");
    add("PopupTranscendDungeonQuest", "btnQuest");
    add("PopupTranscendDungeonPackage/offer", "btnPack");
    Showcase::Add("PopupTranscendDungeonPackage/owned", {.Day = 120}, [] {
        // The purchase comes before the popup opens, so its first drawing already shows the owned
        // state.
        KxUserData::BuyProduct("pack_transcend_dungeon");
        ShowLateTranscendTab("btnPack");
    });
    Showcase::Add("PopupTranscendDungeonRanking/rewards", {.Day = 120}, [] {
        ShowLateTranscendTab("btnRank");
        Finger::Tap("tabRewards");
    });
    return Showcase::Add("PopupTranscendDungeonRanking/full", {.Day = 120}, [] {
        ShowLateTranscendTab("btnRank");
        // The ranking page can only be found once the tap has opened the popup, so the sample rows
        // are laid over it afterwards.
        GameObject& popup =
            KxUi::GetOpenPopup(ePopup::PopupTranscendDungeonRanking)->GetGameObject();
        ShowSampleRanking(*popup.GetComponentInChildren<RankingPage>(), 584, 4);
    });
}

bool HasTranscendTicket() { return KxUserData::GetTicketCnt(eStageType::DungeonTranscend) > 0; }

// Takes what rests this week out of his slots. Returns on the entry page.
bool PutRestingSkillsAway() {
    // With nothing to remove he taps nothing and stays where he is.
    if (!KxSpecData::HoldsTranscendDungeonBanSkill(KxUserData::GetEquipSkills())) return true;
    Finger::Tap("btnSkills");
    const auto isInTheWay = [&](CellSkill& cell) {
        // An empty cell counts as id 0, and its row is tested before it is read.
        const int id = cell.Index() >= 0 && cell.Row() ? cell.Row()->rNo : 0;
        return KxSpecData::IsTranscendDungeonBanSkill(id) &&
               std::ranges::count(KxUserData::GetEquipSkills(), id) > 0;
    };
    for (const char* tab : {"tab_dagger", "tab_bow", "tab_passive"}) {
        Finger::Tap(tab);
        // Each tab gets at most as many tries as there are banned skills, so a skill that will not
        // come off cannot hold him forever. With 4 banned skills that makes 12 tries over the
        // three tabs.
        for (std::size_t left = KxSpecData::GetTranscendDungeonBanSkillIds().size(); left > 0;
             --left) {
            if (Finger::TryTap(Finger::Find<CellSkill>(isInTheWay))) Finger::TryTap("_btnEquip");
        }
    }
    // False means that he did not get back to the entry page, and the caller then gives up the
    // run.
    return Finger::Go(ePopup::PopupDungeon) && Finger::TryTap("tabTranscend");
}

// A run is long: he plays the first of a week and then one when he has come further. The other
// tickets go into sweeps.
void PlayTranscendDungeon() {
    constexpr int StagesUntilHeTriesAgain = 40;
    // The stage is remembered only while the program runs. After a restart it is 0 again, so with
    // a record he plays once his best stage is at least 40.
    static int stageOfRun = 0;
    const int stage = KxUserData::GetBestStage();
    const bool hasRecord = TranscendRecord::Mine().Wave > 0;
    // After a run at stage 100 the next one comes at 140. Without a record the distance does not
    // matter.
    if (hasRecord && stage < stageOfRun + StagesUntilHeTriesAgain) return;
    if (!PutRestingSkillsAway()) return;
    // The stage is noted before he enters, so a run that goes wrong also counts as a try.
    stageOfRun = stage;
    Finger::Tap("btnEnter");
    if (Finger::SeeRunThrough() && Finger::Go(ePopup::PopupDungeon)) Finger::Tap("tabTranscend");
}

// The run comes first, so that the sweeps use only the tickets left over and pay by the newest
// record. Quests and upgrades follow.
void VisitTranscendDungeon() {
    Finger::Tap("tabTranscend");
    PlayTranscendDungeon();
    // If the run left him on another screen, the taps below would miss their buttons, so he stops
    // here.
    if (Finger::TopPopup() != ePopup::PopupDungeon) return;
    while (HasTranscendTicket() && Finger::TryTap("btnClear")) Finger::ClearTheWay();
    Finger::Tap("btnQuest");
    // There may be nothing to claim, so a missing button is accepted here.
    Finger::TryTap("btnClaimAll");
    Finger::ClearTheWay();
    Finger::Back();
    Finger::Tap("btnUpgrade");
    // One round can leave enough material for another, so he repeats until a round lands no tap.
    while (Finger::TapAll("btnLevelUp") > 0) {
    }
}

// The order matters: outside developer builds neither the gallery states nor the errand are added.
// The errand is due only with the content unlocked, outside the closed hour and with a ticket in
// hand.
const bool isTranscendDungeonVisited =
    Build::IsDeveloper && AddTranscendStates() &&
    Errands::Add({.Name = "DungeonTranscend",
                  .Kind = eErrand::Fight,
                  .Screen = ePopup::PopupDungeon,
                  .IsDue =
                      [] {
                          return !Utils::IsContentLock(
                                     eButtonUnlockType::btn_transcendence_dungeon) &&
                                 !Utils::IsBetween4And5Hour() && HasTranscendTicket();
                      },
                  .Do = &VisitTranscendDungeon});

}  // namespace
}  // namespace game
