#pragma once

#include <chrono>
#include <optional>
#include <string>

#include "engine/time/Clock.h"

// The service runs on the player's device, whose date anybody can set. Its own time pays no
// heed to the date for as long as the device's steady clock runs on. It goes back only when the
// date is put right by more than a year, and never to before the game came out. For a month after
// that, another date so far ahead is taken for the same mistake: nothing is won by making it again.
namespace game::service {

// What the clocks of the device show at one moment.
struct DeviceTime {
    engine::Clock::Moment Date;
    std::chrono::milliseconds Steady{};
    std::string SteadyEpoch;

    static DeviceTime Now();
};

// A time that the service has told, and what the device showed then.
struct ClockMark {
    engine::Clock::Moment Told;
    DeviceTime Device;
    // `Told` without what dates far ahead have added: the service goes back no further. It is long
    // ago until the service has gone back once, as nobody knows whether the first date was right.
    engine::Clock::Moment Lived{};
    engine::Clock::Moment PutRight{};  // when it last went back

    static std::optional<ClockMark> Read(const std::string& text);  // none for ""
    std::string ToText() const;
};

ClockMark TellTime(const std::optional<ClockMark>& last, const DeviceTime& device);

}  // namespace game::service
