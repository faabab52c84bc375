#include "growth/training/PopupTraining.h"

namespace game {

COMPONENT(PopupTraining);

void PopupTraining::AgainEnable(ePopup closedAbove) { _commonTab->AgainEnable(closedAbove); }

}  // namespace game
