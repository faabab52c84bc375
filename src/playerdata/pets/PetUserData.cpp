/*
 * Looks after a player's pets: who is in the inventory, how many copies there are, and who stands
 * in which preset. FindPet and GetPet treat the stars of one pet and grade as one entry, and
 * GetPet adds a missing entry that is not owned yet. AddPet turns such an entry into an owned pet.
 * EquipPetData and UnequipPetData work on the presets and raise the event for the pet buffs.
 */
#include "playerdata/pets/PetUserData.h"

#include <cmath>

#include "core/KxEventHandler.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/Wallet.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/PetTables.h"

namespace game {

RECORD(PetInfo);
RECORD(PetEquipData);
RECORD(AdventurePetData);
RECORD(PetUserData);

// The star plays no part. An id without a row matches nothing, not even itself, so such slots are
// never taken for duplicates.
static bool IsSamePet(const PetSpecData* a, const PetSpecData* b) {
    return a && b && a->grade == b->grade && a->pet_key == b->pet_key;
}

const PetSpecData* PetInfo::GetSpecData() const { return KxSpecData::GetPet(_petId); }

const PetSpecData* PetInfo::GetNextSpecData() const {
    const PetSpecData* own = GetSpecData();
    const PetSpecData* next = own ? KxSpecData::GetPet(_petId + 1) : nullptr;
    // The forms of a pet have consecutive ids. The key tells whether the next id is still this pet
    // or already another.
    return next && next->pet_key == own->pet_key ? next : nullptr;
}

bool PetInfo::CanMerge() const {
    const PetSpecData* next = GetNextSpecData();
    // A need of 0 or less never merges; otherwise zero copies would be enough, and MergeAll would
    // not come to an end.
    return next && next->need_upgrade_count > 0 && _count >= next->need_upgrade_count;
}

bool PetInfo::IsMaxLevel() const {
    const PetSpecData* row = GetSpecData();
    // A pet without a row counts as fully grown, so nobody goes on levelling it.
    return !row || _level >= row->max_level;
}

bool PetInfo::IsEquiped() const {
    return std::ranges::count(KxUserData::Mine().Pets().GetPetEquipData()._petIds, _petId) > 0;
}

const PetInfo* PetUserData::FindPet(int petId) const {
    const PetSpecData* row = KxSpecData::GetPet(petId);
    if (!row) return nullptr;
    for (const PetInfo& pet : _inventory) {
        // A row with stars finds the entry at whatever star it has now, so its _petId may differ
        // from the id asked for. A row without stars needs the exact id.
        if (row->star > 0 ? IsSamePet(pet.GetSpecData(), row) : pet._petId == petId) return &pet;
    }
    return nullptr;
}

PetInfo* PetUserData::GetPet(int petId) {
    if (const PetInfo* pet = FindPet(petId)) return const_cast<PetInfo*>(pet);
    const PetSpecData* row = KxSpecData::GetPet(petId);
    // A new entry starts at the first star: id 1003 with star 3 leads back to 1003 + 1 - 3 = 1001.
    if (row && row->star > 1) row = KxSpecData::GetPet(petId + 1 - row->star);
    if (!row) return nullptr;
    PetInfo& added = _inventory.emplace_back();
    added._petId = row->pet_id;
    added.ResizeDice();
    return &added;
}

// A count of 0 does nothing, not even add an entry. A negative count takes copies from an owned
// pet and is ignored for one that is not owned.
void PetUserData::AddPet(int petId, int count) {
    PetInfo* pet = count == 0 ? nullptr : GetPet(petId);
    if (!pet) return;
    const bool isFirst = !pet->_isHave;
    if (isFirst) {
        if (count < 0) return;
        pet->_isHave = true;
        pet->_level = 1;
        pet->_star = pet->GetSpecData()->star;
        // Other players' pets, and our own while they are still loading, must not set red dots or
        // refresh the buffs.
        if (KxUserData::IsLoaded() && this == &KxUserData::Mine().Pets()) {
            KxNoti::SetNoti(NewNotiPath(pet->_petId));
            KxEventHandler::CallPetBuffStatsRefresh();  // its level counts for all
        }
    }
    AddCopies(pet->_count, count, isFirst);
    Wallet::Changed(eItemType::pet_char)();
}

std::vector<RewardData> PetUserData::AddPet(eGrade grade, int count) {
    constexpr int MostDraws = 100'000;  // a count may come from outside
    const auto& rows = KxSpecData::GetPets(grade);
    std::vector<RewardData> lines;
    // Each draw is independent, so one pet can come several times; it then raises the count of its
    // line. A count of 0 or less, or a grade without pets, gives an empty list.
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
    for (const PetInfo& pet : _inventory) {
        if (pet.GetSpecData()) AddTo(total, pet._level);
    }
    return total;
}

double PetUserData::GetTotalBonus() const {
    const OptionSpecData* bonus = KxSpecData::GetOption("pet_property_bonus");
    if (!bonus || bonus->value_0 <= 0) return 0;
    // Only full steps count: 257 levels with a step of 50 and 2 percent each give 5 * 2 = 10. The
    // check above keeps the step from being 0.
    return std::trunc(GetTotalLevel() / bonus->value_0) * bonus->value_1;
}

std::string PetUserData::NewNotiPath(int petId) { return "btn_pet/cell_pet_new_" + ToText(petId); }

void PetUserData::ClearNewNoti(int petId) { KxNoti::ClearNoti(NewNotiPath(petId)); }

const PetEquipData& PetUserData::GetPetEquipData(int presetIdx) const {
    return _equipPetData.at(ResolvePreset(presetIdx));
}

// The pet takes the slot even if another stands there. A slot outside the six throws, as at()
// checks the range.
bool PetUserData::EquipPetData(int petId, int slotIdx, int presetIdx) {
    PetSlots& slots = _equipPetData.at(ResolvePreset(presetIdx))._petIds;
    if (std::ranges::count(slots, petId) > 0) return false;
    slots.at(slotIdx) = petId;
    KxEventHandler::CallPetBuffStatsRefresh();
    return true;
}

void PetUserData::UnequipPetData(int petId) {
    std::ranges::replace(_equipPetData.at(ResolvePreset(ActivePreset))._petIds, petId, 0);
    KxEventHandler::CallPetBuffStatsRefresh();
}

PetSynergyData PetUserData::GetSynergyData(eElemental elemental) const {
    // The grade starts at a high value for the minimum below to work. With a Count of 0 it is
    // still that start value and says nothing about a pet.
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
        // The comparison needs this copy. In the live slots the first duplicate would already be 0
        // when the second is checked, and the second would stay. So 7, 7, 9 becomes 0, 0, 9.
        const PetSlots before = preset._petIds;
        for (int& petId : preset._petIds) {
            const auto isSame = [row = KxSpecData::GetPet(petId)](int other) {
                return IsSamePet(row, KxSpecData::GetPet(other));
            };
            if (std::ranges::count_if(before, isSame) > 1) petId = 0;
        }
    }
}

}  // namespace game
