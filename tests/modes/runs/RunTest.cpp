/*
 * Leads timed runs from the request to the return to the stage, and puts each mode through the
 * same table of endings. Request arranges a level and switches the mode, Begin also waits for the
 * clock, a helper then brings about the outcome, and AwaitStage checks that the run has left
 * nothing behind. The modes come from ModeCase values that the test files of the modes
 * instantiate.
 */
#include "modes/runs/RunTest.h"

#include "battle/KxEntity.h"
#include "battle/view/Follower.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "core/rewards/RewardData.h"
#include "engine/device/Device.h"
#include "modes/petarena/PvpPet.h"
#include "playerdata/CurrencyUserData.h"
#include "shell/KxUi.h"
#include "shell/hud/CvsInGame.h"

namespace game {

void RunTest::SetUp() {
    std::vector<Option> times{{"guild_boss_time", 5}};
    for (const std::string dungeon :
         {"gold", "crystal", "eq", "card", "tower", "skill", "transcendence"})
        times.push_back({dungeon + "_dungeon_time", 5});
    for (const char* arena : {"pvp_play_time", "pvp_pet_play_time"}) times.push_back({arena, 5});
    SetOptions(times);
    StartGame();
    PvpPet::Get()._autoChallengeNextPvpPet = true;  // or their result would stay a minute
    // The listener hears of other rewards too. The comparison adds 1 for the title of a cleared
    // dungeon and 0 for the rest.
    shellState.ShowRewards.Add(CvsInGame::ins.Get(), [this](auto, double, std::string title) {
        RewardsShown += title == "dungeon_clear_reward";
    });
}

// The cast is to a reference, so a mode whose gauge is no TimedRun throws std::bad_cast instead of
// yielding null.
TimedRun& RunTest::RunOf(eStageType mode) {
    return dynamic_cast<TimedRun&>(*CvsInGame::ins->GetGauge(mode));
}

void RunTest::Request(eStageType mode, int level) {
    const int arranging = Routines::Start(RunOf(mode).Arrange(level));
    // A failed ASSERT leaves only this function; the caller goes on, so later errors in the same
    // test may merely follow from this one.
    ASSERT_TRUE(RunUntil([=] { return !Routines::IsRunning(arranging); }));
    // Arranging may have switched the mode already, and then it must not be switched a second
    // time.
    if (gameState.StageType != mode) KxGame::ins->SetStageType(mode);
    Hero().SetAddValueByKey("invincible", 1);
    KxEventHandler::CallHeroTotalStatsRefresh();
}

void RunTest::Begin(eStageType mode, int level) {
    Request(mode, level);
    ASSERT_TRUE(
        RunUntil([=] { return RunOf(mode).IsClockRunning() && !gameState.IsAllEntityStop; }));
    // Keeps the hero from acting on his own. AwaitStage later expects the lock to be gone, so the
    // return to the stage has to lift it.
    Hero().SetUpdateLock(true);
}

void RunTest::RunOutOfTime() {
    // Taken before the wait, because Current() follows the mode of the moment and would look for
    // the stage's gauge once the run has returned there.
    const TimedRun& run = Current();
    EXPECT_TRUE(RunUntil([&] { return !run.IsUndecided(); }, 600));
}

void RunTest::Leave() {
    Tap("OnClickExit");
    Tap("OnClickExit");
}

void RunTest::KillUntilDecided() {
    const TimedRun& run = Current();
    RunUntil([&] {
        // The front is fetched anew for each kill, as the list shrinks meanwhile, and the run is
        // asked each time so that nothing is killed after the decision. The outer wait brings the
        // next monsters. Its result is dropped, so a run that stays undecided must be noticed by
        // the caller.
        while (run.IsUndecided() && !KxEntity::GetEnemyList().empty())
            Kill(*KxEntity::GetEnemyList().front());
        return !run.IsUndecided();
    });
}

void RunTest::AwaitStage() {
    AwaitMode(eStageType::Stage);
    EXPECT_EQ(Hero().GetHp(), Hero().GetMaxHp());
    EXPECT_TRUE(RunUntil([] { return !Hero().IsUpdateLock(); }, 3));
    // Half a second more reveals a run that starts again after the stage was reached, which the
    // first wait alone would miss.
    Run(0.5);
    EXPECT_EQ(gameState.StageType, eStageType::Stage);
    EXPECT_FALSE(gameState.IsAllEntityStop || shellState.IsUiMode);
    EXPECT_FALSE(Follower::Instance->forceCorrectMode);
    EXPECT_EQ(*Camera::ins->Size, Camera::UsualSize);
}

namespace {

// Takes all copies of all monsters out of their pool, until the token ends.
Token DryThePool() {
    std::vector<Ref<Pooled>> taken;
    for (const std::string& name : Templates::NamesWith("Pooled")) {
        if (!KxMonsterPool::instance->GetPoolItem(name)) continue;
        while (GameObject* copy = KxMonsterPool::instance->PopFromPool(name))
            taken.push_back(copy->GetComponent<Pooled>());
    }
    // The token's function holds its own copy of the list, so the monsters stay out of the pool
    // for as long as the token lives and go back together.
    return Token([taken] {
        for (const Ref<Pooled>& copy : taken) copy->Return();
    });
}

}  // namespace

TEST_P(EveryRunTest, HasOneOutcomeWhateverHappensAndEndsOnTheStage) {
    using enum eOutcome;
    const ModeCase& mode = GetParam();
    if (mode.Prepare) mode.Prepare();
    const auto begin = [&] { Begin(mode.Mode); };
    const auto win = [&] { begin(), mode.Win(); };
    // Asks to leave twice, as two taps on the exit would, but without the button, so it also works
    // before the clock runs.
    const auto leaveEarly = [&] {
        RunOf(mode.Mode).ExitStage(false), RunOf(mode.Mode).ExitStage(false);
    };
    const struct {
        const char* What;
        std::function<void()> Play;
        eOutcome Outcome;
    } moments[] = {
        {"a win", win, Won},
        {"the time runs out", [&] { begin(), RunOutOfTime(); }, mode.AtTimeOut},
        {"the hero falls", [&] { begin(), Kill(Hero()); }, mode.AtDeath},
        {"leaving", [&] { begin(), Leave(); }, Left},
        {"one tap on exit, then a win", [&] { begin(), Tap("OnClickExit"), mode.Win(); }, Won},
        {"death in the frame of the win", [&] { win(), Kill(Hero()); }, Won},
        {"leaving behind the fade", [&] { Request(mode.Mode), leaveEarly(); }, Left},
        {"leaving in the opening", [&] { Request(mode.Mode), Run(2), leaveEarly(); }, Left},
        {"leaving after a win that would lead on",
         [&] { KxGame::ins->_autoChallengerNextLevel = true, win(), leaveEarly(); },
         mode.AtExitAfterWin},
        {"another mode begins", [&] { begin(), KxGame::ins->SetStageType(eStageType::Stage); },
         Left},
        {"no connection", [&] { begin(), Device::SetNetworkReachable(false), mode.Win(); }, Won},
    };
    const auto countPayments = [&] {
        return mode.CountPayments ? mode.CountPayments() : RewardsShown;
    };
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.What);
        KxUi::AllClosePopup();
        // Two tickets are added for each moment, so that a win can be paid for and a second, wrong
        // payment would show in the difference.
        KxUserData::AddTicketCnt(mode.Mode, 2);
        const int tickets = KxUserData::GetTicketCnt(mode.Mode);
        const int payments = countPayments();
        moment.Play();
        AwaitStage();
        Device::SetNetworkReachable(true);
        Kill(Hero());  // every controller hears of it
        AwaitStage();

        // A win must show one payment and cost TicketsOfAWin, for the tower 1 and 0. Any other
        // outcome must leave both counts as they were.
        const int wins = moment.Outcome == Won ? 1 : 0;
        EXPECT_EQ(RunOf(mode.Mode).GetOutcome(), moment.Outcome);
        EXPECT_EQ(countPayments() - payments, wins);
        EXPECT_EQ(tickets - KxUserData::GetTicketCnt(mode.Mode), wins * mode.TicketsOfAWin);
    }
}

TEST_P(EveryRunTest, ADryPoolFreezesNothing) {
    const eStageType mode = GetParam().Mode;
    if (GetParam().Prepare) GetParam().Prepare();
    Request(mode);
    // Emptied only after the request, and held by name to the end of the test; an unnamed token
    // would refill the pool at once.
    const Token dry = DryThePool();
    EXPECT_TRUE(RunUntil([=] { return !RunOf(mode).IsUndecided(); }, 600));
    AwaitStage();
    // Either outcome will do with no monsters to be had, but a reward may not be shown twice.
    EXPECT_LE(RewardsShown, 1);
}

}  // namespace game
