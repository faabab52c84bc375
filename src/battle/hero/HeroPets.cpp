// The pets that follow a hero.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "battle/pets/PetEntity.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/UserDataEntity.h"
#include "tables/collection/PetTables.h"

namespace game {

constexpr Vector3 AddOffsetPetPos[] = {{-0.5F, 0.7F},  {-0.71F, -0.41F}, {0.5F, -0.82F},
                                       {0.88F, 0.29F}, {0.04F, 0.71F},   {0.75F, -0.81F}};

static const PetSlots& SlotsOf(const UserDataEntity& owner, int presetIdx) {
    if (IsMode(eStageType::PvpPet)) return owner.Arena()._pvpPet.GetPresetData(presetIdx)._petIds;
    return owner.Pets().GetPetEquipData(presetIdx == -1 ? owner.GetPresetIdx() : presetIdx)._petIds;
}

PetEntity& HeroEntity::MakePet(std::size_t slot) {
    if (!_goPets[slot]) _goPets[slot] = &PetEntity::Create();
    PetEntity& pet = *_goPets[slot];
    pet.Master = this;
    pet.SetTeamType(_teamType);
    pet.Init();
    pet.SetOffset(AddOffsetPetPos[slot]);
    pet.PositionReset();
    return pet;
}

void HeroEntity::RefreshPet(bool isResetPos, int presetIdx) {
    const PetSlots& ids = SlotsOf(*_userData, presetIdx);
    for (std::size_t slot = 0; slot < _pets.size(); ++slot) {
        Ref<PetEntity>& pet = _pets[slot];
        const PetSpecData* row = KxSpecData::GetPet(ids[slot]);
        if (pet && (!row || pet->GetKey() != row->pet_key)) {
            std::exchange(pet, {})->GetGameObject().SetActive(false);
        }
        if (!row) continue;

        const bool isNew = !pet;
        if (isNew) pet = &MakePet(slot);
        if (isNew || pet->GetPetId() != row->pet_id) pet->SetData(*_userData, *row);
        if (isResetPos) {
            pet->SetTarget(this);
            pet->PositionReset();
        }
        pet->GetGameObject().SetActive(_isVisiblePet);
        if (!_isVisiblePet) continue;
        if (KxEntity::ins) KxEntity::ins->PushEntity(pet.Get());
        pet->PlayPetIdle();
    }
}

void HeroEntity::SetHidePet(bool isHide) {
    _isVisiblePet = !isHide;
    RefreshPet(true);
}

void HeroEntity::DestroyPets() {
    for (const Ref<PetEntity>& pet : _goPets) {
        if (pet) pet->GetGameObject().Destroy();
    }
}

}  // namespace game
