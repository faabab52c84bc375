// The dungeons in the gallery, and what the stand-in does there.

#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/entry/DungeonPage.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

// The hub's buttons are found by this name, so the layout has to name them after the stage types.
std::string RowOf(eStageType dungeon) { return "btn" + std::string(ToName(dungeon)); }

void SetRecord(eStageType dungeon, const BigInt& record) {
    KxUserData::GetDungeonRecordData(dungeon).SetRecordValue1(record);
}

// The hub opens on its first tab, where the rows can be tapped at once. The tower is reached by
// its own tab instead.
void ShowPage(eStageType dungeon) {
    Showcase::Open(ePopup::PopupDungeon);
    Finger::Tap(dungeon == eStageType::DungeonTower ? "tabTower" : RowOf(dungeon));
}

// Returns a bool so that it can run inside the initializer at the end of the file.
bool AddDungeonStates() {
    using enum eStageType;
    Showcase::Add("PopupDungeon/locked");
    Showcase::Add("PopupDungeon/open", {.Day = 30});
    for (const eStageType dungeon :
         {DungeonGold, DungeonEq, DungeonCrystal, DungeonCard, DungeonSkill, DungeonTower}) {
        const std::string name(ToName(dungeon));
        // The dungeon is captured by value, as the step may run when the loop is long over.
        Showcase::Add("PopupDungeon/" + name, {.Day = 30}, [=] { ShowPage(dungeon); });
    }
    Showcase::Add("PopupDungeon/crystal-top", {.Day = 365}, [] {
        // Without a country code the crystal page hides its rank button. The record here is a
        // score and not a level number, so the top is reached through the need_power of the last
        // level.
        KxUserData::Mine().CountryCode() = "KR";
        SetRecord(DungeonCrystal,
                  KxSpecData::GetDungeonRewardList(DungeonCrystal).back()->need_power);
        ShowPage(DungeonCrystal);
    });
    Showcase::Add("PopupDungeon/top-by-advert", {.Day = 365}, [] {
        SetRecord(DungeonEq, KxSpecData::GetDungeonMaxLevel(DungeonEq));
        ShowPage(DungeonEq);
        // Adding the negative of the present count leaves no ticket, which is the condition for an
        // enter button to offer an advert.
        KxUserData::AddTicketCnt(DungeonEq, -KxUserData::GetTicketCnt(DungeonEq));
    });
    Showcase::Add("PopupDungeon/sweep-locked", {.Day = 7}, [] {
        KxUserData::Mine().Profile()._vipLv = 1;
        ShowPage(DungeonEq);
        // The page opens on the next level to win, which cannot be swept, so he steps down to one
        // already won.
        Finger::Tap("btnLess");
    });
    Showcase::Add("PopupDungeon/level-locked", {.Day = 30}, [] {
        ShowPage(DungeonCard);
        // One step above the next level to win lies the first locked one.
        Finger::Tap("btnMore");
    });
    return Showcase::Add("PopupDungeon/tower-top", {.Day = 365}, [] {
        SetRecord(DungeonTower, KxSpecData::GetDungeonMaxLevel(DungeonTower));
        ShowPage(DungeonTower);
    });
}

bool HasTicket(eStageType dungeon) { return KxUserData::GetTicketCnt(dungeon) > 0; }

// What he has lost he leaves alone until he has come further.
std::map<eStageType, int> stagesOfLosses;

// The first level is always worth a try.
bool CanWinNext(eStageType dungeon) {
    constexpr int StagesUntilHeTriesAgain = 16;
    const auto& levels = KxSpecData::GetDungeonRewardList(dungeon);
    const int next = LevelRun::GetLevelsWon(dungeon);
    const auto loss = stagesOfLosses.find(dungeon);
    // After a loss at best stage 100 he keeps away until his best stage is 116.
    const bool isTooEarly = loss != stagesOfLosses.end() &&
                            KxUserData::GetBestStage() < loss->second + StagesUntilHeTriesAgain;
    // The number of levels won serves as the index of the next. The test against the size stands
    // first, so that nothing is read past the end once all are won.
    return next < std::ssize(levels) && !isTooEarly &&
           (next == 0 || LevelNeeds::AreMet(*levels[next]));
}

// Whether a win may go on to the level after the next one.
bool MayLeadOn(eStageType dungeon) {
    const auto& levels = KxSpecData::GetDungeonRewardList(dungeon);
    // With 3 levels won the next one has index 3, and the one after it index 4, which is level 5.
    const int after = LevelRun::GetLevelsWon(dungeon) + 1;
    return after < std::ssize(levels) && LevelNeeds::AreMet(*levels[after]);
}

// Compares the levels won before and after the run. If there are no more than before, it notes the
// best stage as that of a loss, which CanWinNext reads.
void PlayLevels(eStageType dungeon) {
    const int won = LevelRun::GetLevelsWon(dungeon);
    if (MayLeadOn(dungeon)) Finger::TryTap("btnAutoNext");
    Finger::Tap("btnEnter");
    // Passed as a question and not as an answer, because every win moves the level that it is
    // about.
    Finger::SeeRunThrough([dungeon] { return MayLeadOn(dungeon); });
    if (LevelRun::GetLevelsWon(dungeon) == won)
        stagesOfLosses[dungeon] = KxUserData::GetBestStage();
}

