/*
 * Plays single dungeons and checks the rules that set them apart: how monsters grow, what becomes
 * the record, when a ticket is spent and how one win leads to the next level. A test sets tickets
 * or options, calls Begin, brings the run to its end and calls AwaitStage before it reads most
 * results. The dungeons also join the shared table of endings in EveryRunTest. A second
 * parameterized fixture checks that ticket, reward and record change as one.
 */
#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/pools/KxPool.h"
#include "core/text/Extensions.h"
#include "engine/ui/input/Reach.h"
#include "game/PowerCutTest.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/dungeons/ScoreRun.h"
#include "modes/runs/RunTest.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/Wallet.h"
#include "playerdata/collection/CardUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "shell/KxUi.h"
#include "tables/collection/CardTables.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

using enum eStageType;

// Gold and crystal are won when the time runs out and also when the hero falls. The card dungeon
// is won by lasting to the end, so a death there keeps the default, Failed. The others are won by
// kills and fail on both.
INSTANTIATE_TEST_SUITE_P(
    Dungeons, EveryRunTest,
    testing::Values(ModeCase{DungeonGold, &RunTest::RunOutOfTime, eOutcome::Won, eOutcome::Won},
                    ModeCase{DungeonCrystal, &RunTest::RunOutOfTime, eOutcome::Won, eOutcome::Won},
                    ModeCase{DungeonCard, &RunTest::RunOutOfTime, eOutcome::Won},
                    ModeCase{.Mode = DungeonEq, .AtExitAfterWin = eOutcome::Left},
                    ModeCase{.Mode = DungeonSkill, .AtExitAfterWin = eOutcome::Left},
                    ModeCase{.Mode = DungeonTower, .TicketsOfAWin = 0}));

class DungeonRunTest : public RunTest {
protected:
    static int CountEnemies() { return static_cast<int>(KxEntity::GetEnemyList().size()); }
    static int LastLevel(eStageType mode) { return KxSpecData::GetDungeonMaxLevel(mode); }

    static void SetRecord(eStageType mode, const BigInt& record) {
        KxUserData::GetDungeonRecordData(mode).SetRecordValue1(record);
    }

    // The count can only be changed by a difference here: with 5 tickets held and 2 wanted, -3 is
    // added.
    static void SetTickets(eStageType mode, int count) {
        KxUserData::AddTicketCnt(mode, count - KxUserData::GetTicketCnt(mode));
    }
};

TEST_F(DungeonRunTest, GoldMonstersGrowWithTheKillsAndAWorseRunPaysTheRecord) {
    const auto& levels = KxSpecData::GetDungeonRewardList(DungeonGold);
    Begin(DungeonGold);
    Run(1);
    const double left = RunOf(DungeonGold).SecondsLeft();
    KillMonsters(levels[0]->need_power.ToInt());
    EXPECT_NEAR(RunOf(DungeonGold).SecondsLeft(), left + 0.2, 1e-6);
    // The kills have just reached the need of the first level, so the newest monster must already
    // come from the balance stage of the second, levels[1].
    Run();
    EXPECT_EQ(dynamic_cast<Enemy&>(*KxEntity::GetEnemyList().back()).GetMonsterSpecData(),
              KxSpecData::GetStageMonster(levels[1]->balance_stage_id));
    Kill(Hero());
    AwaitStage();

    // The second run ends without a kill. The record must stay at the first run's score, and the
    // gold paid is that of the level this record reached, not of the empty run.
    Begin(DungeonGold);
    const double gold = KxUserData::GetGold();
    Kill(Hero());
    EXPECT_EQ(GetDungeonRecord(DungeonGold), levels[0]->need_power);
    EXPECT_EQ(KxUserData::GetGold() - gold, levels[1]->reward_count_01);
}

TEST_F(DungeonRunTest, TheCrystalCountsAllDamageAndLeavesNoSplinterBehind) {
    Begin(DungeonCrystal);
    Entity& crystal = *KxEntity::GetEnemyList().front();
    BigInt dealt;
    // Adds up the damage of each hit apart from the run's own count, so that the record can be
    // compared with an independent sum.
    crystal.CallBackBeHit.Add(&Hero(), [&](Entity*, const HitInfo* hit) { dealt += hit->_damage; });
    // So many hits are needed to make the pool create more than 500 drops; with a handful, the
    // check that they all came back would prove little.
    for (int i = 0; i < 1200; ++i)
        crystal.BeHit(Hero().GetHitInfo(1, eWeaponType::dagger, eAttackType::NormalAttack));
    RunOutOfTime();
    AwaitStage();
    EXPECT_GT(dealt, 0);
    EXPECT_EQ(GetDungeonRecord(DungeonCrystal), dealt);
    const PooledObject& drops = *KxObjectPool::instance->GetPoolItem("DropCrystal");
    EXPECT_GT(drops.CreatedCount(), 500);
    // A drop that was still out after the run would leave fewer idle copies than were created.
    EXPECT_EQ(drops.IdleCount(), drops.CreatedCount());
}

