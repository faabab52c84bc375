#include "game/PlayTest.h"

#include <chrono>
#include <thread>

#include "battle/KxEntity.h"
#include "core/clock/KxTimer.h"
#include "engine/dev/Script.h"
#include "engine/device/Application.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Clock.h"
#include "engine/ui/input/Reach.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/store/Loading.h"
#include "shell/CvsLoading.h"
#include "shell/hud/CvsInGame.h"
#include "shell/overlay/Permanent.h"

namespace game {

PlayTest::PlayTest() : _scriptFrames(Script::Drive([] { Run(); })) {
    EXPECT_TRUE(SignInAndLoad());
    Shortcuts::SkipTutorials();
    Shortcuts::SkipOffers();
}

void PlayTest::StartGame() {
    CreatePermanentObjects();
    Scene::Load("Game");
    Run();
    AwaitMode(eStageType::Stage);
}

bool PlayTest::RunUntil(const std::function<bool()>& isDone, double mostSeconds) {
    for (double time = 0; time < mostSeconds && !isDone(); time += Frame) Run();
    return isDone();
}

void PlayTest::AwaitMode(eStageType type) {
    const auto isRunning = [type] {
        return gameState.StageType == type && !gameState.IsAllEntityStop;
    };
    EXPECT_TRUE(RunUntil(isRunning)) << ToName(type) << " has not started";
}

Entity& PlayTest::Hero() { return *Ref(KxEntity::GetHero()); }

GameObject& PlayTest::Hud() { return CvsInGame::ins->GetGameObject(); }

void PlayTest::Kill(Entity& actor) {
    actor.SetHp(0);
    actor.Death(false);
}

void PlayTest::KillMonsters(int count) {
    for (int killed = 0; killed < count; ++killed) {
        ASSERT_TRUE(RunUntil([] { return !KxEntity::GetEnemyList().empty(); }));
        Kill(*KxEntity::GetEnemyList().front());
    }
}

void PlayTest::Tap(std::string_view name) {
    GameObject* widget = Reach::Find(name);
    EXPECT_TRUE(widget && Reach::Tap(*widget)) << "no finger can reach " << name;
}

void PlayTest::Hold(std::string_view name, double seconds) {
    const Ref<GameObject> widget = Reach::Find(name);
    ASSERT_TRUE(widget && Reach::Press(*widget)) << "no finger can reach " << name;
    Run(seconds);
    if (widget) Reach::Release(*widget);
}

void PlayTest::EndGame() {
    const std::string now = ToText(KxTimer::GetTime());
    Scene::Reset();
    KxUserData::LogOut();
    KxTimer::Reset();
    CvsLoading::Reset();
    Application::Reset();
    Touches::Reset();
    SetNow(now);
}

void PlayTest::Restart(double secondsAway) {
    // The disk rests between two writes, and here more frames pass meanwhile than in the game.
    while (!Preferences::IsReady()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Run();
    EndGame();
    Clock::Skip(secondsAway);
    ASSERT_TRUE(SignInAndLoad());
    StartGame();
}

}  // namespace game
