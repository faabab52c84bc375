/*
 * Walks through the regular events of the next three years for players of several ages and checks
 * that the pass of each run still has steps to take. Kills add up over the runs of an event and
 * steps once taken stay taken, so a later run has to offer steps beyond the earlier ones. A pass
 * that is too short shows up as a run with no steps.
 */
#include "core/clock/KxTimer.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "playerdata/UserData.h"
#include "tables/live/EventTables.h"
#include "tables/live/PassTables.h"

namespace game {
namespace {

using namespace std::chrono_literals;

class EventPassTest : public PlayTest {
protected:
    static bool IsTaken(const PassSpecData& step) {
        return KxUserData::GetPassUserData().GetReward(step.pass_type, step.pass_id, step.pass_idx);
    }

    // Takes all steps of the event that are reached by then, and answers how many.
    static int TakeSteps(int eventRno, double kills) {
        // The pass is found by name: event 100 uses event_100. An event without such a type can't
        // be looked up here.
        const auto type = ePassType{*NamesOf<ePassType>().Find("event_" + ToText(eventRno))};
        int taken = 0;
        for (const PassSteps& pass : KxSpecData::GetPassList(type)) {
            for (const PassSpecData* step : pass) {
                // The condition is measured against the kills of all runs so far, not of this run
                // alone.
                if (step->condtion_cnt > kills || IsTaken(*step)) continue;
                KxUserData::GetPassUserData().SetReward(type, step->pass_id, step->pass_idx,
                                                        ePassRewardType::free);
                ++taken;
            }
        }
        return taken;
    }
};

TEST_F(EventPassTest, EachRunOfTheNextThreeYearsHasStepsToTake) {
    constexpr double KillsOfRun = 340'000;  // of an ordinary player
    for (const int day : {0, 1, 7, 30, 120, 365}) {
        SCOPED_TRACE(Format("a player of day {0}", day));
        if (day != 0) Days::Adopt(day);
        // Starts from what the player has already killed in each event.
        std::map<int, double> kills;
        for (const auto& record : KxUserData::Mine().Data()._eventMonsterKillPassCntData)
            kills[record._eventRno] = record._killCnt;
        const DateTime now = KxTimer::GetTime();
        int runs = 0;
        for (const EventSpecData& event : KxSpecData::GetEvents()) {
            // Runs that have already begun are skipped, since part of them is over.
            if (!event.IsRegular() || event.start_date < now ||
                event.start_date > now + 3 * 365 * 24h)
                continue;
            ++runs;
            kills[event.rNo] += KillsOfRun;
            const int steps = TakeSteps(event.rNo, kills[event.rNo]);
            EXPECT_GT(steps, 0) << event.event_key << " on " << ToText(event.start_date);
        }
        EXPECT_GT(runs, 70);
    }
}

}  // namespace
}  // namespace game
