#pragma once

#include "pets/common/PetPage.h"

namespace game {

// Feeds a pet its treats, a level at a time. It closes at the top level.
class RootPetLevelUp : public PetPage {
public:
    DESCRIBE(RootPetLevelUp, PetPage);

    void Init(PetInfo& pet);

private:
    FIELD(Ref<Stand>, _pet);
    FIELD(Ref<CurrencyItem>, _treats);
    FIELD(Ref<Text>, _txtCurLv);
    FIELD(Ref<Text>, _txtNextLv);
    FIELD(Ref<ItemList>, _values);
    FIELD(Ref<PriceButton>, _btnLevelUp);
    HANDLER(OnclickLevelUp);

    void RefreshUI();
    void OnClosed() override;

    PetInfo* _petUserInfo = nullptr;
    bool _isLevelUp = false;
};

}  // namespace game
