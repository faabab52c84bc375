/*
 * Measures what the adventure trait of a pet adds to its trips. Prepare empties the trait and Give
 * puts it back, both on the pet's own table row. Show then sends the pet out alone and averages
 * the finds, so it measures whichever trait was set last.
 */
#include "core/rewards/RewardData.h"
#include "game/dev/worth/Purchase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/pets/PetUserData.h"
#include "tables/collection/PetTables.h"

namespace game {
namespace {

// The mean of many trips.
Yields MeasureTrips(const AdventurePetData& party) {
    constexpr int Trips = 2000;
    // The inverse of the duration gives trips per unit of time: a duration of 4 yields 0.25.
    Yields yields{{"trips", 1.0 / static_cast<double>(party.GetDuration().count())}};
    for (int trip = 0; trip < Trips; ++trip) {
        for (const RewardData& reward : party.GetAdventureResultRewards())
            yields["finds of " + std::string(ToName(reward._eItemType))] += reward._cnt / Trips;
    }
    return yields;
}

// Alone, on the first trip of its element.
AdventurePetData SendOut(const PetSpecData& pet) {
    AdventurePetData party;
    party._elemental = pet.elemental;
    party._difficulty = KxSpecData::GetPetAdventures(pet.elemental).front()->difficulty;
    party.EquipPet(pet.pet_id, 0);
    return party;
}

// Of the pets that he leads.
std::vector<Purchase> ListPetTraits() {
    std::vector<Purchase> traits;
    for (const int id : KxUserData::Mine().Pets().GetPetEquipData()._petIds) {
        const PetSpecData* pet = id ? KxSpecData::GetPet(id) : nullptr;
        if (!pet) continue;
        // It writes into the shared table row, so all who read this pet see the change.
        const auto set = [pet](const PetAdventureStats::Data& trait) {
            const_cast<PetSpecData*>(pet)->adventureStat = trait;
        };
        // Give keeps a copy of the trait from the time of listing, because Prepare wipes the
        // original.
        traits.push_back({.Name = pet->pet_key + "/" + ToText(id),
                          .Said = Promise::OfTexts("", pet->adventureStat.ToString()),
                          .Give = [=, trait = pet->adventureStat] { set(trait); },
                          .Prepare = [=] { set({}); },
                          .Show = [pet](int) { return MeasureTrips(SendOut(*pet)); }});
    }
    return traits;
}

const bool areTraitsSold = Purchases::Add("pet-trait", &ListPetTraits);

}  // namespace
}  // namespace game
