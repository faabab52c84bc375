#pragma once

#include "battle/pets/PetMatch.h"
#include "game/Map.h"

namespace game {

// The ring of the pets. The hero stays out of sight, and his object leads the camera.
class MapPvpPet : public Map {
public:
    DESCRIBE(MapPvpPet, Map);

    FIELD(Ref<PetMatch>, _match);

    void OpenMap() override;
    void StartStage() override;  // both teams line up
    void Stop() override;
    void CloseMap() override;

private:
    void OnUpdate() override;
    void CreateTarget(const UserDataEntity& opponent);

    PetTeam _rightPets;
};

}  // namespace game
