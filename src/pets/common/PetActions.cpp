/*
 * Carries out two player actions: one more level for a pet, and merging all pets that can be
 * merged. Do checks nothing itself, so Obstacle and Prices must have been asked before. Both end
 * by announcing that the bonuses of pets need a refresh.
 */
#include "pets/common/PetActions.h"

#include <cmath>

#include "pets/common/PetPage.h"
#include "playerdata/collection/CostumeBonus.h"

namespace game {

eItemType TreatOf(eElemental element) {
    switch (element) {
        case eElemental::fire:
            return eItemType::pet_levelup_mat_fire;
        case eElemental::water:
            return eItemType::pet_levelup_mat_water;
        case eElemental::grass:
            return eItemType::pet_levelup_mat_grass;
        default:
            return eItemType::none;
    }
}

std::string_view LevelUpPet::Obstacle() const {
    // Must come first: Prices is empty at the top level too, and the player would get Silent
    // instead of this text.
    if (_pet->IsMaxLevel()) return "altar_max_level_desc";
    return Prices().empty() ? Silent : "";
}

std::vector<Price> LevelUpPet::Prices() const {
    const PetSpecData* row = _pet->GetSpecData();
    const PetLevelSpecData* step =
        row ? KxSpecData::GetPetLevel(_pet->_level, row->grade) : nullptr;
    if (!step || _pet->IsMaxLevel()) return {};
    // The bonus is the share still to pay, and 0 means no bonus and the full price. At 90, a need
    // of 33 gives 29.7 and costs 30.
    const double percent = CostumeBonus(KxUserData::Mine(), eCostumeBonus::PetLevelPrice);
    return {{TreatOf(row->elemental),
             std::round(step->need_count * (percent == 0 ? 1 : percent / 100))}};
}

void LevelUpPet::Do() {
    ++_pet->_level;
    KxEventHandler::CallPetBuffStatsRefresh();
}

std::string_view MergeAllPets::Obstacle() const {
    return std::ranges::any_of(MyPets()._inventory, &PetInfo::CanMerge)
               ? ""
               : "popup_pet_cannot_merge_all";
}

void MergeAllPets::Do() {
    _report = MyPets().MergeAll();
    KxEventHandler::CallPetBuffStatsRefresh();
}

}  // namespace game
