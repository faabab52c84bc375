#include "engine/time/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <fstream>
#include <optional>

#include "engine/time/Time.h"

namespace engine {

using namespace std::chrono;

static std::optional<Clock::Moment> firstFrame;  // its date, when the clocks follow the frames
static double skipped = 0;
static double slept = 0;

static milliseconds ToSpan(double seconds) { return milliseconds(std::llround(seconds * 1000)); }

double Clock::Steady() {
    if (firstFrame) return Time::RealNow() + slept;
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t WithSleep = CLOCK_BOOTTIME;
#else
    constexpr clockid_t WithSleep = CLOCK_MONOTONIC;
#endif
    timespec now{};
    clock_gettime(WithSleep, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9 + slept;
}

std::string Clock::SteadyEpoch() {
    if (firstFrame) return std::to_string(firstFrame->time_since_epoch().count());
    static const std::string boot = [] {
        std::string id;
        std::ifstream("/proc/sys/kernel/random/boot_id") >> id;
        return id;
    }();
    return boot;
}

Clock::Moment Clock::UtcMoment() {
    if (firstFrame) return *firstFrame + ToSpan(Time::RealNow() + skipped);
    return floor<milliseconds>(system_clock::now()) + ToSpan(skipped);
}

DateTime Clock::ToLocal(DateTime utc) {
    const std::time_t time = utc.time_since_epoch().count();
    std::tm local{};
    if (firstFrame || !localtime_r(&time, &local)) return utc;
    return utc + seconds(local.tm_gmtoff);
}

void Clock::FollowFrames(DateTime utcNow) {
    firstFrame = utcNow - ToSpan(Time::RealNow());
    skipped = 0;
}

void Clock::Skip(double seconds) {
    skipped += seconds;
    slept += std::max(seconds, 0.0);
}

}  // namespace engine