void PlayForScore() {
    Finger::Tap("btnEnter");
    Finger::SeeRunThrough();
}

// He plays for a better record, and sweeps where there is no hope of one. Until his VIP level
// allows that, he plays a level again.
void SpendTickets(eStageType dungeon, bool hasLevels) {
    Finger::Tap(RowOf(dungeon));
    // Read before the run. If there was no record by then, he leaves after a lost level or a first
    // run for score, while a level won starts the visit anew.
    const bool hasWon = GetDungeonRecord(dungeon) > 0;
    // A dungeon with a score is always played once, a level only if it looks winnable. Otherwise
    // he goes straight on to the sweep.
    if (!hasLevels || CanWinNext(dungeon)) {
        const BigInt before = GetDungeonRecord(dungeon);
        hasLevels ? PlayLevels(dungeon) : PlayForScore();
        // Only a level won calls for another run at once. A better score does not, and the tickets
        // left go to the sweep.
        const bool isWorthAnother = hasLevels && GetDungeonRecord(dungeon) > before;
        if (!HasTicket(dungeon) || !Finger::Go(ePopup::PopupDungeon)) return;
        if (isWorthAnother) return SpendTickets(dungeon, hasLevels);
        if (!hasWon) return;
        Finger::Tap(RowOf(dungeon));
    }
    // The page opens on the next level to win, where the clear button is hidden, so he steps down
    // to a level that is won.
    if (hasLevels && !Finger::CanTap("btnClear")) Finger::TryTap("btnLess");
    // Tells whether a ticket has really gone, not whether the button was tapped. If the count is 3
    // before and 3 after, the answer is false, so a tap without effect cannot keep the loop below
    // going.
    const auto spendsTicket = [dungeon](const char* button, void (*seeThrough)()) {
        const int tickets = KxUserData::GetTicketCnt(dungeon);
        if (tickets > 0 && Finger::TryTap(button)) seeThrough();
        return KxUserData::GetTicketCnt(dungeon) < tickets;
    };
    // The condition does the work: each pass sweeps once, until a pass costs no ticket.
    while (spendsTicket("btnClear", &Finger::ClearTheWay)) {
    }
    // Tickets are left here when the sweep was refused. He then plays the level on show, and
    // begins again only if that has cost a ticket and another remains.
    if (hasLevels && spendsTicket("btnEnter", [] { Finger::SeeRunThrough(); }) &&
        HasTicket(dungeon) && Finger::Go(ePopup::PopupDungeon)) {
        SpendTickets(dungeon, hasLevels);
    }
}

// No ticket limits the tower, so a visit is limited here. The limit counts runs, and one that
// leads on can win several floors.
void ClimbTower() {
    constexpr int MostFloorsAVisit = 20;
    for (int i = 0; i < MostFloorsAVisit && CanWinNext(eStageType::DungeonTower); ++i) {
        const int before = LevelRun::GetLevelsWon(eStageType::DungeonTower);
        // The errand starts with the hub open, so he has to go back to it only after a run.
        if (i > 0 && !Finger::Go(ePopup::PopupDungeon)) return;
        Finger::Tap("tabTower");
        PlayLevels(eStageType::DungeonTower);
        if (LevelRun::GetLevelsWon(eStageType::DungeonTower) == before) return;
    }
}

bool AddDungeonErrands() {
    using enum eStageType;
    using Lock = eButtonUnlockType;
    constexpr std::tuple<eStageType, Lock, bool> Dungeons[] = {
        {DungeonGold, Lock::content_dungeon_gold, false},
        {DungeonCrystal, Lock::content_dungeon_crystal, false},
        {DungeonEq, Lock::content_dungeon_eq, true},
        {DungeonCard, Lock::content_dungeon_card, true},
        {DungeonSkill, Lock::content_dungeon_skill, true}};
    for (const auto& [dungeon, lock, hasLevels] : Dungeons) {
        // The condition and the action keep copies of the row's values, as the table is gone once
        // this function returns.
        Errands::Add({.Name = std::string(ToName(dungeon)),
                      .Kind = eErrand::Fight,
                      .Screen = ePopup::PopupDungeon,
                      .IsDue =
                          [dungeon = dungeon, lock = lock, hasLevels = hasLevels] {
                              // In a dungeon with levels a ticket is of use only if one can be won
                              // next or has been won before, to be swept or played again.
                              const bool isOfUse = !hasLevels ||
                                                   LevelRun::GetLevelsWon(dungeon) > 0 ||
                                                   CanWinNext(dungeon);
                              return !Utils::IsContentLock(lock) && HasTicket(dungeon) && isOfUse;
                          },
                      .Do = std::bind_front(&SpendTickets, dungeon, hasLevels)});
    }
    return Errands::Add({.Name = "DungeonTower",
                         .Kind = eErrand::Fight,
                         .Screen = ePopup::PopupDungeon,
                         .IsDue =
                             [] {
                                 return !Utils::IsContentLock(Lock::content_dungeon_tower) &&
                                        CanWinNext(DungeonTower);
                             },
                         .Do = &ClimbTower});
}

// Runs while the program's statics are set up. In a build that is not for developers the first
// operand ends it, and nothing is registered.
const bool areDungeonsVisited = Build::IsDeveloper && AddDungeonStates() && AddDungeonErrands();

}  // namespace
}  // namespace game
