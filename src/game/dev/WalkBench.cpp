// What a player feels when he opens and closes one screen after the other.

#include "engine/app/FrameLoop.h"
#include "engine/base/Random.h"
#include "engine/dev/Bench.h"
#include "engine/dev/Script.h"
#include "engine/draw/Display.h"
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
    Generator order(Random::State());
    std::pair<double, std::string> slowest;
    std::string place;
    const Token driving = Script::Drive([&] {
        const double milliseconds = Bench::CpuMilliseconds([] {
            FrameLoop::RunFrame();
            Display::Compose();
        });
        Display::Present();
        if (!place.empty()) slowest = std::max(slowest, {milliseconds, place});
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
}

[[maybe_unused]] const bool isWalkMeasured = Bench::AddLast("walk", &MeasureWalk);

}  // namespace
}  // namespace game
