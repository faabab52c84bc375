/*
 * Prepares the ring for a match of pets and clears it afterwards. OpenMap() resets the match and
 * hides the hero, StartStage() creates the opponent's pets and lines up both teams, and OnUpdate()
 * moves the hidden hero along with the fighting. Stop() removes the created pets, and CloseMap()
 * brings the hero back and ends the follower's pet mode.
 */
#include "modes/petarena/match/MapPvpPet.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/view/Follower.h"
#include "game/KxGame.h"
#include "modes/petarena/PvpPet.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "skills/HeroSkillEntity.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(MapPvpPet);

void MapPvpPet::OpenMap() {
    Map::OpenMap();
    KxGame::SetEntityAllStop(true);
    _match->Reset();
    Follower::Instance->IsPvpPetMode = true;
    Follower::Instance->SetUpdate(false);
    KxEntity::GetHero()->GetGameObject().SetActive(false);
}

// His hero has no part in the match, so the pets come without one.
void MapPvpPet::CreateTarget(const UserDataEntity& opponent) {
    const PetSlots& ids = opponent.Arena()._pvpPet.GetPresetData()._petIds;
    for (std::size_t slot = 0; slot < ids.size(); ++slot) {
        const PetSpecData* row = KxSpecData::GetPet(ids[slot]);
        // An empty or unknown id leaves its place in _rightPets null. The other pets keep their
        // slot numbers, and later loops must test for null.
        if (!row) continue;
        PetEntity& pet = PetEntity::Create();
        pet.SetTeamType(eTeamType::Pvp1);
        pet.Init();
        pet.SetData(opponent, *row);
        pet.GetGameObject().SetActive(true);
        _rightPets[slot] = &pet;
    }
}

void MapPvpPet::StartStage() {
    // Without opponent data the match still lines up, with no pets on the right.
    if (const auto& opponent = PvpPet::Get().TargetData.UserData) CreateTarget(*opponent);
    _match->LineUp(KxEntity::GetHeroEntity()->GetPets(), _rightPets);
    Follower::Instance->SetUpdate(true);
}

void MapPvpPet::OnUpdate() {
    if (!_match->IsRunning()) return;
    Vector3 sum;
    float count = 0;
    for (const bool isLeft : {true, false}) {
        for (const Ref<PetEntity>& pet : _match->GetTeam(isLeft)) {
            if (!pet || !pet->IsTargetable()) continue;
            sum = sum + pet->GetCenterPos();
            ++count;
        }
    }
    // The hero goes to the average position: pets at x 2 and 6 put him at 4. With no targetable
    // pet left he stays where he is, which also avoids a division by zero.
    if (count > 0) KxEntity::GetHero()->SetPosition(sum * (1 / count));
}

// Before the next mode gives the hero's pets other forms.
void MapPvpPet::Stop() {
    _match->Reset();
    KxEntity::GetHeroEntity()->SetHidePet(true);
    for (Ref<PetEntity>& pet : _rightPets) {
        // The slot is emptied before the object is destroyed, so no reference to a dead pet
        // remains and a second Stop() finds nothing to destroy.
        if (pet) std::exchange(pet, {})->GetGameObject().Destroy();
    }
}

void MapPvpPet::CloseMap() {
    Map::CloseMap();
    Follower::Instance->IsPvpPetMode = false;
    Follower::Instance->SetUpdate(true);
    HeroEntity& hero = *KxEntity::GetHeroEntity();
    hero.GetGameObject().SetActive(true);
    KxGame::HeroReset();
    hero.SetUpdateLock(true);
    hero.GetSkillEntity()->ResetSwapCool();
}

}  // namespace game
