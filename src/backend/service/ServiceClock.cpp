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

static constexpr milliseconds FarOff = std::chrono::years(1);
static constexpr milliseconds LongestNight = std::chrono::days(1);
static constexpr milliseconds TimeOfDoubt = std::chrono::days(30);

DeviceTime DeviceTime::Now() {
    const std::chrono::duration<double> steady(Clock::Steady());
    return {Clock::UtcMoment(), std::chrono::round<milliseconds>(steady), Clock::SteadyEpoch()};
}

std::optional<ClockMark> ClockMark::Read(const std::string& text) {
    if (text.empty()) return std::nullopt;
    const JsonValue mark = JsonValue::Parse(text);
    const auto span = [&](const char* key) { return milliseconds(mark[key].ToWhole()); };
    const auto moment = [&](const char* key) { return Clock::Moment(span(key)); };
    return ClockMark{moment("told"),
                     {moment("date"), span("steady"), mark["epoch"].ToText()},
                     moment("lived"),
                     moment("putRight")};
}

std::string ClockMark::ToText() const {
    return JsonValue::Object({{"told", Told.time_since_epoch().count()},
                              {"date", Device.Date.time_since_epoch().count()},
                              {"steady", Device.Steady.count()},
                              {"epoch", Device.SteadyEpoch},
                              {"lived", Lived.time_since_epoch().count()},
                              {"putRight", PutRight.time_since_epoch().count()}})
        .ToJson();
}

static bool HasRunOn(const DeviceTime& then, const DeviceTime& now) {
    return !now.SteadyEpoch.empty() && now.SteadyEpoch == then.SteadyEpoch &&
           now.Steady >= then.Steady;
}

// Only the date tells how long the device was off. One that lags behind the service still measures
// a night, but not the years by which a wrong date may have been set or put right.
static milliseconds NightBetween(Clock::Moment then, Clock::Moment now) {
    constexpr milliseconds None{};
    return now - then > FarOff ? None : std::clamp(now - then, None, LongestNight);
}

ClockMark TellTime(const std::optional<ClockMark>& last, const DeviceTime& device) {
    if (!last) return {device.Date, device};
    ClockMark now = *last;
    now.Device = device;
    const auto pass = [&now](milliseconds span) {
        now.Told += span;
        now.Lived += span;
    };
    const Clock::Moment right = std::max(device.Date, last->Lived);
    if (HasRunOn(last->Device, device)) {
        pass(device.Steady - last->Device.Steady);
    } else if (device.Date >= ReleasedAt && last->Told - right > FarOff) {
        now.Told = now.Lived = now.PutRight = right;
    } else {
        // A date near the service's own is only caught up with: a night on top would add up.
        const milliseconds lead = last->Told - device.Date;
        if (lead > LongestNight || lead < -FarOff)
            pass(NightBetween(last->Device.Date, device.Date));
        const milliseconds ahead = device.Date - now.Told;
        if (ahead <= FarOff) {
            pass(std::max(ahead, milliseconds(0)));
        } else if (last->Told - last->PutRight > TimeOfDoubt) {
            now.Told = device.Date;
        }
    }
    return now;
}

}  // namespace game::service
