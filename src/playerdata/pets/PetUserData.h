#pragma once

#include <array>
#include <list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Prelude.h"
#include "engine/base/BigInt.h"
#include "engine/base/DateTime.h"
#include "playerdata/growth/EquipmentUserData.h"

namespace game {

class UserDataEntity;
enum class eElemental : int;
enum class eGrade : int;
struct PetSpecData;
struct PetAdventureSpecData;
struct RewardData;

using PetSlots = std::array<int, 6>;  // ids of pets; 0 is empty

// One pet of the inventory. All stars of one pet and grade share an entry.
struct PetInfo {
    using DiceSets = std::array<int, 5>;
    using Dice = std::vector<DiceStatsUserData>;

    SAVED(PetInfo);
    FIELD(int, _petId) = 0;  // moves on with each star
    FIELD(int, _star) = 0;
    FIELD(int, _count) = 0;  // spare copies
    FIELD(int, _level) = 0;
    FIELD(bool, _isHave) = false;
    FIELD(DiceSets, _dicePresetIdxs){};  // which of the five sets each preset uses
    FIELD(Dice, _diceStats){};
    FIELD(Dice, _diceStats2){};
    FIELD(Dice, _diceStats3){};
    FIELD(Dice, _diceStats4){};
    FIELD(Dice, _diceStats5){};

    const PetSpecData* GetSpecData() const;
    const PetSpecData* GetNextSpecData() const;  // its next form; null after the last
    bool CanMerge() const;

    // What it brings to a fight, now and at its next level. Without a row all are 0.
    BigInt GetMaxHp() const;
    BigInt GetNextMaxHp() const;
    BigInt GetAtk() const;
    BigInt GetNextAtk() const;
    float GetAttackDistance() const;
    float GetSkillDistance() const;
    double GetSkillValue2(bool isLeader, const UserDataEntity* owner) const;  // he may be null
    static double GetSkillBonus(bool isLeader, const UserDataEntity& owner);  // in percent

    // Of the set that our own player's present preset uses. An empty line has no stat and is 0.
    const Dice& GetDiceStats() const;
    Dice& GetDiceStats();
    std::pair<std::string_view, double> GetDiceStatValue(int slotIdx) const;
    std::pair<std::string_view, double> GetDiceStatValue(int slotIdx, int level) const;
    int GetCurrentDiceIdx() const;
    void SetCurrentDiceIdx(int idx);
    void ResizeDice();  // each set gets the lines of the pet's form, and never loses any
    void UpgradeDiceOption(const PetSpecData& next);  // the lines become those of that form

    bool IsMaxLevel() const;
    bool IsEquiped() const;  // in our own player's present preset
};

struct PetEquipData {
    SAVED(PetEquipData);
    FIELD(PetSlots, _petIds){};
};

// The party of one adventure, which is named by its element and difficulty.
struct AdventurePetData {
    SAVED(AdventurePetData);
    FIELD(eElemental, _elemental){};
    FIELD(int, _difficulty) = 0;
    FIELD(PetSlots, _petIds){};
    FIELD(std::string, _endDateTime);  // empty while the party is at home

    int GetPetCount() const;
    bool CanStartAdventure() const;
    bool IsAdventuring() const;
    bool IsReceiveAdventureReward() const;

    const PetAdventureSpecData* GetSpecData() const;
    bool Holds(int petId) const;
    bool EquipPet(int petId, int slotIdx = -1);  // -1 is the first free one; false without room
    bool UnequipPet(int petId);

    float GetAdventureSynergyValue() const;  // by how many percent the party is back sooner
    TimeSpan GetDuration() const;
    TimeSpan GetRemainTime() const;                       // all of it while the party is at home
    std::string GetEndAdventureDateTimeToString() const;  // if it set off now

    std::vector<RewardData> GetSureRewards() const;             // with all bonuses
    std::vector<RewardData> GetAdventureResultRewards() const;  // and with what the pets find
};

// How many pets of one element a preset holds, and the lowest grade among them.
struct PetSynergyData {
    eElemental Elemental{};
    eGrade Grade{};
    int Count = 0;
};

// A player's pets. Entries are never removed and keep their address.
struct PetUserData {
    using Presets = std::array<PetEquipData, 5>;

    SAVED(PetUserData);
    FIELD(std::list<PetInfo>, _inventory);  // also pets that were only asked for
    FIELD(Presets, _equipPetData){};
    FIELD(std::list<AdventurePetData>, _adventurePetData);

    // Both answer null for an id without a row. The second adds the entry when there is none.
    const PetInfo* FindPet(int petId) const;
    PetInfo* GetPet(int petId);

    void AddPet(int petId, int count);
    std::vector<RewardData> AddPet(eGrade grade, int count);  // at random; a line for each pet

    // Only for our own player, since a star changes the pet's id in the arena's record too.
    void UpgradeStar(int petId);
    std::vector<RewardData> MergeAll();  // the best that became of each kind, best first

    int GetTotalLevel() const;
    double GetTotalBonus() const;  // in percent
    bool CanMergeAndNoti() const;  // also sets and clears the red dots
    static std::string MergeNotiPath(int petId);
    static std::string NewNotiPath(int petId);
    static void ClearNewNoti(int petId);

    // -1 is the present preset of our own player.
    const PetEquipData& GetPetEquipData(int presetIdx = -1) const;
    bool EquipPetData(int petId, int slotIdx, int presetIdx = -1);  // false if it is in there
    void UnequipPetData(int petId);
    PetSynergyData GetSynergyData(eElemental elemental) const;
    void CheckEquipedSamePet();  // empties the slots of a preset that hold one pet twice

    const AdventurePetData* FindPetAdventureData(eElemental elemental, int difficulty) const;
    const AdventurePetData* GetAdventurePetData(int petId) const;  // the party that it is in
    AdventurePetData& GetPetAdventureData(eElemental elemental, int difficulty);
    bool CanStartAdventure(eElemental elemental) const;
    bool IsAdventuring(eElemental elemental) const;
    bool CanReciveAdventureRewards(eElemental elemental) const;

private:
    void ReplacePetId(int oldId, int newId);
};

}  // namespace game
