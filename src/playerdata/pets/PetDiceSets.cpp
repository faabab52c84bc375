// The five sets of dice options that each pet has.

#include "core/online/GameLogs.h"
#include "engine/base/Text.h"
#include "playerdata/pets/PetUserData.h"
#include "tables/collection/PetTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

// The position here is the set number that _dicePresetIdxs saves, so a new order would make saved
// presets point at other sets.
constexpr PetInfo::Dice PetInfo::*DiceSetFields[] = {&PetInfo::_diceStats, &PetInfo::_diceStats2,
                                                     &PetInfo::_diceStats3, &PetInfo::_diceStats4,
                                                     &PetInfo::_diceStats5};

// A saved number outside the five sets falls back to the first. SetCurrentDiceIdx stores what it
// is given, so this check is what keeps the lookups below within the table.
int PetInfo::GetCurrentDiceIdx() const {
    const int set = _dicePresetIdxs.at(ResolvePreset(ActivePreset));
    return set >= 0 && set < std::ssize(DiceSetFields) ? set : 0;
}

void PetInfo::SetCurrentDiceIdx(int idx) { _dicePresetIdxs.at(ResolvePreset(ActivePreset)) = idx; }

const PetInfo::Dice& PetInfo::GetDiceStats() const {
    return this->*DiceSetFields[GetCurrentDiceIdx()];
}

PetInfo::Dice& PetInfo::GetDiceStats() { return this->*DiceSetFields[GetCurrentDiceIdx()]; }

std::pair<std::string_view, double> PetInfo::GetDiceStatValue(int slotIdx) const {
    return GetDiceStatValue(slotIdx, _level);
}

// The level may differ from the pet's own, which allows a preview. A minimum of 2 with a unit of
// 0.5 gives 7 at level 10. A slot outside the set, or a line whose option has no row, gives an
// empty stat and 0.
std::pair<std::string_view, double> PetInfo::GetDiceStatValue(int slotIdx, int level) const {
    const Dice& lines = GetDiceStats();
    if (slotIdx < 0 || slotIdx >= std::ssize(lines)) return {};
    const DiceOptionSpecData* row = KxSpecData::GetDiceOption(lines[slotIdx]._id);
    if (!row) return {};
    return {lines[slotIdx]._stat, row->stat_min + row->stat_unit * static_cast<float>(level)};
}

// Works from the row of the present _petId, so after a star it must run once the id has moved on.
void PetInfo::ResizeDice() {
    const PetSpecData* row = GetSpecData();
    if (!row) return;
    for (const auto set : DiceSetFields) {
        if ((this->*set).size() < row->dice_slot_count) (this->*set).resize(row->dice_slot_count);
    }
}

// Looks for the option of the same grade and stat in the group of the next form, and changes only
// the id of the line. Lines without an option are passed over.
void PetInfo::UpgradeDiceOption(const PetSpecData& next) {
    constexpr int NoNextOption = 24;
    for (const auto set : DiceSetFields) {
        for (DiceStatsUserData& line : this->*set) {
            const DiceOptionSpecData* old = KxSpecData::GetDiceOption(line._id);
            if (!old) continue;
            if (const auto* row =
                    KxSpecData::GetDiceOption(next.dice_option_id, old->grade, old->stat)) {
                line._id = row->rNo;
                continue;
            }
            // The line keeps its old option here. The log names the old pet id, because
            // UpgradeStar changes it only afterwards.
            Utils::BugLog(Format("upgradeDiceOption 다음 옵션을 찾을 수 없습니다.\n"
                                 "pet Id:{0}, rNo: {1} dice option Id: {2}, grade: {3}",
                                 _petId, old->rNo, old->dice_option_id, old->grade),
                          NoNextOption);
        }
    }
}

}  // namespace game
