/*
 * Holds the rules of three paid actions on equipment: breaking spare copies down into SSS
 * material, swapping one SSS piece for another, and opening a random enhance skill of a weapon.
 * Each action states through Obstacle whether it may run, through Prices what it costs, and makes
 * its change in Do. Do repeats none of the checks, so it relies on Obstacle having returned an
 * empty text. Rates and fees come from option rows, and without its row an action is refused.
 */
#include "growth/equipment/sss/SssActions.h"

#include "core/online/GameLogs.h"
#include "growth/equipment/EquipmentMerges.h"
#include "shell/Screen.h"
#include "tables/RandomRow.h"
#include "tables/hero/SkillTables.h"

namespace game {

constexpr int MostEnhanceSkills = 6;

// For one time: copies, tickets, gems, and the material that it gives.
static const OptionSpecData* DisassemblyRates() {
    return KxSpecData::GetOption("equipment_disassemble_info");
}

// Prices a single time and takes the scarcest holding. With 7 copies at 2 each time and 10 tickets
// at 3, the quotients are 3.5 and 3.33, so the result is 3. A price of 0 gives 0 times, not an
// endless number, and so does a missing rates row.
int DisassembleEquipment::MostTimes(const EquipmentSpecData& row, bool paysGems) {
    double most = DisassemblyRates() ? std::numeric_limits<int>::max() : 0;
    for (const Price& price : DisassembleEquipment(row, paysGems, 1).Prices()) {
        const double held = Wallet::Count(price.Kind, price.Id);
        most = std::min(most, price.Amount > 0 ? held / price.Amount : 0);
    }
    return static_cast<int>(most);
}

std::string_view DisassembleEquipment::Obstacle() const {
    return DisassemblyRates() && IsTopOfSs(_row) && _count > 0 ? "" : Silent;
}

std::vector<Price> DisassembleEquipment::Prices() const {
    const OptionSpecData* rates = DisassemblyRates();
    if (!rates) return {};
    // The rate is cut to a whole number before it is multiplied, so that many times cost exactly
    // as much as single ones: a rate of 2.7 for 3 times is 6, not 8. The fee and the yield follow
    // the same rule.
    return {SpareCopiesOf(_row, std::trunc(rates->value_0) * _count),
            {_paysGems ? eItemType::gem : eItemType::equipment_disassemble_ticket,
             std::trunc(_paysGems ? rates->value_2 : rates->value_1) * _count}};
}

Price DisassembleEquipment::Yield() const {
    const OptionSpecData* rates = DisassemblyRates();
    return {SssMaterialOf(static_cast<int>(_row.GetEquipmentType()) + 1),
            rates ? std::trunc(rates->value_3) * _count : 0};
}

void DisassembleEquipment::Do() {
    Give(ToName(Yield().Kind), Yield().Amount);
    Utils::EqDisassembleLog(RecordOf(_row), _paysGems ? "Gem" : "Ticket", _count);
}

std::string DisassembleEquipment::LogTag() const {
    return Format("equip_disassemble: {0} times", _count);
}

// The missing choices are tested first, because the last line dereferences _from.
std::string_view ChangeSssEquipment::Obstacle() const {
    if (!_from) return "temporarily_4";
    if (!_to) return "temporarily_3";
    return Wallet::Has(SpareCopiesOf(*_from, 1)) ? "" : "PopupEquipChange_desc";
}

std::vector<Price> ChangeSssEquipment::Prices() const {
    std::vector<Price> prices{{eItemType::equipChangeCurrency, 1}};
    if (_from) prices.push_back(SpareCopiesOf(*_from, 1));
    return prices;
}

void ChangeSssEquipment::Do() { KxUserData::AddEquipment(SpareCopiesOf(*_to, 1).Id, 1); }

bool IsUnlocked(const EquipmentSpecData& weapon, const EnhanceSkillSpecData& skill) {
    return std::ranges::count(RecordOf(weapon)._enhanceSkills, skill.rNo) > 0;
}

// The open skills are counted within the weapon's own group. Requiring fewer than the group holds
// leaves at least one locked skill for Do to draw, which matters because Do uses the drawn row
// without a null check.
std::string_view UnlockEnhanceSkill::Obstacle() const {
    const auto& group = KxSpecData::GetEnhanceSkills(_row.enhanced_attack_group_id);
    const auto open = std::ranges::count_if(group, [&](auto* it) { return IsUnlocked(_row, *it); });
    const bool hasPrice = KxSpecData::GetOption("enhance_skill_change_price") != nullptr;
    return IsOwned(_row) && hasPrice && open < MostEnhanceSkills && open < std::ssize(group)
               ? ""
               : Silent;
}

std::vector<Price> UnlockEnhanceSkill::Prices() const {
    return {{eItemType::gem, std::trunc(KxSpecData::GetOptionValue("enhance_skill_change_price"))}};
}

void UnlockEnhanceSkill::Do() {
    const EnhanceSkillSpecData* drawn =
        RandomRow(KxSpecData::GetEnhanceSkills(_row.enhanced_attack_group_id),
                  [&](const EnhanceSkillSpecData& skill) { return !IsUnlocked(_row, skill); });
    RecordOf(_row)._enhanceSkills.push_back(drawn->rNo);
}

}  // namespace game
