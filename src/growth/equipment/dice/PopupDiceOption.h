/*
 * Declares the popup that joins the dice of one piece to the rolling panel, and redraws that panel
 * in AgainEnable.
 */
#pragma once

#include "growth/dice/DicePanel.h"
#include "growth/equipment/dice/EquipmentDice.h"
#include "shell/cells/CellEquipment.h"

namespace game {

// Rolls the bonus options of a piece of equipment.
class PopupDiceOption : public Popup {
public:
    DESCRIBE(PopupDiceOption, Popup);

    void Init(const EquipmentSpecData& row);

private:
    FIELD(Ref<CellEquipment>, _cellEquip);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<DicePanel>, _diceStatsUI);
    HANDLER(OnclickDicePer);
    HANDLER(OnClickDiceOptionAuto);

    void AgainEnable(ePopup) override { _diceStatsUI->Refresh(); }
    void OnClosed() override;

    // Shared with the panel and the automatic popup; null until Init.
    std::shared_ptr<EquipmentDice> _dice;
};

}  // namespace game
