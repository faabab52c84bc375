// How loud a fight is, for a new player and for a late one.

#include "engine/app/FrameLoop.h"
#include "engine/dev/Bench.h"
#include "engine/object/Scene.h"
#include "engine/sound/Listening.h"
#include "game/dev/Days.h"
#include "game/dev/Shortcuts.h"

namespace game {
namespace {

// Loads the first scene anew and runs the given way into the fight to its end before listening, so
// neither measurement carries on the game of the other.
void Measure(const std::string& name, Routine (*reachFight)()) {
    constexpr double SecondsToSettle = 3, Seconds = 15;
    Listening listening;
    Scene::Load("Intro");
    const int way = Routines::Start(reachFight());
    while (Routines::IsRunning(way)) FrameLoop::RunFrame();
    // The first 3 seconds are heard but their result is dropped, so the sounds of arriving do not
    // colour the 15 seconds that count.
    listening.Listen(SecondsToSettle, FrameLoop::RunFrame);
    const Heard heard = listening.Listen(Seconds, FrameLoop::RunFrame);
    Bench::Report(name + "_lufs", heard.Level.Mean);
    Bench::Report(name + "_peak", heard.Peak);
    Bench::Report(name + "_sounds_a_second", heard.SoundsASecond);
}

const bool isSoundMeasured = Bench::Add("sound", [] {
    // The name is the stem of three figures, such as sound_new_lufs and sound_new_peak.
    Measure("sound_new", &Shortcuts::ReachFight);
    Measure("sound_late", [] { return Days::Load(120); });
});

}  // namespace
}  // namespace game
