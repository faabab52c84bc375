/*
 * Keeps the tables for pets, their level costs, team synergies and adventures, with an index for
 * each way they are looked up. While the pets are read, the text columns of the adventure option
 * are turned into adventureStat, which other code uses in their place. Time bonuses and boost
 * tickets come from the option lists instead, and are found by walking through them.
 */
#include "tables/collection/PetTables.h"

#include <utility>

#include "core/text/Extensions.h"
#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "tables/RewardColumns.h"

namespace game {

// The values of an option count only when its kind is known.
static void ReadAdventureStats(std::vector<PetSpecData>& rows) {
    for (PetSpecData& pet : rows) {
        PetAdventureStats::Data& stat = pet.adventureStat;
        // A pet without an option keeps the defaults, kind none and both values 0.
        if (pet.adventure_stat_type.empty()) continue;
        if (!ReadCell(pet.adventure_stat_type, eRule::Strict, stat.statType)) continue;
        if (!ReadCell(pet.adventure_stat_value1, eRule::Plain, stat.value1) ||
            !ReadCell(pet.adventure_stat_value2, eRule::Plain, stat.value2)) {
            // The distance from the first row counts from 0, so 1 is added and the first row is
            // reported as row 1.
            throw DataError(
                Format("row {0}, an adventure_stat_value is no number", &pet - rows.data() + 1));
        }
    }
}

static const Table<PetSpecData> pets("Pet", &ReadAdventureStats);
static const RowsBy petIds(pets, &PetSpecData::pet_id);
static const RowsBy petGrades(pets, &PetSpecData::grade);

static const Table<PetLevelSpecData> levels("PetLevel");
// The key holds the grade before the level, while GetPetLevel takes them the other way round.
static const RowsBy gradeLevels(levels, [](const PetLevelSpecData& row) {
    return std::pair(row.grade, row.level);
});

static const Table<PetSynergySpecData> synergies("PetSynergy");
// Within one element and grade the rows are ordered by need_cnt, which gives GetPetSynergy its
// order.
static const RowsBy teams(
    synergies, [](const PetSynergySpecData& row) { return std::pair(row.elemental, row.grade); },
    &PetSynergySpecData::need_cnt);

static const Table<PetAdventureSpecData> adventures("PetAdventure");
static const RowsBy elements(adventures, &PetAdventureSpecData::elemental,
                             &PetAdventureSpecData::difficulty);

std::string PetSpecData::GetName() const { return ToLocalizedString(pet_key); }

float PetSpecData::GetTimeDownBonus() const {
    return KxSpecData::GetPetAdventureSaveTimeBonusPet(grade, star);
}

// The elements stand in a ring, in which each beats the one before it.
bool PetSpecData::IsWeakElemental(eElemental targetElemental) const {
    // The element after the pet's own is the one that beats it. The ring closes from grass to
    // fire, a step that adding 1 cannot make, so it is tested apart: for a grass pet, fire counts
    // as next and is not weak.
    const bool isNext = static_cast<int>(targetElemental) == static_cast<int>(elemental) + 1 ||
                        (elemental == eElemental::grass && targetElemental == eElemental::fire);
    return targetElemental != elemental && !isNext;
}

std::vector<RewardData> PetAdventureSpecData::GetBasicRewards() const {
    return MakeRewards({{reward_type_01, reward_count_01},
                        {reward_type_02, reward_count_02},
                        {reward_type_03, reward_count_03},
                        {reward_type_04, reward_count_04}});
}

const PetSpecData* KxSpecData::GetPet(int petId) { return petIds.First(petId); }

const std::vector<PetSpecData>& KxSpecData::GetPets() { return pets.All(); }

const RowList<PetSpecData>& KxSpecData::GetPets(eGrade grade) { return petGrades.All(grade); }

const PetLevelSpecData* KxSpecData::GetPetLevel(int level, eGrade grade) {
    return gradeLevels.First({grade, level});
}

const RowList<PetSynergySpecData>& KxSpecData::GetPetSynergy(eElemental elemental, eGrade grade) {
    return teams.All({elemental, grade});
}

const PetAdventureSpecData* KxSpecData::GetPetAdventure(eElemental elemental, int difficulty) {
    // The difficulty is compared by value and not used as a position, so gaps in the difficulties
    // do no harm.
    return FirstRow(elements.All(elemental),
                    [&](const PetAdventureSpecData& row) { return row.difficulty == difficulty; });
}

const std::vector<PetAdventureSpecData>& KxSpecData::GetPetAdventureAll() {
    return adventures.All();
}

const RowList<PetAdventureSpecData>& KxSpecData::GetPetAdventures(eElemental elemental) {
    return elements.All(elemental);
}

// From `sss` on each star counts as a grade more.
float KxSpecData::GetPetAdventureSaveTimeBonusPet(eGrade grade, int star) {
    // An sss pet with 2 stars looks for the entry two steps above sss, while a pet below sss uses
    // its bare grade whatever its stars. The sum may pass the named grades, so the comparison is
    // made on numbers.
    const int step = static_cast<int>(grade) + (grade >= eGrade::sss ? star : 0);
    for (const PetAdventureTimeDownBonus& bonus : GetOptionLists()._petAdventureTimeDownBonusList) {
        if (static_cast<int>(bonus.Grade) == step) return bonus.Per;
    }
    // Only an exact step counts. A step without an entry gets no bonus, not that of the nearest
    // lower one.
    return 0;
}

BoostTicketInfo KxSpecData::GetBoostTicketInfo(eItemType itemType) {
    for (const BoostTicketInfo& ticket : GetOptionLists()._boostTicketInfoList) {
        if (ticket.Type == itemType) return ticket;
    }
    return {};
}

}  // namespace game
