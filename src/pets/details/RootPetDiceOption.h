/*
 * Declares the page that shows and rolls a pet's dice options.
 */
#pragma once

#include <memory>

#include "pets/common/PetPage.h"

namespace game {

class DicePanel;
class PetDice;

class RootPetDiceOption : public PetPage {
public:
    DESCRIBE(RootPetDiceOption, PetPage);

    void Init(PetInfo& pet);

private:
    FIELD(Ref<CellPet>, _cellPet);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<CurrencyItem>, _treats);
    FIELD(Ref<DicePanel>, _panel);
    HANDLER(OnclickDicePer);

    void OnClosed() override;

    // Empty until Init, and then shared with the panel, so both work on one object.
    std::shared_ptr<PetDice> _dice;
};

}  // namespace game