TEST_F(DungeonRunTest, WinsLeadOnWhileTicketsLast) {
    SetTickets(DungeonEq, 2);
    Begin(DungeonEq);
    Tap("btnAutoNext");
    // Begin is called once only. For the second level the clock must start again by itself, and
    // the record follows: 1 after the first win, 2 after the second. With both tickets spent, no
    // third level may begin.
    for (int level = 1; level <= 2; ++level) {
        ASSERT_TRUE(RunUntil([] { return RunOf(DungeonEq).IsClockRunning(); }));
        KillUntilDecided();
        Run(3.25);
        EXPECT_EQ(GetDungeonRecord(DungeonEq), level);
    }
    AwaitStage();
    EXPECT_TRUE(WasTold("dungeon_challenge_no_ticket"));
}

TEST_F(DungeonRunTest, AReplayedLevelPaysButLeavesTheRecordAndOffersNoWayOn) {
    // With a record of 5, level 2 is a replay. Its win still shows one reward, but the record must
    // not drop to 2.
    SetRecord(DungeonEq, 5);
    Begin(DungeonEq, 2);
    EXPECT_FALSE(Reach::Find("btnAutoNext"));
    KillUntilDecided();
    AwaitStage();
    EXPECT_EQ(RewardsShown, 1);
    EXPECT_EQ(GetDungeonRecord(DungeonEq), 5);
}

TEST_F(DungeonRunTest, AResetInTheMiddleOfARunCostsNoTicket) {
    KxUserData::Mine().Dungeon().GetDungeonResetTime(true);
    int day = 4;
    for (const eStageType dungeon :
         {DungeonGold, DungeonCrystal, DungeonCard, DungeonEq, DungeonSkill, DungeonTower}) {
        SCOPED_TRACE(ToName(dungeon));
        KxUi::AllClosePopup();
        Begin(dungeon);
        // The day is raised before it is used, so the first dungeon gets 2027-01-05 and the sixth
        // 2027-01-10. The clock thus moves forward for each of them and passes a new 05:00.
        SetNow(Format("2027-01-{0:00} 05:00:01", ++day));
        KxUserData::Mine().Dungeon().GetDungeonResetTime(true);
        KxUserData::Check5HourPass();
        // Read after the reset, so that tickets handed out by it do not hide what the win costs.
        // The expected count stops at 0 for a dungeon that holds none.
        const int tickets = KxUserData::GetTicketCnt(dungeon);
        RewardsShown = 0;
        // The crystal's run is decided by its clock, so it is waited out instead of being fought
        // to an end.
        dungeon == DungeonCrystal ? RunOutOfTime() : KillUntilDecided();
        AwaitStage();
        EXPECT_EQ(KxUserData::GetTicketCnt(dungeon), std::max(tickets - 1, 0));
        EXPECT_EQ(RewardsShown, 1);
    }
}

TEST_F(DungeonRunTest, TheThievesGoForTheCradleAndItsEndLosesTheRun) {
    SetOptions({{"card_dungeon_time", 60}, {"card_dungeon_npc_hp", 3}});
    SetTickets(DungeonCard, 1);
    Begin(DungeonCard, 50);
    KxUi::OpenPopup(ePopup::PopupStatInfo);  // who looks elsewhere is told, too
    // This waits for any decision, not just for the clock. A failure with more than 40 of the 60
    // seconds left shows that the time was not the cause, and a lost run leaves the one ticket
    // alone.
    RunOutOfTime();
    EXPECT_EQ(RunOf(DungeonCard).GetOutcome(), eOutcome::Failed);
    EXPECT_GT(RunOf(DungeonCard).SecondsLeft(), 40);
    EXPECT_TRUE(KxUi::IsPopupActive(ePopup::PopupFail));
    EXPECT_EQ(KxUserData::GetTicketCnt(DungeonCard), 1);
}

