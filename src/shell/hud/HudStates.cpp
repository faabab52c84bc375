/*
 * Registers named states of the battle screen, its menu and the first tutorial dialogue with
 * Showcase, some with a given day and some with a step that sets the scene.
 */
#include "game/dev/Showcase.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/hud/CvsInGame.h"
#include "tables/guide/GuideTables.h"

namespace game {

static void ShowFirstDialogue() {
    TutorialDialogue::ins->Init({KxSpecData::GetTutorials(eTutorialCondition::start).front()});
    Finger::WaitUntil([] { return Finger::CanTap("btnTutorialNext"); });
}

static void ShowWidestMoney() {
    Showcase::Give("gem", 9'990'000);
    Showcase::Give("gold", 8.8888e305);  // "888.88CW"; a double holds no wider letters
}

// The && chain registers from left to right and stops at the first Add that returns false.
static const bool isHudShown =
    Showcase::Add("CvsInGame/new") && Showcase::Add("CvsInGame/day30", {.Day = 30}) &&
    Showcase::Add("CvsInGame/day365", {.Day = 365}, &ShowWidestMoney) &&
    Showcase::Add("main-menu", {.Day = 30}, [] { Finger::Tap("btnMenu"); }) &&
    Showcase::Add("TutorialDialogue", &ShowFirstDialogue);

}  // namespace game
