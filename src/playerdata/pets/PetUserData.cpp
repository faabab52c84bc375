#include "playerdata/pets/PetUserData.h"

#include <cmath>

#include "core/clock/KxTimer.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/Wallet.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

RECORD(PetInfo);
RECORD(PetEquipData);
RECORD(AdventurePetData);
RECORD(PetUserData);

constexpr PetInfo::Dice PetInfo::*DiceSetFields[] = {&PetInfo::_diceStats, &PetInfo::_diceStats2,
                                                     &PetInfo::_diceStats3, &PetInfo::_diceStats4,
                                                     &PetInfo::_diceStats5};

static bool IsSamePet(const PetSpecData* a, const PetSpecData* b) {
    return a && b && a->grade == b->grade && a->pet_key == b->pet_key;
}

const PetSpecData* PetInfo::GetSpecData() const { return KxSpecData::GetPet(_petId); }

const PetSpecData* PetInfo::GetNextSpecData() const {
    const PetSpecData* own = GetSpecData();
    const PetSpecData* next = own ? KxSpecData::GetPet(_petId + 1) : nullptr;
    return next && next->pet_key == own->pet_key ? next : nullptr;
}

bool PetInfo::CanMerge() const {
    const PetSpecData* next = GetNextSpecData();
    return next && _count >= next->need_upgrade_count;
}

const PetInfo::Dice& PetInfo::GetDiceStats() const {
    const int set = _dicePresetIdxs.at(ResolvePreset(ActivePreset));
    return this->*DiceSetFields[set >= 0 && set < std::ssize(DiceSetFields) ? set : 0];
}

std::pair<std::string_view, double> PetInfo::GetDiceStatValue(int slotIdx) const {
    const Dice& lines = GetDiceStats();
    if (slotIdx < 0 || slotIdx >= std::ssize(lines)) return {};
    const DiceOptionSpecData* row = KxSpecData::GetDiceOption(lines[slotIdx]._id);
    if (!row) return {};
    return {lines[slotIdx]._stat, row->stat_min + row->stat_unit * static_cast<float>(_level)};
}

int AdventurePetData::GetPetCount() const {
    return static_cast<int>(std::ranges::count_if(_petIds, [](int petId) { return petId > 0; }));
}

bool AdventurePetData::CanStartAdventure() const {
    return _endDateTime.empty() && GetPetCount() > 0;
}

bool AdventurePetData::IsAdventuring() const {
    return !_endDateTime.empty() && ToDateTime(_endDateTime) > KxTimer::GetTime();
}

bool AdventurePetData::IsReceiveAdventureReward() const {
    return !_endDateTime.empty() && !IsAdventuring();
}

const PetInfo* PetUserData::FindPet(int petId) const {
    const PetSpecData* row = KxSpecData::GetPet(petId);
    if (!row) return nullptr;
    for (const PetInfo& pet : _inventory) {
        if (row->star > 0 ? IsSamePet(pet.GetSpecData(), row) : pet._petId == petId) return &pet;
    }
    return nullptr;
}

PetInfo* PetUserData::GetPet(int petId) {
    if (const PetInfo* pet = FindPet(petId)) return const_cast<PetInfo*>(pet);
    const PetSpecData* row = KxSpecData::GetPet(petId);
    if (row && row->star > 1) row = KxSpecData::GetPet(petId + 1 - row->star);
    if (!row) return nullptr;
    PetInfo& added = _inventory.emplace_back();
    added._petId = row->pet_id;
    for (const auto set : DiceSetFields) (added.*set).resize(row->dice_slot_count);
    return &added;
}

void PetUserData::AddPet(int petId, int count) {
    PetInfo* pet = count == 0 ? nullptr : GetPet(petId);
    if (!pet) return;
    const bool isFirst = !pet->_isHave;
    if (isFirst) {
        if (count < 0) return;
        pet->_isHave = true;
        pet->_level = 1;
        pet->_star = pet->GetSpecData()->star;
    }
    AddCopies(pet->_count, count, isFirst);
    Wallet::Changed(eItemType::pet_char)();
}

