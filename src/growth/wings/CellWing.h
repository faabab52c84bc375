#pragma once

#include "shell/Screen.h"
#include "tables/collection/WingTables.h"

namespace game {

class CellWingEssenceSlot;
class WingButtons;

// A wing by its id: its level and option, its essences, and what can be done with it.
class CellWing : public ListCell<int> {
public:
    DESCRIBE(CellWing);

    void Show(const int& wingId) override;
    int WingId() const { return _row ? _row->wing_id : 0; }

private:
    // Without it the slots take the essence for which a wing is being chosen.
    FIELD(bool, _isShowWingEssenceEquipPopup) = true;
    FIELD(bool, _isHideAllButton) = false;
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Image>, _imgWing);
    FIELD(Ref<Image>, _imgEssence);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtOption);
    FIELD(Ref<GameObject>, _goEquipped);
    FIELD(Ref<Button>, _btnPreview);
    FIELD(Ref<GameObject>, _goPreviewMark);
    FIELD(Ref<GameObject>, _goGauge);
    FIELD(Ref<ProgressBar>, _progress);
    FIELD(Ref<Text>, _txtNextLevel);
    FIELD(Ref<Text>, _txtStageLock);
    FIELD(Ref<Button>, _btnEssence);
    FIELD(std::vector<Ref<CellWingEssenceSlot>>, _slots);
    FIELD(Ref<WingButtons>, _buttons);
    FIELD(Ref<GameObject>, _btnPlace);

    HANDLER(OnClickPreview);
    HANDLER(OnClickWingLevelInfo);
    HANDLER(OnClickWingEssenceEquip);
    HANDLER(RefreshParent) { TellOfChange(); }

    void RefreshGauge(const WingLevelSpecData* level);

    const WingSpecData* _row = nullptr;
};

}  // namespace game
