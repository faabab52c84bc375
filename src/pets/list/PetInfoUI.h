#pragma once

#include "shell/Screen.h"

namespace game {

class CellPetSynergy;
class PetPlace;
class PetRank;

// The first tab: the six who walk with the hero on their lawn, and all pets below them.
class PetInfoUI : public Component {
public:
    DESCRIBE(PetInfoUI);

    void RefreshUI();

private:
    FIELD(std::vector<Ref<PetPlace>>, _places);
    FIELD(std::vector<Ref<CellPetSynergy>>, _cellSynergy);
    FIELD(Ref<Text>, _txtPropertiesBonus);
    FIELD(Ref<Rect>, _rtPropertiesBonus);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<PetRank>, _rank);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<ItemList>, _petScroll);
    FIELD(Ref<Button>, _btnMergeAll);
    HANDLER(OnClickCell, int index);
    HANDLER(OnclickMergeAll);
    HANDLER(OnclickPropertiesBonusTooltip);

    void OnEnable() override { RefreshUI(); }
};

}  // namespace game