std::vector<RewardData> PetUserData::AddPet(eGrade grade, int count) {
    constexpr int MostDraws = 100'000;  // a count may come from outside
    const auto& rows = KxSpecData::GetPets(grade);
    std::vector<RewardData> lines;
    for (int draw = 0; draw < std::min(count, MostDraws) && !rows.empty(); ++draw) {
        const int petId = rows[Random::Range(0, static_cast<int>(rows.size()))]->pet_id;
        AddPet(petId, 1);
        if (RewardData* line = FindBy(lines, &RewardData::_id, petId)) {
            ++line->_cnt;
        } else if (auto first =
                       Utils::ReplaceRewardData(Utils::GetPetCharItemTypeToString(petId), 1)) {
            lines.push_back(std::move(*first));
        }
    }
    return lines;
}

int PetUserData::GetTotalLevel() const {
    int total = 0;
    for (const PetInfo& pet : _inventory) AddTo(total, pet._level);
    return total;
}

double PetUserData::GetTotalBonus() const {
    const OptionSpecData* bonus = KxSpecData::GetOption("pet_property_bonus");
    if (!bonus || bonus->value_0 <= 0) return 0;
    return std::trunc(GetTotalLevel() / bonus->value_0) * bonus->value_1;
}

bool PetUserData::CanMergeAndNoti() const {
    bool canAny = false;
    for (const PetInfo& pet : _inventory) {
        if (!pet.GetNextSpecData()) continue;
        const std::string path = "btn_pet/tab1/merge/cell_pet_levelup_" + ToText(pet._petId);
        pet.CanMerge() ? KxNoti::SetNoti(path) : KxNoti::ClearNoti(path);
        canAny = canAny || pet.CanMerge();
    }
    return canAny;
}

const PetEquipData& PetUserData::GetPetEquipData(int presetIdx) const {
    return _equipPetData.at(ResolvePreset(presetIdx));
}

PetSynergyData PetUserData::GetSynergyData(eElemental elemental) const {
    PetSynergyData synergy{elemental, eGrade::sss_10, 0};
    for (const int petId : GetPetEquipData()._petIds) {
        const PetSpecData* row = KxSpecData::GetPet(petId);
        if (!row || row->elemental != elemental) continue;
        ++synergy.Count;
        synergy.Grade = std::min(synergy.Grade, row->grade);
    }
    return synergy;
}

void PetUserData::CheckEquipedSamePet() {
    for (PetEquipData& preset : _equipPetData) {
        const PetSlots before = preset._petIds;
        for (int& petId : preset._petIds) {
            const auto isSame = [row = KxSpecData::GetPet(petId)](int other) {
                return IsSamePet(row, KxSpecData::GetPet(other));
            };
            if (std::ranges::count_if(before, isSame) > 1) petId = 0;
        }
    }
}

AdventurePetData& PetUserData::GetPetAdventureData(eElemental elemental, int difficulty) {
    for (AdventurePetData& party : _adventurePetData) {
        if (party._elemental == elemental && party._difficulty == difficulty) return party;
    }
    AdventurePetData& added = _adventurePetData.emplace_back();
    added._elemental = elemental;
    added._difficulty = difficulty;
    return added;
}

static bool IsAnyParty(const PetUserData& pets, eElemental elemental,
                       bool (AdventurePetData::*isSo)() const) {
    return std::ranges::any_of(pets._adventurePetData, [&](const AdventurePetData& party) {
        return party._elemental == elemental && (party.*isSo)();
    });
}

bool PetUserData::CanStartAdventure(eElemental elemental) const {
    return IsAnyParty(*this, elemental, &AdventurePetData::CanStartAdventure);
}

bool PetUserData::IsAdventuring(eElemental elemental) const {
    return IsAnyParty(*this, elemental, &AdventurePetData::IsAdventuring);
}

bool PetUserData::CanReciveAdventureRewards(eElemental elemental) const {
    return IsAnyParty(*this, elemental, &AdventurePetData::IsReceiveAdventureReward);
}

}  // namespace game
