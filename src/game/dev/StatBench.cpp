#include "core/KxEventHandler.h"
#include "engine/app/FrameLoop.h"
#include "engine/dev/Bench.h"
#include "engine/object/Scene.h"
#include "game/KxGame.h"
#include "game/dev/Days.h"

namespace game {
namespace {

// All that a change of preset sets off, for a player who has a year of growth.
void MeasureStatRefresh() {
    Scene::Load("Intro");
    const int way = Routines::Start(Days::Load(365));
    while (Routines::IsRunning(way)) FrameLoop::RunFrame();
    if (!KxGame::ins) return;
    Bench::Report("stat_refresh_ms",
                  Bench::Milliseconds(51, [] { KxEventHandler::CallChangePreset(); }));
}

[[maybe_unused]] const bool areStatsMeasured = Bench::Add("stat_refresh", &MeasureStatRefresh);

}  // namespace
}  // namespace game
