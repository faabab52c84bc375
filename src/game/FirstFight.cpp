/*
 * Queues the game's screens, the map of the stage and the hero's art in one pass, before the scene
 * needs them.
 */
#include "game/FirstFight.h"

#include "Prelude.h"
#include "core/enums/GearEnums.h"
#include "engine/ui/Preload.h"
#include "game/Map.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"

namespace game {

void PreloadFirstFight(Preload& preload) {
    preload.AddTemplate("Game");
    preload.AddTemplate(Map::NameOf(eStageType::Stage));
    // Both weapons are covered, each by its equipped costume: id 12 asks for "costume_12".
    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow})
        preload.AddArt("costume_" + ToText(KxUserData::Mine().GetEquipCostumeId(weapon)));
}

}  // namespace game
