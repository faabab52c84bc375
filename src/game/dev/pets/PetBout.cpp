/*
 * Builds a pet match from two lists of table rows: an owner and pets for each side, then the
 * PetMatch that lines them up. The destructor takes match and pets down again.
 */
#include "game/dev/pets/PetBout.h"

#include "core/enums/StageType.h"
#include "game/GameState.h"
#include "tables/collection/PetTables.h"

namespace game {

// Where rows share key and grade, the first in the table wins. The constructor dereferences its
// rows, so a null from here must not go into a Team.
const PetSpecData* PetBout::Row(std::string_view key, eGrade grade) {
    for (const PetSpecData& row : KxSpecData::GetPets()) {
        if (row.pet_key == key && row.grade == grade) return &row;
    }
    return nullptr;
}

PetBout::PetBout(const Team& left, const Team& right, int level) {
    gameState.StageType = eStageType::PvpPet;
    for (const int side : {0, 1}) {
        _owners[side] = std::make_unique<UserDataEntity>();
        int slot = 0;
        for (const PetSpecData* row : side == 0 ? left : right) {
            // The level goes into the owner's record before SetData gives the pet that owner.
            _owners[side]->Pets().GetPet(row->pet_id)->_level = level;
            PetEntity& pet = PetEntity::Create();
            _teams[side].at(slot++) = &pet;
            pet.SetTeamType(side == 0 ? eTeamType::My : eTeamType::Pvp1);
            pet.Init();
            pet.SetData(*_owners[side], *row);
            pet.GetGameObject().SetActive(true);
        }
    }
    _match = &Instantiate<PetMatch>();
    _match->LineUp(_teams[0], _teams[1]);
}

PetBout::~PetBout() {
    if (!_match) return;
    _match->Reset();
    _match->GetGameObject().Destroy();
    // The owners are members and outlive this body, so they still exist while their pets are told
    // to go.
    for (const PetTeam& team : _teams) {
        for (const Ref<PetEntity>& pet : team) {
            if (pet) pet->GetGameObject().Destroy();
        }
    }
}

}  // namespace game
