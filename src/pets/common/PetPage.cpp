/*
 * Opens and closes the windows of the pets' screen and handles the choice of a slot. Ask fills the
 * choice, a click calls the subclass's Place, and success saves and closes.
 */
#include "pets/common/PetPage.h"

#include "shell/cells/CellPet.h"

namespace game {

void PetPage::ShowPage() {
    GetGameObject().SetActive(true);
    Shown();
}

void PetPage::OnclickClose() {
    // Keeps a second click from running OnClosed and Change again.
    if (!IsShown()) return;
    GetGameObject().SetActive(false);
    OnClosed();
    Change();
}

void PetSlotChoice::Ask(int petId, const PetSlots& slots) {
    const PetSpecData* row = KxSpecData::GetPet(petId);
    // An unknown pet leaves the page closed.
    if (!row) return;
    _petId = petId;
    _txtTitle->Value = row->GetName();
    _pet->Show(row->pet_key);
    for (std::size_t i = 0; i < _slotPets.size(); ++i)
        _slotPets[i]->Init(MyPets().FindPet(slots.at(i)));
    ShowPage();
}

void PetSlotChoice::OnclickEquipment(int slot) {
    if (!Place(_petId, slot)) return;
    KxUserData::SaveData();
    OnclickClose();
}

}  // namespace game
