// The parties of the adventures: who goes, for how long, and what they bring home.

#include <cmath>

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "engine/base/Random.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/common/Search.h"
#include "playerdata/pets/PetUserData.h"
#include "tables/collection/PetTables.h"

namespace game {

// Ids without a row are left out, so callers can use each pointer without a check. The result may
// be shorter than GetPetCount, which looks at the ids alone.
static std::vector<const PetSpecData*> MembersOf(const AdventurePetData& party) {
    std::vector<const PetSpecData*> members;
    for (const int petId : party._petIds) {
        if (const PetSpecData* row = KxSpecData::GetPet(petId)) members.push_back(row);
    }
    return members;
}

int AdventurePetData::GetPetCount() const {
    return static_cast<int>(std::ranges::count_if(_petIds, [](int petId) { return petId > 0; }));
}

bool AdventurePetData::CanStartAdventure() const {
    return _endDateTime.empty() && GetPetCount() > 0;
}

// The end time gives three states: empty is at home, later than now is under way, and reached is
// waiting for the reward. An end equal to now counts as reached, so the last two never overlap.
bool AdventurePetData::IsAdventuring() const {
    return !_endDateTime.empty() && ToDateTime(_endDateTime) > KxTimer::GetTime();
}

bool AdventurePetData::IsReceiveAdventureReward() const {
    return !_endDateTime.empty() && !IsAdventuring();
}

const PetAdventureSpecData* AdventurePetData::GetSpecData() const {
    return KxSpecData::GetPetAdventure(_elemental, _difficulty);
}

bool AdventurePetData::Holds(int petId) const { return std::ranges::count(_petIds, petId) > 0; }

// A pet that is already in the party stays in its slot, whatever slotIdx says, and the answer is
// true. A slot that is named outright loses the pet it held.
bool AdventurePetData::EquipPet(int petId, int slotIdx) {
    if (Holds(petId)) return true;
    if (slotIdx == -1) {
        const auto free = std::ranges::find_if(_petIds, [](int id) { return id <= 0; });
        // With all six slots taken this gives 6, which the range check below turns down.
        slotIdx = static_cast<int>(free - _petIds.begin());
    }
    if (slotIdx < 0 || slotIdx >= std::ssize(_petIds)) return false;
    _petIds[slotIdx] = petId;
    return true;
}

// The event goes out even when the pet was not in the party; only the answer tells the two cases
// apart.
bool AdventurePetData::UnequipPet(int petId) {
    const auto slot = std::ranges::find(_petIds, petId);
    if (slot != _petIds.end()) *slot = 0;
    KxEventHandler::CallRefreshPetAdventureUI();
    return slot != _petIds.end();
}

float AdventurePetData::GetAdventureSynergyValue() const {
    constexpr double MostBonus = 90;
    double saved = 0;
    double bonus = CostumeBonus(KxUserData::Mine(), eCostumeBonus::AdventureTime);
    for (const PetSpecData* pet : MembersOf(*this)) {
        saved += pet->GetTimeDownBonus();
        bonus += pet->adventureStat.GetGradeBonusPer();
    }
    return static_cast<float>(std::nearbyint((100 + std::min(bonus, MostBonus)) * saved / 10) / 10);
}

TimeSpan AdventurePetData::GetDuration() const {
    const PetAdventureSpecData* row = GetSpecData();
    if (!row) return {};
    // Savings above 100 percent would make the time negative, so the share stops at 0. With 25
    // percent saved, 60 minutes become 0.75 * 60 * 60 = 2700 seconds.
    const float share = std::max(0.0F, 1 - GetAdventureSynergyValue() * 0.01F);
    return TimeSpan(static_cast<std::int64_t>(share * static_cast<float>(row->time_minute) * 60));
}

TimeSpan AdventurePetData::GetRemainTime() const {
    if (_endDateTime.empty()) return GetDuration();
    // A party that is back has 0 left, not a negative time.
    return std::max(TimeSpan(0), ToDateTime(_endDateTime) - KxTimer::GetTime());
}

// Only works out the text from the present party and clock and stores nothing. The members must be
// in their slots before, as they shorten the time.
std::string AdventurePetData::GetEndAdventureDateTimeToString() const {
    return ToDateString(KxTimer::GetTime() + GetDuration());
}

// Copies the basic rewards of the row and raises only the three level-up materials; other kinds
// keep their count. Without a row the list is empty.
std::vector<RewardData> AdventurePetData::GetSureRewards() const {
    using enum eItemType;
    const PetAdventureSpecData* row = GetSpecData();
    std::vector<RewardData> rewards = row ? row->GetBasicRewards() : std::vector<RewardData>();
    for (RewardData& reward : rewards) {
        const eItemType kind = reward._eItemType;
        if (kind != pet_levelup_mat_fire && kind != pet_levelup_mat_water &&
            kind != pet_levelup_mat_grass)
            continue;
        double percent = CostumeBonus(KxUserData::Mine(), eCostumeBonus::AdventureTreats, 100);
        for (const PetSpecData* pet : MembersOf(*this))
            percent += pet->adventureStat.GetLevelMatDropPer(kind);
        // Fractions are dropped: 15 at 130 percent are 19.5 and give 19.
        reward._cnt = std::trunc(reward._cnt * percent / 100);
    }
    return rewards;
}

// Each call rolls anew for every member, so two calls for one party can differ. What the pets find
// is added after the bonuses of GetSureRewards and is not raised by them.
std::vector<RewardData> AdventurePetData::GetAdventureResultRewards() const {
    std::vector<RewardData> rewards = GetSureRewards();
    for (const PetSpecData* pet : MembersOf(*this)) {
        const PetAdventureStats::Data& option = pet->adventureStat;
        const eItemType kind = option.GetDropKind();
        if (kind == eItemType::none) continue;
        // value1 is the chance in percent and value2 the amount: at 25, a roll of 30 finds nothing
        // and a roll of 20 does.
        if (Random::Range(0.0F, 100.0F) > static_cast<float>(option.value1)) continue;
        // A find of a kind that is already listed joins that line, so two pets with the same find
        // do not make two lines.
        if (RewardData* line = FindBy(rewards, &RewardData::_eItemType, kind)) {
            line->_cnt += option.value2;
        } else if (auto find = Utils::ReplaceRewardData(ToName(kind), option.value2)) {
            rewards.push_back(std::move(*find));
        }
    }
    return rewards;
}

const AdventurePetData* PetUserData::FindPetAdventureData(eElemental elemental,
                                                          int difficulty) const {
    for (const AdventurePetData& party : _adventurePetData) {
        if (party._elemental == elemental && party._difficulty == difficulty) return &party;
    }
    return nullptr;
}

const AdventurePetData* PetUserData::GetAdventurePetData(int petId) const {
    for (const AdventurePetData& party : _adventurePetData) {
        // A party whose element and difficulty have no row is passed over, so the caller can rely
        // on GetSpecData of the answer.
        if (party.Holds(petId) && party.GetSpecData()) return &party;
    }
    return nullptr;
}

// Adds an empty party when there is none yet. The list keeps its elements in place, so references
// handed out earlier stay valid.
AdventurePetData& PetUserData::GetPetAdventureData(eElemental elemental, int difficulty) {
    if (const AdventurePetData* party = FindPetAdventureData(elemental, difficulty))
        return const_cast<AdventurePetData&>(*party);
    AdventurePetData& added = _adventurePetData.emplace_back();
    added._elemental = elemental;
    added._difficulty = difficulty;
    return added;
}

// Asks the given question of the parties of one element, whatever their difficulty; one yes is
// enough.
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
