/*
 * Edits and evaluates the pet arena's teams, five presets of six slots. The slots hold only pet
 * ids, so details of a pet come from the spec tables or from the PetUserData passed in. The leader
 * is kept as an id too, and equipping and removing adjust it along with the slots.
 */
#include "playerdata/arena/PvpPetUserData.h"

#include "engine/data/Json.h"
#include "playerdata/common/Search.h"
#include "playerdata/pets/PetUserData.h"
#include "tables/collection/PetTables.h"

namespace game {

RECORD(PvpPetPresetData);
RECORD(PvpPetUserData);

bool PvpPetPresetData::EquipPet(int petId, int slot) {
    if (IsEquipedPet(petId) || slot < 0 || slot >= SlotCount) return false;
    // This must read the slot before it is overwritten. Without a leader, 0 equals the 0 of an
    // empty slot, so the first pet of a team becomes its leader.
    if (_leaderId == _petIds[slot]) _leaderId = petId;
    _petIds[slot] = petId;
    return true;
}

bool PvpPetPresetData::UnEquipPet(int petId) {
    const auto slot = std::ranges::find(_petIds, petId);
    if (slot == _petIds.end()) return false;
    *slot = 0;
    if (_leaderId == petId) _leaderId = 0;
    return true;
}

bool PvpPetPresetData::IsEquipedPet(int petId) const { return Holds(_petIds, petId); }

bool PvpPetPresetData::IsSameKeyPet(int petId, int slot) const {
    const PetSpecData* pet = KxSpecData::GetPet(petId);
    for (int i = 0; pet && i < SlotCount; ++i) {
        const PetSpecData* other = KxSpecData::GetPet(_petIds[i]);
        // The given slot is skipped, so another form may replace the one standing there.
        if (i != slot && other && other->pet_key == pet->pet_key) return true;
    }
    return false;
}

int PvpPetPresetData::CheckEquipedPetCount() const {
    return SlotCount - static_cast<int>(std::ranges::count(_petIds, 0));
}

auto PvpPetPresetData::GetPetUserData(const PetUserData& pets) const
    -> std::array<const PetInfo*, SlotCount> {
    std::array<const PetInfo*, SlotCount> team{};
    std::ranges::transform(_petIds, team.begin(), [&](int petId) { return pets.FindPet(petId); });
    return team;
}

std::array<int, 3> PvpPetPresetData::GetSynergyCount(const PetUserData& pets) const {
    std::array<int, 3> counts{};
    for (const PetInfo* pet : GetPetUserData(pets)) {
        const eElemental element =
            pet && pet->_isHave ? pet->GetSpecData()->elemental : eElemental::min;
        // Here min stands for a missing or unowned pet and is not counted. An element of value 1
        // goes to place 0.
        if (element > eElemental::min && element < eElemental::max)
            ++counts[static_cast<int>(element) - 1];
    }
    return counts;
}

PvpPetPresetData& PvpPetUserData::GetPresetData(int presetIdx) {
    // An index outside 0 to 4 makes at throw.
    return _presetData.at(presetIdx == -1 ? _curPresetIdx : presetIdx);
}

}  // namespace game
