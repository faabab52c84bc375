#pragma once

#include <string>

#include "core/enums/ItemType.h"
#include "engine/data/Enum.h"

namespace game::PetAdventureStats {

// The names are also the keys of the texts that describe the options.
ENUM(StatType, none, pet_adventrue_drop_gem, pet_adventrue_drop_fire_level_mat,
     pet_adventrue_drop_water_level_mat, pet_adventrue_drop_grass_level_mat,
     pet_adventure_grade_bonus_per, pet_adventrue_drop_boost_ticket_1,
     pet_adventrue_drop_boost_ticket_2, pet_adventrue_drop_boost_ticket_3,
     pet_adventrue_drop_pet_summon_ticket, pet_adventrue_fire_level_mat_drop_per,
     pet_adventrue_water_level_mat_drop_per, pet_adventrue_grass_level_mat_drop_per);

// What a pet brings to an adventure.
struct Data {
    StatType statType = StatType::none;
    double value1 = 0;  // in percent: the chance of a drop, or a bonus
    double value2 = 0;  // how much a drop gives

    std::string ToString() const;
    eItemType GetDropKind() const;  // `none` for an option that finds nothing
    double GetGradeBonusPer() const;
    double GetLevelMatDropPer(eItemType material) const;
};

}  // namespace game::PetAdventureStats
