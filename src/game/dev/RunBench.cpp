// What the worst frames of the runs cost, and whether changes of mode leave anything behind.

#include "battle/KxEntity.h"
#include "core/pools/KxPool.h"
#include "engine/app/FrameLoop.h"
#include "engine/dev/Bench.h"
#include "engine/device/Device.h"
#include "engine/object/Scene.h"
#include "engine/time/Time.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Days.h"
#include "game/runs/TimedRun.h"
#include "shell/KxUi.h"
#include "shell/hud/CvsInGame.h"

namespace game {
namespace {

using enum eStageType;

// Steps whole frames from here until the routine has ended, so the caller can treat a coroutine as
// an ordinary call. A routine that never ends keeps the bench here for good.
void RunToTheEnd(Routine routine) {
    const int id = Routines::Start(std::move(routine));
    while (Routines::IsRunning(id)) FrameLoop::RunFrame();
}

void LoadLatePlayer() {
    Scene::Load("Intro");
    RunToTheEnd(Days::Load(365));
}

void SwitchTo(eStageType mode) {
    RunToTheEnd(CvsInGame::ins->GetGauge(mode)->Arrange(0));
    // Arrange may have changed the mode already. Setting it again only when it still differs keeps
    // the mode from being entered twice.
    if (gameState.StageType != mode) KxGame::ins->SetStageType(mode);
}

void AwaitOpening() {
    while (KxGame::ins->IsLoadingStage()) FrameLoop::RunFrame();
}

// Tells what each frame cost and how many monsters it added, from the hero's entrance on.
void PlayRun(eStageType mode, const std::function<void(double milliseconds, int added)>& note) {
    SwitchTo(mode);
    // SetStageType does not put the new map in place at once, so frames run until the map object's
    // name ends with the mode's name. Only then is the gauge asked about its run.
    while (!KxGame::ins->_curMap->GetGameObject().Name.ends_with(ToName(mode)))
        FrameLoop::RunFrame();
    const auto& run = dynamic_cast<TimedRun&>(*CvsInGame::ins->GetGauge(mode));
    FrameLoop::RunFrame();
    while (run.IsUndecided()) {
        if (Time::IsPaused()) KxUi::AllClosePopup();  // an offer of the transcend dungeon
        // The difference is net: three monsters that enter while two leave the list count as one
        // added, and it can be negative.
        const auto before = std::ssize(KxEntity::GetEnemyList());
        const double milliseconds = Bench::Milliseconds(1, FrameLoop::RunFrame);
        // Asked again after the frame, so the frame that decides the run is measured but not
        // noted.
        if (run.IsUndecided())
            note(milliseconds, static_cast<int>(std::ssize(KxEntity::GetEnemyList()) - before));
    }
    KxUi::AllClosePopup();
    SwitchTo(Stage);
    AwaitOpening();
}

void MeasureRunFrames() {
    LoadLatePlayer();
    std::pair<int, double> largestWave;
    for (const eStageType mode : {DungeonTower, DungeonGold, DungeonTranscend}) {
        PlayRun(mode, [&](double milliseconds, int added) {
            // Pairs compare by their first member, so the biggest wave wins and the time only
            // breaks ties: {12, 4.0} beats {9, 7.5}, and {12, 5.0} beats {12, 4.0}. What is
            // reported is thus the cost of the largest wave, not the slowest frame.
            largestWave = std::max(largestWave, {added, milliseconds});
        });
    }
    Bench::Report("wave_frame_ms", largestWave.second);

    double slowest = 0;
    // Here the number added is ignored and the slowest frame counts, whatever caused it.
    PlayRun(DungeonCrystal,
            [&](double milliseconds, int) { slowest = std::max(slowest, milliseconds); });
    Bench::Report("crystal_frame_ms", slowest);
}

int CountObjects(const GameObject& object) {
    // An idle pooled object is left out together with all its children, so a pool that has merely
    // grown does not look like objects left behind.
    if (const auto* copy = object.GetComponent<Pooled>(); copy && copy->IsIdle()) return 0;
    int count = 1;
    for (const auto& child : object.ChildList()) count += CountObjects(*child);
    return count;
}

// Each mode is left just after it has begun. The first rounds fill the pools and the caches; a
// timer that stayed behind would show as memory.
void MeasureChangesOfMode() {
    LoadLatePlayer();
    const auto change = [](int times) {
        constexpr eStageType Round[] = {DungeonGold,  DungeonCrystal, DungeonEq,        DungeonCard,
                                        DungeonTower, DungeonSkill,   DungeonTranscend, Stage};
        // A round has eight modes and ends with Stage. Both calls use multiples of eight, 400 for
        // 50 rounds and 1000 for 125, so both counts are taken after the same last mode.
        for (int i = 0; i < times; ++i) {
            SwitchTo(Round[i % std::size(Round)]);
            while (KxGame::ins->IsLoadingStage()) Scene::RunFrame(0.1);
            for (int frame = 0; frame < 5; ++frame) Scene::RunFrame(0.1);
        }
        // Stopping the map comes before the killing, and 200 frames of 0.1 s then give 20 seconds
        // of game time for the rest to wind down before anything is counted.
        KxGame::ins->_curMap->Stop();
        KxEntity::ins->EnemyAllKill();
        for (int frame = 0; frame < 200; ++frame) Scene::RunFrame(0.1);
    };
    change(400);
    // The baseline, taken only after the first 400 changes, so that what is made once and kept is
    // not counted as left behind.
    const int objects = CountObjects(Scene::Root());
    const double memory = Device::UsedMemoryMB();
    change(1000);
    Bench::Report("objects_left_by_1000_modes", CountObjects(Scene::Root()) - objects);
    Bench::Report("memory_left_by_1000_modes_mb", Device::UsedMemoryMB() - memory);
}

const bool areRunsMeasured = Bench::Add("runs-frames", &MeasureRunFrames) &&
                             Bench::Add("runs-changes", &MeasureChangesOfMode);

}  // namespace
}  // namespace game
