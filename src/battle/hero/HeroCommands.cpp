// For looking at the hero in what a new player does not own yet.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "engine/dev/Commands.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/WingUserData.h"
#include "tables/collection/CostumeTables.h"

namespace game {
namespace {

Routine Dress(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) throw DataError("there is no hero on the field");
    const int id = static_cast<int>(Commands::ToNumber(words[0]));
    const CostumeSpecData* costume = KxSpecData::GetCostume(id);
    if (!costume) throw DataError("there is no costume " + words[0]);

    KxUserData::AddCostume(id);
    KxUserData::EquipCostume(costume->weapon_type, id);
    hero->SetWeapon(static_cast<int>(costume->weapon_type), true);
    if (words.size() == 1) co_return;

    const int wing = static_cast<int>(Commands::ToNumber(words[1]));
    KxUserData::AddWing(wing);
    KxUserData::SetWingEquip(wing);
}

const bool hasDress = Commands::Add(
    "dress COSTUME [WING]", "puts them on and takes the weapon: 1000 is the archer", &Dress);

}  // namespace
}  // namespace game
