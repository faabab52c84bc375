// The finger's ways between the field, the screens and the battle modes.

#include "engine/draw/Screen.h"
#include "engine/ui/input/Reach.h"
#include "game/KxGame.h"
#include "game/dev/Errands.h"
#include "shell/KxUi.h"
#include "shell/guide/UiUnlockBtn.h"
#include "shell/hud/CvsInGame.h"
#include "shell/hud/ScreenDoor.h"
#include "shell/widgets/UIMenu.h"

namespace game::Finger {

namespace {

constexpr double SecondsForRunToBegin = 5;
constexpr double MostSecondsOfRun = 1800;  // a won dungeon may go on to its next levels
constexpr double SecondsToReadResult = 1.5;
constexpr int MostStepsBack = 40;
constexpr int MostTriesToGo = 3;  // the end of a fight may open its question in between

// The menu counts as shown, since a tap opens it.
bool IsOffered(const GameObject& object) {
    // Looks at each object's own switch, not at whether it really shows, and climbs to the root:
    // one hidden or locked ancestor rules the button out. A closed UIMenu is let through, so its
    // buttons are still found.
    if (!object.IsActiveSelf() && !object.GetComponent<UIMenu>()) return false;
    const auto* lock = object.GetComponent<UiUnlockBtn>();
    return (!lock || !lock->IsLocked()) && (!object.Parent() || IsOffered(*object.Parent()));
}

// Goes down depth first. A locked door does not end the search, so another one to the same screen
// can still be found further on.
GameObject* FindDoor(const GameObject& object, ePopup screen) {
    for (const auto& child : object.ChildList()) {
        const auto* door = child->GetComponent<ScreenDoor>();
        if (door && door->LeadsTo() == screen && IsOffered(*child)) return child.get();
        if (GameObject* below = FindDoor(*child, screen)) return below;
    }
    return nullptr;
}

GameObject* FindDoor(ePopup screen) {
    return CvsInGame::ins ? FindDoor(CvsInGame::ins->GetGameObject(), screen) : nullptr;
}

// A stage that is still loading does not count, so SeeRunThrough goes on until it is ready.
bool IsOnStage() { return KxGame::ins && IsStageMode() && !KxGame::ins->IsLoadingStage(); }

}  // namespace

bool CanGo(ePopup screen) { return FindDoor(screen) != nullptr; }

bool Go(ePopup screen) {
    if (TopPopup() == screen) return true;
    for (int tries = 0; tries < MostTriesToGo; ++tries) {
        BackToField();
        const Ref<GameObject> door = FindDoor(screen);
        if (!door) return false;
        // FindDoor also finds doors in the closed menu, which a tap cannot reach until the menu is
        // open.
        if (!door->IsActive()) TryTap("btnMenu");
        if (TryTap(door.Get()) && KxUi::IsPopupActive(screen)) return true;
        // If another popup came up instead, the next try closes it first. With nothing open the
        // tap led nowhere, and Go gives up.
        if (TopPopup() == ePopup::None) return false;
    }
    return false;
}

ePopup TopPopup() {
    return shellState.OpenPopups.empty() ? ePopup::None : shellState.OpenPopups.back();
}

void CloseTop() {
    ClearTheWay();
    const ePopup top = TopPopup();
    if (top == ePopup::None) return;
    Errands::GiveAnswer(top);
    ClearTheWay();
    // The answer may have closed the popup already, and a back key would then hit whatever lies
    // beneath it.
    if (TopPopup() == top) Back();
}

bool SeeRunThrough(const std::function<bool()>& mayLeadOn) {
    if (!WaitUntil([] { return !IsStageMode(); }, SecondsForRunToBegin)) return false;
    // Counts only the reading pauses, not the time spent in ClearTheWay and CloseTop. At 1.5 s
    // each, the limit of 1800 s is exceeded after 1201 passes.
    for (double seconds = 0; !IsOnStage(); seconds += SecondsToReadResult) {
        if (seconds > MostSecondsOfRun) {
            throw DataError("the run of " + std::string(ToName(gameState.StageType)) +
                            " never ends");
        }
        const ePopup seen = TopPopup();
        Wait(SecondsToReadResult);
        ClearTheWay();
        if (mayLeadOn && !IsStageMode() && KxGame::ins->_autoChallengerNextLevel && !mayLeadOn())
            TryTap("btnAutoNext");
        // A popup that was not yet on top before the pause is left for the next pass.
        if (TopPopup() == seen && !IsOnStage()) CloseTop();
    }
    return true;
}

void BackToField() {
    // Each step removes one obstacle and looks again, since another may lie beneath it. The run
    // comes before the popups because SeeRunThrough answers those itself.
    for (int step = 0; step < MostStepsBack; ++step) {
        ClearTheWay();
        if (!KxGame::ins) throw DataError("the game has gone back to its title");
        if (shellState.IsSafeMode) {
            Swipe({}, {0, Screen::Pixels().Y});
        } else if (GameObject* leave = Reach::Find("btnCloseAd")) {
            Tap(leave);
        } else if (!IsStageMode()) {
            SeeRunThrough([] { return false; });
        } else if (KxGame::ins->IsLoadingStage()) {
            WaitUntil([] { return !KxGame::ins || !KxGame::ins->IsLoadingStage(); });
        } else if (TopPopup() != ePopup::None) {
            CloseTop();
        } else if (Reach::Find("btnSafeMode")) {
            Back();  // out of the menu
        } else {
            return;
        }
    }
    throw DataError("no way leads back to the field from " + std::string(ToName(TopPopup())));
}

}  // namespace game::Finger
