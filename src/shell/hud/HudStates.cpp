#include "game/dev/Showcase.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/hud/CvsInGame.h"
#include "tables/guide/GuideTables.h"

namespace game {

static void ShowFirstDialogue() {
    auto* dialogue = CvsInGame::ins->GetGameObject().GetComponentInChildren<TutorialDialogue>();
    dialogue->Init({KxSpecData::GetTutorials(eTutorialCondition::start).front()});
    Finger::WaitUntil([] { return Finger::CanTap("btnTutorialNext"); });
}

static const bool isHudShown =
    Showcase::Add("CvsInGame/new") && Showcase::Add("CvsInGame/day30", {.Day = 30}) &&
    Showcase::Add("CvsInGame/day365", {.Day = 365}, [] { Showcase::Give("gem", 9'999'999); }) &&
    Showcase::Add("main-menu", {.Day = 30}, [] { Finger::Tap("btnMenu"); }) &&
    Showcase::Add("TutorialDialogue", &ShowFirstDialogue);

}  // namespace game
