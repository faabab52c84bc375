// How many hours of watching a night away is worth to the stand-in.

#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"
#include "game/GameState.h"
#include "game/dev/RunRecorder.h"
#include "game/dev/StandIn.h"
#include "game/dev/Visits.h"
#include "game/offline/OfflineReward.h"
#include "playerdata/daily/OfflineUserData.h"

namespace game {
namespace {

constexpr int FirstNight = 14;  // a beginner hunts slowly, so his nights count double
constexpr int ShortestNight = 6 * 3600;

struct NightWatch {
    int Day = 0;
    int Kills = 0;  // of the scene so far
    int KillsSeen = 0;
    int SecondsSeen = 0;
    std::vector<double> Hours;

    // Bosses that he cannot beat yet cost time, but earn nothing.
    void Watch() {
        const int kills = std::exchange(Kills, RunRecorder::Kills());
        const bool isHunting = StandIn::Doing().empty() && gameState.StageType == eStageType::Stage;
        if (!isHunting || kills > Kills) return;
        KillsSeen += Kills - kills;
        ++SecondsSeen;
    }

    void WakeUp(const OfflineUserData& away) {
        if (away._seconds < ShortestNight) return;
        if (Day >= FirstNight && KillsSeen > 0)
            Hours.push_back(away._killCnt * SecondsSeen / KillsSeen / 3600);
        KillsSeen = SecondsSeen = 0;
    }
};

NightWatch nightWatch;

const bool areNightsCounted = [] {
    Visits::CallBegun.Add(nullptr, [] {
        KxEventHandler::CallOneSecend.Add(nullptr, [] { nightWatch.Watch(); });
        OfflineReward::CallEarned.Add(
            nullptr, [](const OfflineUserData* away) { nightWatch.WakeUp(*away); });
    });
    Visits::CallDayLived.Add(nullptr, [](int day) { nightWatch.Day = day; });
    return Visits::AddToSum("night_hours", [] { return Visits::Median(nightWatch.Hours); });
}();

}  // namespace
}  // namespace game
