#pragma once

#include <functional>
#include <ostream>

#include "game/PlayTest.h"
#include "game/runs/TimedRun.h"

namespace game {

// Drives timed runs. The hero stands still and cannot be hurt, so that only the test decides.
class RunTest : public PlayTest {
public:
    static TimedRun& RunOf(eStageType mode);
    static void Request(eStageType mode, int level = 0);  // as the command `mode` does
    static void Begin(eStageType mode, int level = 0);    // and waits until the clock runs
    static void RunOutOfTime();
    static void Leave();             // by two taps
    static void KillUntilDecided();  // every monster that comes
    static void AwaitStage();        // and expects a field that moves, with a whole hero on it

protected:
    void SetUp() override;

    int RewardsShown = 0;  // of dungeons

private:
    static TimedRun& Current() { return RunOf(gameState.StageType); }
};

// What the table of awkward moments must know of a mode. To join it, write in a file of your own:
//   INSTANTIATE_TEST_SUITE_P(Arenas, EveryRunTest, testing::Values(ModeCase{...}));
struct ModeCase {
    eStageType Mode;
    std::function<void()> Win = &RunTest::KillUntilDecided;
    eOutcome AtTimeOut = eOutcome::Failed;
    eOutcome AtDeath = eOutcome::Failed;
    eOutcome AtExitAfterWin = eOutcome::Won;  // or `Left`, if the reward comes a second later
    int TicketsOfAWin = 1;
    std::function<int()> CountPayments{};  // unless they are shown as a dungeon's rewards
    std::function<void()> Prepare{};       // before the first run
};

inline void PrintTo(const ModeCase& mode, std::ostream* out) { *out << ToName(mode.Mode); }

class EveryRunTest : public RunTest, public testing::WithParamInterface<ModeCase> {};

}  // namespace game
