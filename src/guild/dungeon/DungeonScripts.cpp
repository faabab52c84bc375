// What the gallery and the stand-in do in the guild dungeon.

#include "core/clock/GameDay.h"
#include "core/clock/KxTimer.h"
#include "core/rules/DungeonRules.h"
#include "engine/time/Clock.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "guild/dungeon/WeekReward.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/ProfileUserData.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

// With levels won in this week and the one before.
void OpenDungeon(int won, int wonLastWeek) {
    // Comes first, as it makes the guild whose goods are used next and lets its notices pass
    // before the picture.
    GuildVisit::JoinQuietly();
    if (const GuildGoodsData* goods = MyGuild::Get().Goods())
        MyGuild::Get().ModifyGuildStar(goods->Stars.Total);  // as whoever wins a star does
    GuildUserData& record = KxUserData::Mine().Guild();
    // Written to the data of the week the clock stands in. A script that moves the clock has to do
    // so before it calls this.
    record.GetCurrentDungeonData()._clearStageNum = won;
    record.GetPreviousDungeonData()._clearStageNum = wonLastWeek;
    Showcase::Open(ePopup::PopupGuild);
    Finger::Tap("tabGuildDungeon");
}

// Moves the clock into the last night of the week.
void SkipToSunday() {
    // Goes to nine hours after the dungeon has ended. If the end is 20 hours away, the clock moves
    // by 29.
    const TimeSpan ahead =
        Utils::GetGuildDungeonEndDateTime() + std::chrono::hours(9) - KxTimer::GetTime();
    Clock::Skip(static_cast<double>(ahead.count()));
    Finger::Wait(1);
}

void SkipToWeekOf(eStageType dungeon) {
    // Steps by whole weeks, so weekday and hour stay as they were. If this week already has the
    // wanted dungeon, the clock does not move.
    while (Utils::GetGuildDungeonWeekType(KxTimer::GetNowWeekNumber()) != dungeon) {
        Clock::Skip(static_cast<double>(TimeSpan(std::chrono::days(7)).count()));
        Finger::Wait(1);
    }
}

// Each `Add` runs only if the one before it returned true. Pictures that need another time or
// other guilds prepare these before `OpenDungeon`. The reward picture has 34 levels from last week
// and none from this one, so there is something to claim.
const bool areShown =
    Showcase::Add("PopupGuild/dungeon", {.Day = 30}, [] { OpenDungeon(7, 0); }) &&
    Showcase::Add("PopupGuild/dungeon-reward", {.Day = 120}, [] { OpenDungeon(0, 34); }) &&
    Showcase::Add("PopupGuild/dungeon-new", {.Day = 30},
                  [] {
                      SkipToWeekOf(eStageType::GuildDungeonBuff);
                      OpenDungeon(0, 0);
                  }) &&
    Showcase::Add("PopupGuild/dungeon-full", {.Day = 365}, [] { OpenDungeon(57, 57); }) &&
    Showcase::Add("PopupGuild/dungeon-result", {.Day = 365},
                  [] {
                      // The clock moves first, so the 57 levels go into the week that has just
                      // closed to fights.
                      SkipToSunday();
                      OpenDungeon(57, 0);
                  }) &&
    Showcase::Add("PopupGuild/dungeon-first-week", {.Day = 30},
                  [] {
                      GuildVisit::JoinQuietly();
                      // Set after joining, which writes 0 here. With the current week our player
                      // counts as new.
                      KxUserData::Mine().Guild()._guildJoinWeekNum = KxTimer::GetNowWeekNumber();
                      Showcase::Open(ePopup::PopupGuild);
                      Finger::Tap("tabGuildDungeon");
                  }) &&
    Showcase::Add("PopupGuild/dungeon-stars", {.Day = 30},
                  [] {
                      OpenDungeon(7, 0);
                      Finger::Tap("btnGuildStars");
                  }) &&
    Showcase::Add("PopupGuild/dungeon-members", {.Day = 30},
                  [] {
                      OpenDungeon(7, 0);
                      Finger::Tap("btnMyStars");
                  }) &&
    Showcase::Add("RootGuildDungeonRankUI", {.Day = 30}, [] {
        // The neighbours have to be in the ranking before its button is tapped.
        GuildVisit::FoundNeighbours();
        OpenDungeon(7, 0);
        Finger::Tap("btnGuildRank");
    });

const GuildDungeonData& ThisWeek() { return KxUserData::Mine().Guild().GetCurrentDungeonData(); }

// What he does not win he leaves alone until he has come further.
int stageOfLoss = 0;

// `won` is also the index of the next level: after 7 wins it is `levels[7]`, the eighth. At stage
// 100 that level may be balanced for stage 160 at most. After a loss at stage 100 he tries again
// from stage 120; with no loss yet, he starts at stage 20.
bool IsWorthAFight() {
    constexpr int StagesAhead = 60, StagesUntilHeTriesAgain = 20;
    const int won = ThisWeek()._clearStageNum;
    const auto& levels = KxSpecData::GetDungeonRewardList(ThisWeek().GetDungeonType());
    // Closed after the week's end, between four and five o'clock, without a guild, and in the week
    // of joining.
    const bool isOpen = Utils::GetGuildDungeonEndDateTime() > KxTimer::GetTime() &&
                        !Utils::IsBetween4And5Hour() && MyGuildData::Get().HaveGuild() &&
                        KxUserData::Mine().Guild()._guildJoinWeekNum < KxTimer::GetNowWeekNumber();
    // The size is compared before `levels[won]` is read, since with all levels won there is no
    // next one.
    return isOpen && won < std::ssize(levels) &&
           KxUserData::GetStage() >= stageOfLoss + StagesUntilHeTriesAgain &&
           levels[won]->balance_stage_id <= KxUserData::GetStage() + StagesAhead;
}

void FightThroughTheLevels() {
    while (IsWorthAFight() && Finger::Go(ePopup::PopupGuild)) {
        const int won = ThisWeek()._clearStageNum;
        Finger::Tap("tabGuildDungeon");
        Finger::TryTap("btnAutoNext");
        Finger::Tap("btnEnterGuildDungeon");
        Finger::SeeRunThrough(&IsWorthAFight);
        // No gain means a loss at the present stage. Noting it makes `IsWorthAFight` false, which
        // ends the loop; without it he would enter the same level again and again.
        if (ThisWeek()._clearStageNum <= won) stageOfLoss = KxUserData::GetStage();
    }
}

const bool hasErrands =
    Errands::Add({.Name = "guild-reward",
                  .Screen = ePopup::PopupGuild,
                  .IsDue = [] { return ClaimGuildDungeon().State() == eClaim::Ready; },
                  .Do =
                      [] {
                          Finger::Tap("tabGuildDungeon");
                          Finger::TryTap("btnGuildReward");
                      }}) &&
    Errands::Add({.Name = "guild-dungeon",
                  .Kind = eErrand::Fight,
                  .Screen = ePopup::PopupGuild,
                  .IsDue = &IsWorthAFight,
                  .Do = &FightThroughTheLevels});

const bool isMeasured = Showcase::Measure("guild_dungeon_open_ms", "PopupGuild/dungeon-new");

}  // namespace
}  // namespace game
