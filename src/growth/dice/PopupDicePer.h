#pragma once

#include "growth/dice/CellGradeOdds.h"

namespace game {

// The odds of each grade, and what can come up.
class PopupDicePer : public Popup {
public:
    DESCRIBE(PopupDicePer, Popup);

    void Init(std::vector<GradeOdds> odds, std::vector<StatText> ranges);

private:
    FIELD(Ref<ItemList>, _odds);
    FIELD(Ref<ItemList>, _ranges);
};

}  // namespace game
