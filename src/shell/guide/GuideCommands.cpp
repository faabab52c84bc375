// Shortcuts to the later states of the main screen, for scripted runs.

#include "core/KxEventHandler.h"
#include "engine/dev/Commands.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/progress/HeroProgress.h"
#include "playerdata/progress/MissionUserData.h"
#include "shell/guide/UIMission.h"

namespace game {
namespace {

int NumberInGame(const Commands::Words& words) {
    if (!UIMission::ins) throw DataError("the game has not started yet");
    return static_cast<int>(Commands::ToNumber(words[0]));
}

Routine GoToMission(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    KxUserData::GetMission()._missionLv = NumberInGame(words);
    KxEventHandler::CallMissionClear();
    UIMission::ins->SetMission();
    co_return;
}

Routine RaiseHero(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    KxUserData::AddHeroLevel(std::max(0, NumberInGame(words) - KxUserData::GetHeroLevel()));
    co_return;
}

const bool hasCommands =
    Commands::Add("mission NUMBER", "goes to a guide mission, without rewards", &GoToMission) &&
    Commands::Add("level NUMBER", "raises the hero to a level, without gifts", &RaiseHero);

}  // namespace
}  // namespace game
