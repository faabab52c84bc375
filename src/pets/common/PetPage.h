#pragma once

#include "playerdata/pets/PetUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellPet.h"
#include "tables/collection/PetTables.h"

namespace game {

// `pet-page "title"`: a window inside the screen of the pets, which shows and hides it.
class PetPage : public Component {
public:
    DESCRIBE(PetPage);

    bool IsShown() const { return GetGameObject().IsActiveSelf(); }
    HANDLER(OnclickClose);  // does nothing while it is hidden
    void SetCovered(bool isCovered) { _window->Alpha = isCovered ? 0 : 1; }  // of a `pet-page`

    FIELD(Event<>, Shown);
    FIELD(Event<>, Change);  // it has closed, or has changed what shows below it

protected:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Group>, _window, eRule::Optional);

    void ShowPage();
    void TellOfChange() { Change(); }
    virtual void OnClosed() {}
};

// `pet-choice`: asks into which of six slots a pet goes.
class PetSlotChoice : public PetPage {
public:
    DESCRIBE(PetSlotChoice, PetPage);

protected:
    void Ask(int petId, const PetSlots& slots);

private:
    FIELD(Ref<Stand>, _pet);
    FIELD(std::vector<Ref<CellPet>>, _slotPets);
    HANDLER(OnclickEquipment, int slot);

    virtual bool Place(int petId, int slot) = 0;

    int _petId = 0;
};

inline PetUserData& MyPets() { return KxUserData::Mine().Pets(); }

}  // namespace game
