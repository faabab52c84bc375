/*
 * Fills the page about one owned pet and leads on to feeding, dice and the choice of a slot. Init
 * finds the pet by its id and keeps the pointer, which RefreshUI and the button handlers then use.
 * RootPetEquip is the page that asks for a slot and puts the pet there.
 */
#include "pets/details/RootPetInfo.h"

#include "core/looks/GradeText.h"
#include "core/text/Names.h"
#include "pets/common/PetRank.h"
#include "pets/common/PetTexts.h"
#include "pets/details/RootPetDiceOption.h"
#include "pets/details/RootPetLevelUp.h"
#include "pets/list/PopupPet.h"

namespace game {

COMPONENT(RootPetInfo);

class RootPetEquip : public PetSlotChoice {
public:
    DESCRIBE(RootPetEquip, PetSlotChoice);

    void Init(int petId) { Ask(petId, MyPets().GetPetEquipData()._petIds); }

private:
    // Ask only gets the slots as they are now; the preset changes here, once a slot is known.
    bool Place(int petId, int slot) override { return MyPets().EquipPetData(petId, slot); }
};
COMPONENT(RootPetEquip);

static std::vector<StatText> DiceLinesOf(const PetInfo& pet) {
    std::vector<StatText> lines;
    for (int line = 0; line < std::ssize(pet.GetDiceStats()); ++line) {
        const std::string grade = PetTexts::GetDiceGrade(pet, line);
        // A line without a grade has no option yet and is left out here.
        if (grade.empty()) continue;
        StatText& text = lines.emplace_back(PetTexts::PetDiceStatText(pet, line));
        text.Name = Utils::GetColoredGrade(grade) + "  " + text.Name;
    }
    // One grey line stands for all the empty ones: with four lines, two of them empty, the list
    // has three entries.
    if (lines.size() < pet.GetDiceStats().size())
        lines.push_back({"<color=grey>" + ToLocalizedString("empty_dice_stats_pet") + "</color>"});
    return lines;
}

void RootPetInfo::Init(int petId) {
    _petUserData = MyPets().GetPet(petId);
    // An id that isn't found leaves the page closed, and the pointer null.
    if (!_petUserData) return;
    PetUserData::ClearNewNoti(petId);
    // The lines are resized before RefreshUI, which reads them through DiceLinesOf.
    _petUserData->ResizeDice();
    ShowPage();
    RefreshUI();
    _pet->Cheer();
}

void RootPetInfo::RefreshUI() {
    const PetInfo& pet = *_petUserData;
    const PetSpecData* row = pet.GetSpecData();
    if (!row) return OnclickClose();
    _txtTitle->Value = row->GetName();
    _pet->Show(row->pet_key);
    _rank->Show(row);
    _imgElemental->Sprite = KxRes::GetElementalSprite(row->elemental);
    _txtElemental->Value = Utils::GetElementalName(row->elemental);
    _txtLevel->Value = Format("Lv.{0}<size=18><color=grey>/{1}", pet._level, row->max_level);
    _txtAtk->Value = PetTexts::GetAtkToString(pet);
    _txtHp->Value = PetTexts::GetMaxHpToString(pet);
    // The bar compares the copies owned with the need of the next row. Without a next row there is
    // nothing to reach, so it stays empty and shows just the number of copies.
    if (const PetSpecData* next = pet.GetNextSpecData()) {
        _copies->Show(pet._count, next->need_upgrade_count);
    } else {
        _copies->ShowShare(0, Utils::GetThousandCommaText(pet._count));
    }
    _txtBattleSkillName->Value = PetTexts::GetSkillName(pet);
    _txtBattleSkillDesc->Value = PetTexts::GetSkillDesc(pet, &KxUserData::Mine());
    _txtAdvenceDesc->Value = PetTexts::GetAdventureEffectToString(pet);
    _txtDices->Show(DiceLinesOf(pet));
    // Only the look changes: at the top level a click still arrives, and OnclickLevelUp answers it
    // with an alert.
    _btnLevelUp->LooksEnabled = !pet.IsMaxLevel();
    _goEquipButton->SetActive(!pet.IsEquiped());
    _goUnequipButton->SetActive(pet.IsEquiped());
}

void RootPetInfo::OnclickLevelUp() {
    if (_petUserData->IsMaxLevel())
        return KxUi::ShowAlert(ToLocalizedString("altar_max_level_desc"));
    PopupPet::PageOf<RootPetLevelUp>(*this).Init(*_petUserData);
}

void RootPetInfo::OnclickDiceOptiopn() {
    PopupPet::PageOf<RootPetDiceOption>(*this).Init(*_petUserData);
}

void RootPetInfo::OnclickEquip() {
    PopupPet::PageOf<RootPetEquip>(*this).Init(_petUserData->_petId);
    OnclickClose();
}

void RootPetInfo::OnclickUnEquip() {
    MyPets().UnequipPetData(_petUserData->_petId);
    // The slot is cleared first, so that the save and whoever hears of the change find the pet
    // already gone from it.
    KxUserData::SaveData();
    TellOfChange();
}

}  // namespace game
