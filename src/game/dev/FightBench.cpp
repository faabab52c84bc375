#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Random.h"
#include "engine/dev/Bench.h"
#include "engine/draw/BareLoop.h"
#include "engine/draw/Display.h"
#include "engine/draw/World.h"
#include "engine/object/Scene.h"
#include "engine/ui/layout/Painter.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Shortcuts.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

constexpr int MonsterCount = 50;
constexpr int Frames = 600;

// Keeps the hero alive in the middle of a full crowd.
void FillField() {
    Entity& hero = *KxEntity::GetHero();
    hero.SetHp(hero.GetMaxHp());
    for (auto count = std::ssize(KxEntity::GetEnemyList()); count < MonsterCount; ++count) {
        const Vector3 place{Random::Range(-6.0F, 6.0F), Random::Range(-3.5F, 3.5F), 0};
        Enemy::Spawn(KxGame::ins->_curMap->GetEnemyName(), *KxSpecData::GetStageMonster(), place);
    }
}

// The mean frame of the real game: all that moves it on, then the poses and vertices of the field,
// then those of the screens.
void MeasureFight() {
    Scene::Load("Intro");
    const int way = Routines::Start(Shortcuts::ReachFight());
    while (Routines::IsRunning(way)) FrameLoop::RunFrame();
    if (!KxGame::ins) return;

    World world;
    DrawList vertices;
    double battle = 0, animation = 0, screens = 0;
    for (int frame = 0; frame < Frames; ++frame) {
        FillField();
        vertices.Clear();
        battle += Bench::Milliseconds(1, FrameLoop::RunFrame);
        animation += Bench::Milliseconds(1, [&] { world.Draw(vertices); });
        screens += Bench::Milliseconds(1, [&] { DrawCanvases(vertices); });
    }
    Bench::Report("battle_ms", battle / Frames);
    Bench::Report("animation_ms", animation / Frames);
    Bench::Report("screens_ms", screens / Frames);
    Bench::Report("drawing_ratio", BareLoop::Ratio([] {
                      FillField();
                      FrameLoop::RunFrame();
                  }));
}

const bool isMeasured = Bench::Add("fight", &MeasureFight);

}  // namespace
}  // namespace game
