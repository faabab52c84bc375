/*
 * Shows what the next level would bring a pet and feeds it on each click. Init keeps the pet and
 * RefreshUI draws the present and next values, again after each click, until the top level closes
 * the page. Successful feeding is remembered and reported once, when the page closes.
 */
#include "pets/details/RootPetLevelUp.h"

#include "pets/common/PetActions.h"
#include "pets/common/PetTexts.h"
#include "playerdata/progress/TitleUserData.h"

namespace game {

COMPONENT(RootPetLevelUp);

static std::vector<StatText> GainsOfALevel(const PetInfo& pet) {
    const auto gain = [](const char* nameKey, const BigInt& now, const BigInt& next) {
        // Both numbers are formatted in one call, which gives the text for now and the text for
        // after.
        const auto [value, then] = Utils::GetStepByKMBT(now.ToDouble(), next.ToDouble());
        return StatText{ToLocalizedString(nameKey), value, then};
    };
    std::vector<StatText> gains = {gain("name_attack_damage", pet.GetAtk(), pet.GetNextAtk()),
                                   gain("name_hp", pet.GetMaxHp(), pet.GetNextMaxHp())};
    bool hasEmptyLine = false;
    for (int line = 0; line < std::ssize(pet.GetDiceStats()); ++line) {
        const auto [stat, value] = pet.GetDiceStatValue(line);
        hasEmptyLine = hasEmptyLine || stat.empty();
        if (stat.empty()) continue;
        // The same line is valued twice, the second time for one level higher.
        gains.push_back(
            StatText::Of(stat, value, pet.GetDiceStatValue(line, pet._level + 1).second));
    }
    // One note covers the empty lines, however many there are.
    if (hasEmptyLine) gains.push_back({ToLocalizedString("empty_dice_stats")});
    return gains;
}

void RootPetLevelUp::Init(PetInfo& pet) {
    _petUserInfo = &pet;
    ShowPage();
    RefreshUI();
}

void RootPetLevelUp::RefreshUI() {
    PetInfo& pet = *_petUserInfo;
    // This also ends the page after the click that reaches the top level, before any next level is
    // asked for.
    if (pet.IsMaxLevel()) return OnclickClose();
    const PetSpecData& row = *pet.GetSpecData();
    _pet->Show(row.pet_key);
    _treats->Show(TreatOf(row.elemental));
    _txtCurLv->Value = ToLocalizedStringFormat("level_desc", pet._level);
    _txtNextLv->Value = ToLocalizedStringFormat("level_desc", pet._level + 1);
    _values->Show(GainsOfALevel(pet));
    _btnLevelUp->Show(LevelUpPet(pet));
}

void RootPetLevelUp::OnclickLevelUp() {
    if (KxUi::Try(LevelUpPet(*_petUserInfo))) {
        _isLevelUp = true;
        // A pet that is still happy isn't started again, so quick clicks don't cut its cheer
        // short.
        if (_pet->GetFigure().StateName() != "happy") _pet->Cheer();
        Celebrate({.Sparks = &_btnLevelUp->GetGameObject(),
                   .Flash = &_values->GetGameObject(),
                   .Pop = &_txtCurLv->GetGameObject()});
    } else {
        _btnLevelUp->Stop();
    }
    RefreshUI();
}

void RootPetLevelUp::OnClosed() {
    // The exchange clears the flag as it reads it, so many levels in one visit count as one
    // report, and a visit without success makes none.
    if (std::exchange(_isLevelUp, false)) TitleUserData::RegisterHavePetLevelUpper();
}

}  // namespace game
