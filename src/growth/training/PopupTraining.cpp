#include "game/dev/Showcase.h"
#include "shell/Screen.h"

namespace game {

// Where the hero grows. Each page is a template of its own, and brings its frame, title and money.
class PopupTraining : public Popup {
public:
    DESCRIBE(PopupTraining, Popup);

    void AgainEnable(ePopup closedAbove) override { _commonTab->AgainEnable(closedAbove); }

private:
    FIELD(Ref<CommonTab>, _commonTab);
};

COMPONENT(PopupTraining);

static const bool isGrowthMeasured = Showcase::Measure(
    "growth_open_ms",
    "PopupTraining,PopupAwakening,PopupClover,PopupPreset,PopupWing,PopupEssence,PopupSkill,"
    "PopupEquip,PopupDice,PopupAltar,PopupEnhance");

}  // namespace game
