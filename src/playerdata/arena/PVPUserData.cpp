/*
 * Maintains the arenas' battle history and the hero arena's skill presets. A preset holds two
 * lists side by side, costumes and their skills, and Equip and UnEquip end by rebuilding the
 * second from the first. The lookups by skill rely on equal positions in both.
 */
#include "playerdata/arena/PVPUserData.h"

#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Search.h"
#include "tables/collection/CostumeTables.h"

namespace game {

RECORD(PvpResultData);
RECORD(PvpSkillPresetData);
RECORD(PVPUserData);

void PvpHistory::Push(const PvpResultData& result, bool replacesLast) {
    if (replacesLast && !empty()) pop_back();
    if (Holds(*this, result)) return;
    push_back(result);
    // Trims from the front, where the oldest are: 53 entries lose the first 3.
    if (size() > Longest) erase(begin(), end() - Longest);
}

void PvpSkillPresetData::Equip(int costumeId, int slot) {
    if (slot >= 0 && slot < std::ssize(_equipList)) {
        _equipList[slot] = costumeId;
    } else {
        _equipList.push_back(costumeId);
    }
    RefreshSpecialStats();
}

void PvpSkillPresetData::UnEquip(int costumeId) {
    const auto place = std::ranges::find(_equipList, costumeId);
    // Later costumes move one slot forward, so the fourth can come within the three free slots.
    if (place != _equipList.end()) _equipList.erase(place);
    RefreshSpecialStats();
}

void PvpSkillPresetData::RefreshSpecialStats() {
    _specialStatTypeList.clear();
    for (const int costumeId : _equipList) {
        const CostumeSpecData* row = KxSpecData::GetCostume(costumeId);
        // A costume without a row still gets a 0, or the positions after it would no longer match.
        _specialStatTypeList.push_back(row ? row->special_stat_type : 0);
    }
}

bool PvpSkillPresetData::IsEquip(int costumeId) const { return Holds(_equipList, costumeId); }

// The length of the list when the skill is not in it.
static std::size_t SlotOf(const std::vector<int>& skills, int specialStatType) {
    return std::ranges::find(skills, specialStatType) - skills.begin();
}

int PvpSkillPresetData::GetCostumeId(int specialStatType) const {
    const std::size_t slot = SlotOf(_specialStatTypeList, specialStatType);
    // The shorter length is the limit, as the lists are saved separately and may differ. A skill
    // that is not found lands past the end.
    return slot < std::min(_specialStatTypeList.size(), _equipList.size()) ? _equipList[slot] : 0;
}

bool PvpSkillPresetData::IsEquipPvpSkill(int specialStatType) const {
    constexpr std::size_t FreeSlots = 3;
    constexpr int MoreSlotsItem = 3;
    const std::size_t slot = SlotOf(_specialStatTypeList, specialStatType);
    if (slot == _specialStatTypeList.size()) return false;
    // Slots count from 0: a skill at index 2 is free, one at index 3 needs the item.
    return slot < FreeSlots || KxUserData::Mine().IsOnPVPItem(MoreSlotsItem);
}

PvpSkillPresetData& PVPUserData::GetEquipPvpSkills(int presetIdx) {
    return _pvpSkillPresets.Get(presetIdx == -1 ? KxUserData::Mine().GetPVPPresetIdx() : presetIdx);
}

}  // namespace game
