/*
 * Presents the dice options of one pet through the DiceSource interface. Lines reads the stored
 * lines as text, Prices looks up the cost of a roll, and Roll draws new options straight into the
 * pet. The object holds only references to the pet and its table row, so both must outlive it.
 */
#include "pets/details/PetDice.h"

#include "engine/base/Random.h"
#include "pets/common/PetActions.h"
#include "pets/common/PetPage.h"
#include "pets/common/PetTexts.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

// A weighted draw. With weights 50, 30 and 20, a drawn 60 passes the first sum of 50 and stops at
// 80, so the second option wins. The list must not be empty, because the fallback takes its front.
static const DiceOptionSpecData& DrawPetOption(const RowList<DiceOptionSpecData>& options) {
    float total = 0;
    for (const DiceOptionSpecData* option : options) total += option->prob;
    const float drawn = Random::Range(0.0F, total);
    float sum = 0;
    for (const DiceOptionSpecData* option : options) {
        sum += option->prob;
        if (sum >= drawn) return *option;
    }
    return *options.front();
}

PetDice::PetDice(PetInfo& pet)
    : DiceSource({eGrade::b, eGrade::a, eGrade::s, eGrade::ss, eGrade::sss}, 4),
      _pet(pet),
      _row(*pet.GetSpecData()) {
    pet.ResizeDice();
}

std::vector<DiceLine> PetDice::Lines() const {
    std::vector<DiceLine> lines;
    for (int line = 0; line < std::ssize(_pet.GetDiceStats()); ++line) {
        StatText text = PetTexts::PetDiceStatText(_pet, line);
        lines.push_back({.Text = DiceStatName(_pet.GetDiceStatValue(line).first, text.Name),
                         .Value = std::move(text.Value),
                         .Grade = PetTexts::GetDiceGrade(_pet, line),
                         .IsLocked = _pet.GetDiceStats()[line]._isLock == 1});
    }
    return lines;
}

void PetDice::SetLock(int line, bool isLocked) {
    PetInfo::Dice& lines = _pet.GetDiceStats();
    if (line < std::ssize(lines)) lines[line]._isLock = isLocked ? 1 : 0;
}

std::vector<Price> PetDice::Prices(int locks) const {
    // The number of locks ends the key: two locks look up need_pet_dice_count_lock_02.
    const OptionSpecData* price =
        KxSpecData::GetOption("need_pet_dice_count_lock_0" + ToText(locks));
    // No price row, or no options to draw from, gives an empty list instead of a price.
    if (!price || KxSpecData::GetDiceOptions(_row.dice_option_id).empty()) return {};
    return {{eItemType::dice, price->value_0}, {TreatOf(_row.elemental), price->value_1}};
}

int PetDice::ChosenSet() const { return _pet.GetCurrentDiceIdx(); }

void PetDice::ChooseSet(int set) { _pet.SetCurrentDiceIdx(set); }

std::vector<int> PetDice::Roll() {
    std::vector<int> fresh;
    PetInfo::Dice& lines = _pet.GetDiceStats();
    for (int line = 0; line < std::ssize(lines); ++line) {
        if (lines[line]._isLock == 1) continue;
        const DiceOptionSpecData& option =
            DrawPetOption(KxSpecData::GetDiceOptions(_row.dice_option_id));
        // Drawing the option that the line already has doesn't count as fresh, so the result names
        // only the lines that changed.
        if (option.rNo == lines[line]._id) continue;
        lines[line]._id = option.rNo;
        lines[line]._stat = option.stat;
        fresh.push_back(line);
    }
    return fresh;
}

}  // namespace game
