// What a player feels when he opens and closes one screen after the other.

#include <chrono>
#include <thread>

#include "engine/app/FrameLoop.h"
#include "engine/base/Random.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Script.h"
#include "engine/draw/Display.h"
#include "engine/draw/Sheet.h"
#include "game/dev/Finger.h"
#include "game/dev/gallery/Sandbox.h"

namespace game {
namespace {

std::vector<ePopup> ScreensInReach() {
    std::vector<ePopup> screens;
    for (const EnumNames::Member& popup : NamesOf<ePopup>().Members())
        if (Finger::CanGo(ePopup{popup.Value})) screens.push_back(ePopup{popup.Value});
    return screens;
}

// The seed draws the order. What the driver does with a picture is no part of its frame.
void MeasureWalk() {
    constexpr int LastDay = 365;
    constexpr int Visits = 30;
    constexpr double SecondsInScreen = 1;
    constexpr std::chrono::duration<double, std::milli> FrameTime(1000.0 / 60);
    Generator order(Random::State());
    std::pair<double, std::string> slowest;
    std::string place;
    int still = 0, longestStill = 0;
    const Token driving = Script::Drive([&] {
        bool isNew = false;
        const double milliseconds = Bench::CpuMilliseconds([&] {
            FrameLoop::RunFrame();
            isNew = Display::Compose();
        });
        still = isNew ? 0 : still + 1;
        isNew ? Display::Present() : std::this_thread::sleep_for(FrameTime);
        if (place.empty()) return;
        slowest = std::max(slowest, {milliseconds, place});
        longestStill = std::max(longestStill, still);
    });
    Sandbox::Start(LastDay);
    const std::vector<ePopup> screens = ScreensInReach();
    for (int visit = 0; visit < Visits; ++visit) {
        const ePopup screen = screens[order.Range(0, static_cast<int>(screens.size()))];
        place = ToName(screen);
        Finger::Go(screen);
        Finger::Wait(SecondsInScreen);
        Finger::BackToField();
    }
    Bench::Report("walk_frame_ms", slowest.first);
    Bench::Report("walk_frame_screen", slowest.second);
    Bench::Report("walk_still_ms", longestStill * FrameTime.count());  // waiting for pictures
    Bench::Report("walk_sheet_mb", 4.0 * Sheet::Width() * Sheet::Height() / (1 << 20));
}

const bool isWalkMeasured = Bench::AddLast("walk", &MeasureWalk);

}  // namespace
}  // namespace game
