#include "game/PlayTest.h"

#include "battle/KxEntity.h"
#include "engine/ui/widgets/Button.h"
#include "game/dev/Shortcuts.h"
#include "shell/hud/CvsInGame.h"
#include "shell/overlay/Permanent.h"

namespace game {

PlayTest::PlayTest() {
    EXPECT_TRUE(SignInAndLoad());
    Shortcuts::SkipTutorials();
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
    for (Button* button : Scene::Root().GetComponentsInChildren<Button>()) {
        if (button->GetGameObject().Name == name && button->IsActiveAndEnabled()) {
            return button->OnClick();
        }
    }
    ADD_FAILURE() << "no button " << name << " is shown";
}

}  // namespace game
