#pragma once

#include "growth/equipment/dice/EquipmentDice.h"
#include "shell/Screen.h"

namespace game {

// Asks what automatic rolling shall look for, and writes it into the wishes of the dice.
class PopupDiceOptionAuto : public Popup {
public:
    DESCRIBE(PopupDiceOptionAuto, Popup);

    void Init(std::shared_ptr<EquipmentDice> dice, std::function<void()> onStart);

private:
    FIELD(Ref<Stepper>, _grade);
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<PriceButton>, _btnStart);
    HANDLER(OnChooseGrade, int index);
    HANDLER(OnClickStartDice);
    HANDLER(Refresh);

    std::shared_ptr<EquipmentDice> _dice;
    std::function<void()> _onStart;
};

}  // namespace game
