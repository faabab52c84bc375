#include "game/stage/PopupFail.h"

#include "core/text/Extensions.h"
#include "engine/sound/Sound.h"
#include "engine/ui/layout/Canvas.h"
#include "game/dev/Showcase.h"
#include "shell/KxUi.h"
#include "shell/hud/BottomButtons.h"

namespace game {

COMPONENT(PopupFail);

constexpr int SecondsShown = 8;

void PopupFail::Init(eStageType failedMode) {
    _txtTitle->Key = failedMode == eStageType::Stage       ? "stage_fail"
                     : failedMode == eStageType::StageBoss ? "boss_fail"
                                                           : "dungeon_fail";
    Sound::Play("defeat");
    StopAllRoutines();
    StartRoutine(CountDown());
}

Routine PopupFail::CountDown() {
    for (int left = SecondsShown - 1; left >= 0; --left) {
        _txtExit->Value = Format("<color=orange><size=25>({0})</size></color> {1}", left,
                                 ToLocalizedString("exit"));
        co_await Seconds(1);
    }
    ClosePopup();
}

void PopupFail::ClosePopup() {
    Popup::ClosePopup();
    StopAllRoutines();
}

void PopupFail::OnClickOpenPopup(ePopup screen) {
    ClosePopup();
    if (BottomButtons::ins && !KxUi::IsPopupActive(screen)) BottomButtons::ins->OpenPopup(screen);
}

static void ShowLostBoss() {
    KxUi::OpenPopup<PopupFail>(ePopup::PopupFail)->Init(eStageType::StageBoss);
}

static const bool isFailShown = Showcase::Add("PopupFail/new", &ShowLostBoss) &&
                                Showcase::Add("PopupFail/day30", {.Day = 30}, &ShowLostBoss);

}  // namespace game
