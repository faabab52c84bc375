#pragma once

#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

class UIRedDot;
struct EquipmentSpecData;

// A weapon, ring or necklace, and what the player has of it.
class CellEquipment : public ListCell<const EquipmentSpecData*> {
public:
    DESCRIBE(CellEquipment);

    static ItemLook LookOf(const EquipmentSpecData& row, bool isRandom);
    static int BonusLevelsOf(const EquipmentSpecData& row, int level);  // that the hero's stats add

    // No row hides it. With `isSssRealStar` an SSS item shows its best owned star.
    void Show(const EquipmentSpecData* const& row) override { Init(row); }
    void Init(const EquipmentSpecData* row, bool isRandom = false, bool isSssRealStar = false);
    void RefreshUI();
    void RefreshViewUi();  // only whether it is worn
    void SetSelected(bool isSelected) override { _tile->SetSelected(isSelected); }
    const EquipmentSpecData* Row() const { return _eqSpecData; }

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<GameObject>, _goLevelUp, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotNew, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotDice, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotSSS, eRule::Optional);
    FIELD(bool, _showsOwned) = true;
    FIELD(bool, _showsSpare) = false;  // is dull without a spare copy
    FIELD(bool, _isNeedCntColorCheck) = false;

    const EquipmentSpecData* _eqSpecData = nullptr;
    bool _isRandom = false;
};

}  // namespace game
