#pragma once

#include "shell/Screen.h"
#include "shell/cells/CellEquipment.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

struct EquipCellData {
    const EquipmentSpecData* Row = nullptr;  // none fills up a row

    bool operator==(const EquipCellData& other) const { return Row == other.Row; }
};

// A place in the grid of the equipment screen.
class EquipCell : public ListCell<EquipCellData> {
public:
    DESCRIBE(EquipCell);

    void Show(const EquipCellData& data) override {
        if (Button* button = GetGameObject().GetComponent<Button>())
            button->Interactable = data.Row != nullptr;
        _cell->Init(data.Row);
    }
    void SetSelected(bool isSelected) override { _cell->SetSelected(isSelected); }
    int Id() const { return _cell->Row() ? _cell->Row()->rNo : 0; }

private:
    FIELD(Ref<CellEquipment>, _cell);
};

}  // namespace game
