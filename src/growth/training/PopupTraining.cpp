#include "growth/training/PopupTraining.h"

#include "game/dev/Showcase.h"

namespace game {

COMPONENT(PopupTraining);

void PopupTraining::AgainEnable(ePopup closedAbove) { _commonTab->AgainEnable(closedAbove); }

static const bool isGrowthMeasured = Showcase::Measure(
    "growth_open_ms",
    "PopupTraining,PopupAwakening,PopupClover,PopupPreset,PopupWing,PopupEssence,PopupSkill,"
    "PopupEquip,PopupDice,PopupAltar,PopupEnhance");

}  // namespace game
