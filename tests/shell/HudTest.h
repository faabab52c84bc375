#pragma once

#include "GameTest.h"
#include "core/KxEventHandler.h"
#include "core/enums/StageType.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Reach.h"
#include "game/GameState.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/KxUi.h"
#include "shell/hud/CvsInGame.h"

namespace game {

// The main screen and the popups over a stage without a battle.
class HudTest : public GameTest {
protected:
    void Show(int missionLevel = 1) {
        Shortcuts::SkipOffers();
        KxUserData::GetMission()._missionLv = missionLevel;
        gameState.StageType = eStageType::Stage;
        if (!KxEventHandler::ins) GameObject::Create("Hub").AddComponent<KxEventHandler>();
        Templates::Create("KxUi");
        Templates::Create("CvsInGame");
        Run();
    }

    static bool Tap(std::string_view name) {
        GameObject* widget = Reach::Find(name);
        return widget && Reach::Tap(*widget);
    }

    template <class Part>
    static Part& Get() {
        return *CvsInGame::ins->GetGameObject().GetComponentInChildren<Part>();
    }

    // The first text of that name inside the box of the other.
    static std::string TextOf(std::string_view box, std::string_view name) {
        return Find<Text>(Find<Rect>(*CvsInGame::ins, box), name).Value;
    }
};

}  // namespace game
