// How many hours of watching a night away is worth to the stand-in.

#include "engine/time/Time.h"
#include "game/dev/RunRecorder.h"
#include "game/dev/StandIn.h"
#include "game/dev/Visits.h"
#include "game/offline/OfflineReward.h"

namespace game {
namespace {

constexpr int FirstDay = 14;  // a beginner hunts slowly, so his nights count double
constexpr int ShortestNight = 6 * 3600;

struct NightWatch {
    int KillsBefore = 0;
    double WatchedSince = 0;
    double KillsAnHour = 0;
    int Day = 0;
    std::vector<double> Hours;

    void BeginWatch() {
        KillsBefore = RunRecorder::Kills();
        WatchedSince = Time::RealNow();
    }

    void EndDay(int day) {
        Day = day;
        KillsAnHour =
            (RunRecorder::Kills() - KillsBefore) / (Time::RealNow() - WatchedSince) * 3600;
    }

    void WakeUp(const OfflineReward& earned) {
        if (Day >= FirstDay && earned.Seconds >= ShortestNight && KillsAnHour > 0)
            Hours.push_back(earned.Kills / KillsAnHour);
    }
};

NightWatch nightWatch;

[[maybe_unused]] const bool areNightsCounted = [] {
    Visits::CallBegun.Add(nullptr, [] {
        StandIn::CallErrandsDone.Add(nullptr, [] { nightWatch.BeginWatch(); });
        OfflineReward::CallEarned.Add(
            nullptr, [](const OfflineReward* earned) { nightWatch.WakeUp(*earned); });
    });
    Visits::CallDayLived.Add(nullptr, [](int day) { nightWatch.EndDay(day); });
    return Visits::AddToSum("night_hours", [] { return Visits::Median(nightWatch.Hours); });
}();

}  // namespace
}  // namespace game
