/*
 * Hands the odds and the stat ranges to the popup's two lists.
 */
#include "growth/dice/PopupDicePer.h"

namespace game {

COMPONENT(PopupDicePer);

void PopupDicePer::Init(std::vector<GradeOdds> odds, std::vector<StatText> ranges) {
    _odds->Show(std::move(odds));
    _ranges->Show(std::move(ranges));
}

}  // namespace game
