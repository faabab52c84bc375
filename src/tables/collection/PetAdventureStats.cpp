/*
 * Interprets the one adventure option of a pet, whose kind decides what its two values mean. Each
 * getter answers for the kinds it knows and gives none or 0 for the others, so a caller can ask
 * without checking the kind first.
 */
#include "tables/collection/PetAdventureStats.h"

#include "core/text/Extensions.h"

namespace game::PetAdventureStats {

using enum StatType;

std::string Data::ToString() const {
    if (statType == none) return ToLocalizedString("pet_adventure_none");
    // The name of the enum member is the text key, so renaming a member also changes which text is
    // looked up.
    return ToLocalizedStringFormat(engine::ToName(statType), value1, value2);
}

eItemType Data::GetDropKind() const {
    switch (statType) {
        case pet_adventrue_drop_gem:
            return eItemType::gem;
        case pet_adventrue_drop_fire_level_mat:
            return eItemType::pet_levelup_mat_fire;
        case pet_adventrue_drop_water_level_mat:
            return eItemType::pet_levelup_mat_water;
        case pet_adventrue_drop_grass_level_mat:
            return eItemType::pet_levelup_mat_grass;
        case pet_adventrue_drop_boost_ticket_1:
            return eItemType::boost_ticket_1;
        case pet_adventrue_drop_boost_ticket_2:
            return eItemType::boost_ticket_2;
        case pet_adventrue_drop_boost_ticket_3:
            return eItemType::boost_ticket_3;
        case pet_adventrue_drop_pet_summon_ticket:
            return eItemType::pet_summon_ticket;
        default:
            return eItemType::none;
    }
}

double Data::GetGradeBonusPer() const {
    // Other kinds keep something else in value1, such as the chance of a drop, which must not
    // count as a grade bonus.
    return statType == pet_adventure_grade_bonus_per ? value1 : 0;
}

// The bonus holds only for the material of its own element: a fire option with value1 20 gives 20
// for pet_levelup_mat_fire and 0 for pet_levelup_mat_water.
double Data::GetLevelMatDropPer(eItemType material) const {
    switch (statType) {
        case pet_adventrue_fire_level_mat_drop_per:
            return material == eItemType::pet_levelup_mat_fire ? value1 : 0;
        case pet_adventrue_water_level_mat_drop_per:
            return material == eItemType::pet_levelup_mat_water ? value1 : 0;
        case pet_adventrue_grass_level_mat_drop_per:
            return material == eItemType::pet_levelup_mat_grass ? value1 : 0;
        default:
            return 0;
    }
}

}  // namespace game::PetAdventureStats
