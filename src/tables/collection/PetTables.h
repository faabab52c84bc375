#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/Grade.h"
#include "core/enums/ItemType.h"
#include "core/enums/PetEnums.h"
#include "engine/base/BigInt.h"
#include "engine/data/RowList.h"
#include "tables/OptionLists.h"
#include "tables/collection/PetAdventureStats.h"

namespace game {

struct PetAnimData;
struct RewardData;

// A row of the table "Pet": one form of a pet. Its next form has the next id and the same key.
struct PetSpecData {
    DESCRIBE(PetSpecData);
    FIELD(int, pet_id) = 0;
    FIELD(std::string, pet_key);  // the key of its name, and the name of its figure
    FIELD(eGrade, grade){};
    FIELD(eElemental, elemental){};
    FIELD(int, star) = 0;
    FIELD(int, need_upgrade_count) = 0;
    FIELD(int, max_level) = 0;
    FIELD(std::uint8_t, dice_slot_count) = 0;
    FIELD(int, dice_option_id) = 0;
    FIELD(std::string, adventure_stat_type);  // read through `adventureStat`, like the next two
    FIELD(std::string, adventure_stat_value1);
    FIELD(std::string, adventure_stat_value2);
    FIELD(BigInt, hp);           // at level 0
    FIELD(double, hp_unit) = 0;  // more for each level
    FIELD(BigInt, atk);
    FIELD(double, atk_unit) = 0;
    FIELD(float, atk_speed) = 0.1F;
    FIELD(ePetTarget, atk_target, eRule::Exact){};
    FIELD(float, atk_distance) = 0;
    FIELD(std::int16_t, is_change_target) = 0;
    FIELD(int, start_mp) = 0;
    FIELD(int, need_mp) = 0;
    FIELD(ePetSkill, skill_type){};
    FIELD(ePetTarget, skill_target, eRule::Exact){};
    FIELD(double, skill_value1) = 0;
    FIELD(double, skill_value2) = 0;
    FIELD(float, skill_distance) = 0;
    FIELD(float, skill_range) = 0;
    FIELD(float, skill_size) = 0;

    PetAdventureStats::Data adventureStat;

    std::string GetName() const;
    const PetAnimData& GetAnimData() const;
    float GetTimeDownBonus() const;
    bool IsChangeTarget() const { return is_change_target == 1; }
    bool IsWeakElemental(eElemental targetElemental) const;  // the target is weak against this pet
};

// A row of the table "PetLevel": what the step up from a level costs.
struct PetLevelSpecData {
    DESCRIBE(PetLevelSpecData);
    FIELD(int, rNo) = 0;
    FIELD(eGrade, grade){};
    FIELD(int, level) = 0;
    FIELD(double, need_count) = 0;
};

// A row of the table "PetSynergy": the hero's bonus for enough pets of one element and grade.
struct PetSynergySpecData {
    DESCRIBE(PetSynergySpecData);
    FIELD(int, rNo) = 0;
    FIELD(eGrade, grade){};
    FIELD(eElemental, elemental){};
    FIELD(int, need_cnt) = 0;
    FIELD(ePetSynergy, synergy_type, eRule::Exact){};
    FIELD(std::string, synergy_sub_type);  // the key of the stat
    FIELD(double, synergy_value1) = 0;
    FIELD(double, synergy_value2) = 0;
};

// A row of the table "PetAdventure".
struct PetAdventureSpecData {
    DESCRIBE(PetAdventureSpecData);
    FIELD(eElemental, elemental){};
    FIELD(std::string, name_key);
    FIELD(int, difficulty) = 0;
    FIELD(int, time_minute) = 0;
    FIELD(eGrade, need_pet_grade, eRule::Exact){};
    FIELD(int, unlock_stage) = 0;
    FIELD(std::string, reward_type_01);
    FIELD(int, reward_count_01) = 0;
    FIELD(std::string, reward_type_02);
    FIELD(int, reward_count_02) = 0;
    FIELD(std::string, reward_type_03);
    FIELD(int, reward_count_03) = 0;
    FIELD(std::string, reward_type_04);
    FIELD(int, reward_count_04) = 0;

    std::vector<RewardData> GetBasicRewards() const;  // the same for any number of pets
};

namespace KxSpecData {

const PetSpecData* GetPet(int petId);
const std::vector<PetSpecData>& GetPets();
const RowList<PetSpecData>& GetPets(eGrade grade);
const PetLevelSpecData* GetPetLevel(int level, eGrade grade);

// Those that need the fewest pets come first.
const RowList<PetSynergySpecData>& GetPetSynergy(eElemental elemental, eGrade grade);

const PetAdventureSpecData* GetPetAdventure(eElemental elemental, int difficulty);
const std::vector<PetAdventureSpecData>& GetPetAdventureAll();
const RowList<PetAdventureSpecData>& GetPetAdventures(eElemental elemental);  // easiest first

float GetPetAdventureSaveTimeBonusPet(eGrade grade, int star);  // in percent
BoostTicketInfo GetBoostTicketInfo(eItemType itemType);  // `none` and 0 for what is no ticket

}  // namespace KxSpecData
}  // namespace game
