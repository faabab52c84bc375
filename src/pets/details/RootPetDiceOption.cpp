/*
 * Runs the page where a pet's options are rolled and the page that explains the odds.
 * RootPetDiceOption wraps the pet in a PetDice and shares it with the panel, and from the same
 * object it takes the option id for RootDiceInfo. That page lists the chance of each grade and one
 * cell for each stat.
 */
#include "pets/details/RootPetDiceOption.h"

#include "growth/dice/CellGradeOdds.h"
#include "growth/dice/DicePanel.h"
#include "pets/common/PetActions.h"
#include "pets/details/PetDice.h"
#include "pets/list/PopupPet.h"
#include "shell/cells/CellPet.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

COMPONENT(RootPetDiceOption);

// One stat of a set of options: for each grade what it begins with, and what a level adds.
class CellPetDiceInfo : public ListCell<const DiceOptionSpecData*> {
public:
    DESCRIBE(CellPetDiceInfo);

    // The row passed in only stands for its stat: the cell collects the other rows of that stat
    // from the same option set.
    void Show(const DiceOptionSpecData* const& first) override {
        std::vector<const DiceOptionSpecData*> rows;
        for (const DiceOptionSpecData* row : KxSpecData::GetDiceOptions(first->dice_option_id)) {
            if (row->stat == first->stat) rows.push_back(row);
        }
        // The texts are filled by position, so the rows must first stand in order of grade.
        std::ranges::stable_sort(rows, {},
                                 [](auto* row) { return Utils::GetGradeToInt(row->grade); });
        _txtName->Value = ToLocalizedString("name_" + first->stat);
        for (std::size_t i = 0; i < _txtValues.size(); ++i) {
            // Places without a row show a dash: three rows in five places leave the last two
            // dashed.
            _txtValues[i]->Value = i < rows.size() ? ToText(rows[i]->stat_min) : "-";
            _txtUnits[i]->Value = i < rows.size() ? "+" + ToText(rows[i]->stat_unit) : "-";
        }
    }

private:
    FIELD(Ref<Text>, _txtName);
    FIELD(std::vector<Ref<Text>>, _txtValues);
    FIELD(std::vector<Ref<Text>>, _txtUnits);
};
COMPONENT(CellPetDiceInfo);

class RootDiceInfo : public PetPage {
public:
    DESCRIBE(RootDiceInfo, PetPage);

    void Init(int diceOptionId) {
        std::vector<GradeOdds> odds;
        for (const eGrade grade : {eGrade::b, eGrade::a, eGrade::s, eGrade::ss, eGrade::sss}) {
            // The size of the list so far is the index of the grade: b reads pet_dice_prob_0 and
            // sss reads pet_dice_prob_4. If one is missing, the page doesn't open.
            const OptionSpecData* percent =
                KxSpecData::GetOption("pet_dice_prob_" + ToText(odds.size()));
            if (!percent) return;
            odds.push_back({grade, percent->value_0});
        }
        std::vector<const DiceOptionSpecData*> stats;
        for (const DiceOptionSpecData* row : KxSpecData::GetDiceOptions(diceOptionId)) {
            // Keeps the first row of each stat, since the cell finds the others itself.
            if (std::ranges::count(stats, row->stat, &DiceOptionSpecData::stat) == 0)
                stats.push_back(row);
        }
        ShowPage();
        _odds->Show(std::move(odds));
        _stats->Show(std::move(stats));
    }

private:
    FIELD(Ref<ItemList>, _odds);
    FIELD(Ref<ItemList>, _stats);
};
COMPONENT(RootDiceInfo);

void RootPetDiceOption::Init(PetInfo& pet) {
    const PetSpecData* row = pet.GetSpecData();
    // Must come before PetDice is made, because its constructor dereferences the row.
    if (!row) return;
    _dice = std::make_shared<PetDice>(pet);
    ShowPage();
    _cellPet->Init(&pet);
    _txtName->Value = row->GetName();
    _treats->Show(TreatOf(row->elemental));
    _panel->Show(_dice);
}

void RootPetDiceOption::OnclickDicePer() {
    PopupPet::PageOf<RootDiceInfo>(*this).Init(_dice->Row().dice_option_id);
}

// Another set changes the hero's stats as a roll does.
void RootPetDiceOption::OnClosed() {
    KxEventHandler::CallPetBuffStatsRefresh();
    // Choosing another set without a roll refreshes the stats above but doesn't save here.
    if (_dice->HasRolled()) KxUserData::SaveServerData();
}

}  // namespace game
