#pragma once

#include "pets/common/PetPage.h"

namespace game {

class CellPetAdventure;

// The choice of the pets for an adventure, and its start.
class RootPetAdventureSetting : public PetPage {
public:
    DESCRIBE(RootPetAdventureSetting, PetPage);

    void Init(const PetAdventureSpecData& row);

private:
    FIELD(Ref<CellPetAdventure>, _cellAdventure);
    FIELD(Ref<ItemList>, _petScroll);
    FIELD(Ref<Text>, _txtAdventureTime);
    FIELD(Ref<Button>, _btnStartAdventure);
    HANDLER(OnclickStartAdventure);

    void OnEnable() override;
    void OnClosed() override { KxUserData::SaveData(); }
    void RefreshUI();

    const PetAdventureSpecData* _specData = nullptr;
    AdventurePetData* _adventureData = nullptr;
};

// Those of its party first, then those who are free, then the others; each by falling grade.
std::vector<const PetInfo*> CandidatesFor(const PetAdventureSpecData& row);
bool HasFreePetFor(const PetAdventureSpecData& row);

}  // namespace game
