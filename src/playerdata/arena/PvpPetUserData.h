#pragma once

#include <array>

#include "Prelude.h"
#include "playerdata/arena/PVPUserData.h"

namespace game {

enum class ePvpPetTier : int;
struct PetInfo;
struct PetUserData;

// A team for the pet arena. It holds no pet twice.
struct PvpPetPresetData {
    static constexpr int SlotCount = 6;
    using Slots = std::array<int, SlotCount>;

    SAVED(PvpPetPresetData);
    FIELD(int, _leaderId) = 0;
    FIELD(Slots, _petIds){};  // 0 is empty

    // Both tell whether anything changed. Who takes the leader's slot becomes the leader.
    bool EquipPet(int petId, int slot);
    bool UnEquipPet(int petId);

    bool IsEquipedPet(int petId) const;
    bool IsSameKeyPet(int petId, int slot) const;  // another slot holds a form of this pet
    int CheckEquipedPetCount() const;
    std::array<const PetInfo*, SlotCount> GetPetUserData(const PetUserData& pets) const;
    std::array<int, 3> GetSynergyCount(const PetUserData& pets) const;  // fire, water, grass
};

// The pet arena.
struct PvpPetUserData {
    using Presets = std::array<PvpPetPresetData, 5>;

    SAVED(PvpPetUserData);
    FIELD(PvpHistory, _pvpResultList);
    FIELD(int, _enterCnt) = 0;
    FIELD(int, _dailyEnterCnt) = 0;
    FIELD(int, _score) = 0;
    FIELD(ePvpPetTier, _lastRewardTier){};
    FIELD(int, _curPresetIdx) = 0;
    FIELD(Presets, _presetData){};

    PvpPetPresetData& GetPresetData(int presetIdx = -1);  // -1 is the chosen one
};

}  // namespace game
