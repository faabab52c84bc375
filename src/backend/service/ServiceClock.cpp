#include "backend/service/ServiceClock.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/data/JsonValue.h"

namespace game::service {

using engine::Clock;
using engine::JsonValue;
using std::chrono::milliseconds;

// No device shows an earlier date unless it has lost its own.
static const Clock::Moment ReleasedAt = engine::MakeDateTime(2026, 12, 26);

DeviceTime DeviceTime::Now() {
    const std::chrono::duration<double> steady(Clock::Steady());
    return {Clock::UtcMoment(), std::chrono::round<milliseconds>(steady), Clock::SteadyEpoch()};
}

std::optional<ClockMark> ClockMark::Read(const std::string& text) {
    if (text.empty()) return std::nullopt;
    const JsonValue mark = JsonValue::Parse(text);
    const auto span = [&](const char* key) { return milliseconds(mark[key].ToWhole()); };
    return ClockMark{Clock::Moment(span("told")),
                     {Clock::Moment(span("date")), span("steady"), mark["epoch"].ToText()}};
}

std::string ClockMark::ToText() const {
    return JsonValue::Object({{"told", Told.time_since_epoch().count()},
                              {"date", Device.Date.time_since_epoch().count()},
                              {"steady", Device.Steady.count()},
                              {"epoch", Device.SteadyEpoch}})
        .ToJson();
}

Clock::Moment ServiceTime(const std::optional<ClockMark>& last, const DeviceTime& device) {
    if (!last) return device.Date;
    const DeviceTime& then = last->Device;
    const bool hasRunOn = !device.SteadyEpoch.empty() && device.SteadyEpoch == then.SteadyEpoch &&
                          device.Steady >= then.Steady;
    if (hasRunOn) return last->Told + (device.Steady - then.Steady);
    if (device.Date >= ReleasedAt && last->Told - device.Date > std::chrono::years(1))
        return device.Date;

    // Only the date tells how long the device was off. One that lags behind the service still
    // measures a night, but not the years by which a wrong date may have been put right.
    constexpr milliseconds LongestNight = std::chrono::days(1);
    const milliseconds night = std::clamp(device.Date - then.Date, milliseconds(0), LongestNight);
    return std::max(device.Date, last->Told + night);
}

}  // namespace game::service