TEST_F(DungeonRunTest, TheTowerSendsGroupsOfFiveThenItsBossAndEndsAtItsTop) {
    SetOptions({{"tower_dungeon_kill_cnt", 7}});
    KxGame::ins->_autoChallengerNextLevel = true;
    Begin(DungeonTower, LastLevel(DungeonTower));
    // Seven kills are asked for, in groups of at most five. Four kills leave one monster of the
    // first group; the fifth brings the remaining 7 - 5 = 2. After these the field stays empty for
    // at least 1.9 seconds, and the next monster to fall decides the run.
    KillMonsters(4);
    EXPECT_EQ(CountEnemies(), 1);
    KillMonsters(1);
    EXPECT_EQ(CountEnemies(), 2);
    KillMonsters(2);
    Run(1.9);
    EXPECT_EQ(CountEnemies(), 0);
    KillMonsters(1);
    AwaitStage();
    EXPECT_EQ(GetDungeonRecord(DungeonTower), LastLevel(DungeonTower));
    EXPECT_TRUE(WasTold("dungeon_challenge_max_level_end"));

    // The top has been won, so asking for the tower again must not pay a second time: the count of
    // 1 covers both visits.
    Request(DungeonTower);
    AwaitStage();
    EXPECT_EQ(RewardsShown, 1);
}

TEST_F(DungeonRunTest, TheLibraryWakesAsManyBossesAsItsLevelAsksUpToSeventeen) {
    SetOptions({{"skill_dungeon_boss_count", 40}});
    Begin(DungeonSkill);
    EXPECT_EQ(CountEnemies(), 17);
    // The 5 seconds are the time that RunTest::SetUp gives the dungeons.
    EXPECT_NEAR(RunOf(DungeonSkill).SecondsLeft(), 5, 0.1);
    // Forty bosses were asked for and 17 came, so one is still alive after 16 kills and the run
    // must stay open.
    KillMonsters(16);
    EXPECT_TRUE(RunOf(DungeonSkill).IsUndecided());
}

struct CutCase {
    eStageType Mode;
    eItemType Reward;
    void (*Win)();
};

void PrintTo(const CutCase& cut, std::ostream* out) { *out << ToName(cut.Mode); }

// Cards are not read from the wallet. Their sum runs over the whole card table, so whichever card
// a reward brings will raise it; rows the player has no entry for add nothing. Two cards with
// _have 1 and _cnt 3, and _have 1 and _cnt 0, make 5.
double CountOwned(eItemType kind) {
    if (kind != eItemType::card) return Wallet::Count(kind);
    double count = 0;
    for (const CardSpecData& row : KxSpecData::GetCards()) {
        const CardUserData* card = KxUserData::Mine().Card()._list.Find(row.rNo);
        if (card) count += card->_have + card->_cnt;
    }
    return count;
}

class DungeonCutTest : public PowerCutTest, public testing::WithParamInterface<CutCase> {};

TEST_P(DungeonCutTest, TicketRewardAndRecordMoveTogether) {
    const CutCase cut = GetParam();
    // These three are won by waiting, so they are cut to 3 seconds. This fixture does not derive
    // from RunTest, whose SetUp would otherwise shorten the times.
    SetOptions({{"gold_dungeon_time", 3}, {"crystal_dungeon_time", 3}, {"card_dungeon_time", 3}});
    StartGame();
    KxUserData::Mine().Dungeon().GetDungeonResetTime(true);
    RunTest::Begin(cut.Mode);
    // The first function performs the win and waits until the stage is back; the second takes the
    // snapshot of tickets, reward and record that has to move as a whole.
    ExpectOnce(
        [&] {
            cut.Win();
            RunUntil([] { return gameState.StageType == Stage; });
        },
        [&] {
            return Goods{1.0 * KxUserData::GetTicketCnt(cut.Mode), CountOwned(cut.Reward),
                         GetDungeonRecord(cut.Mode).ToDouble()};
        });
}

INSTANTIATE_TEST_SUITE_P(
    Dungeons, DungeonCutTest,
    testing::Values(CutCase{DungeonGold, eItemType::gold, &RunTest::RunOutOfTime},
                    CutCase{DungeonCrystal, eItemType::crystal, &RunTest::RunOutOfTime},
                    CutCase{DungeonCard, eItemType::card, &RunTest::RunOutOfTime},
                    CutCase{DungeonEq, eItemType::eqOverStone, &RunTest::KillUntilDecided},
                    CutCase{DungeonSkill, eItemType::sss_skill_merge_mat,
                            &RunTest::KillUntilDecided},
                    CutCase{DungeonTower, eItemType::gem, &RunTest::KillUntilDecided}));

}  // namespace
}  // namespace game
