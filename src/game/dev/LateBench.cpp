// What the fight costs at its fullest, and how fast a late hero plays without a display.

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Random.h"
#include "engine/dev/Bench.h"
#include "engine/device/Application.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/World.h"
#include "engine/object/Scene.h"
#include "engine/ui/layout/Canvas.h"
#include "engine/ui/layout/Painter.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Days.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/MasteryUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "tables/hero/GrowthTables.h"
#include "tables/hero/SkillTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

void LoadHeroOfAYear() {
    Scene::Load("Intro");
    const int way = Routines::Start(Days::Load(365));
    while (Routines::IsRunning(way)) FrameLoop::RunFrame();
}

// With its first five runes, which make it larger and more frequent, at their best.
void EquipWithRunes(eSkillType type, const std::vector<int>& ids) {
    constexpr std::size_t RuneSlots = 5;
    constexpr int BestGrade = 5;
    for (const int id : ids) {
        KxUserData::AddSkill(id, 1);
        auto& runes = KxUserData::Mine().GetSkill(id).GetSkillRuneList();
        runes.clear();
        for (const SkillRuneSpecData* rune : KxSpecData::GetSkillRunes(id)) {
            if (runes.size() < RuneSlots)
                runes.push_back({._runeId = rune->rNo, ._grade = BestGrade});
        }
    }
    KxUserData::GetEquipSkills(type) = ids;
}

void GiveAllThatCosts() {
    for (int id = 1; KxSpecData::GetMastery(id); ++id) {
        MasteryUserData& node = KxUserData::Mine().GetMastery(id);
        while (!node.IsMaxLevel()) ++node._level;
    }
    EquipWithRunes(eSkillType::dagger, {43, 38, 37, 42, 4, 6});
    EquipWithRunes(eSkillType::bow, {23, 40, 45, 24, 39, 44});
    EquipWithRunes(eSkillType::passive, {30, 31, 32, 35, 41, 46});
    KxUserData::SetAutoSkill(true);
    KxUserData::SetAutoSwap(true);
    KxEventHandler::CallChangePreset();
}

// Fifty who take every hit and stay. One that a finishing blow has taken is replaced.
void KeepCrowdAlive() {
    constexpr int Monsters = 50;
    static const BigInt toughness = BigInt::PowerOfTen(12);
    Entity& hero = *KxEntity::GetHero();
    hero.SetHp(hero.GetMaxHp() * toughness);
    for (auto count = std::ssize(KxEntity::GetEnemyList()); count < Monsters; ++count) {
        const Vector3 place{Random::Range(-6.0F, 6.0F), Random::Range(-3.5F, 3.5F), 0};
        Enemy::Spawn(KxGame::ins->_curMap->GetEnemyName(), *KxSpecData::GetStageMonster(), place);
    }
    for (const Ref<Entity>& enemy : KxEntity::GetEnemyList())
        enemy->SetHp(enemy->GetMaxHp() * toughness);
}

// The first half minute fills the pools and is not counted.
void MeasureLateBattle() {
    LoadHeroOfAYear();
    GiveAllThatCosts();
    World world;
    DrawList vertices;
    const int warmFrames = 30 * Application::FrameRate, frames = 60 * Application::FrameRate;
    double sum = 0, slowest = 0;
    for (int frame = -warmFrames; frame < frames; ++frame) {
        KeepCrowdAlive();
        vertices.Clear();
        const double milliseconds = Bench::CpuMilliseconds([&] {
            FrameLoop::RunFrame();
            world.Draw(vertices);
            DrawCanvases(vertices);
        });
        if (frame < 0) continue;
        sum += milliseconds;
        slowest = std::max(slowest, milliseconds);
    }
    Bench::Report("late_battle_ms", sum / frames);
    Bench::Report("late_battle_slowest_ms", slowest);
    Bench::Report("stat_refresh_ms",
                  Bench::Milliseconds(51, [] { KxEventHandler::CallChangePreset(); }));
}

// As a multiple of real time. The display of the other measurements is open, so the screens would
// be laid out.
void MeasureLateSpeed() {
    constexpr int Seconds = 600;
    const bool wasHeadless = std::exchange(Application::IsHeadless, true);
    Scene::Fill(eStep::Layout, nullptr);
    LoadHeroOfAYear();
    const double milliseconds = Bench::CpuMilliseconds([] {
        for (int frame = 0; frame < Seconds * Application::FrameRate; ++frame)
            FrameLoop::RunFrame();
    });
    Bench::Report("late_speed", Seconds * 1000 / milliseconds);
    Scene::Reset();
    Scene::Fill(eStep::Layout, &Canvas::LayOutAll);
    Application::IsHeadless = wasHeadless;
}

const bool isLateGameMeasured =
    Bench::Add("late_battle", &MeasureLateBattle) && Bench::Add("late_speed", &MeasureLateSpeed);

}  // namespace
}  // namespace game
