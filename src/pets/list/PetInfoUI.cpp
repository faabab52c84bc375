/*
 * Draws the main pet view: the list of owned pets, the places of the present preset, the synergy
 * badges and the total bonus. RefreshUI reads all of it anew from the player's pets and hands each
 * place its row, while places and badges open their own detail pages when clicked. Merging goes
 * through an action and ends in another refresh.
 */
#include "pets/list/PetInfoUI.h"

#include "core/looks/GradeText.h"
#include "pets/common/PetActions.h"
#include "pets/common/PetRank.h"
#include "pets/details/RootPetInfo.h"
#include "pets/details/RootPetSynergyInfo.h"
#include "pets/list/PopupPet.h"
#include "shell/cells/CellPet.h"
#include "shell/widgets/TooltipPanel.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

COMPONENT(PetInfoUI);

// A slot of the preset, as a place on the lawn.
class PetPlace : public Component {
public:
    DESCRIBE(PetPlace);
    // Index into the slots of the preset. RefreshUI reads it with at(), which throws if the index
    // is out of range.
    FIELD(int, Slot) = 0;

    void Show(const PetSpecData* row) {
        // Only a change seen while the place is on show counts as an arrival. Going from one pet
        // to another, or from empty to a pet, celebrates; the first show, the same pet again, or
        // an emptied slot doesn't.
        const bool hasArrived = _wasShown && row && row != _row;
        _row = row;
        _wasShown = true;
        _goEmpty->SetActive(!row);
        _pet->GetGameObject().SetActive(row != nullptr);
        if (row) _pet->Show(row->pet_key);
        if (!hasArrived) return;
        _pet->Cheer();
        Celebrate({.Sparks = &GetGameObject(), .Pop = &_pet->GetGameObject(), .Sound = "eq"});
    }

private:
    FIELD(Ref<Stand>, _pet);
    FIELD(Ref<GameObject>, _goEmpty);
    HANDLER(OnclickSelf) {
        if (!_row) return KxUi::ShowAlert(ToLocalizedString("pet_slot_empty_desc"));
        PopupPet::PageOf<RootPetInfo>(*this).Init(_row->pet_id);
    }

    // Forgets that it was shown, so that opening the view again doesn't greet pets that were there
    // before.
    void OnDisable() override { _wasShown = false; }

    const PetSpecData* _row = nullptr;
    bool _wasShown = false;
};
COMPONENT(PetPlace);

// How many pets of one element walk with the hero, and from two on the grade of their synergy.
class CellPetSynergy : public Component {
public:
    DESCRIBE(CellPetSynergy);

    void RefreshUI() {
        const PetSynergyData team = MyPets().GetSynergyData(Element);
        const bool isActive = team.Count >= 2;
        _imgElemental->Sprite = KxRes::GetElementalSprite(Element);
        _imgElementalBG->Sprite = KxRes::GetElementalBGSprite(Element);
        // No pet of the element gives red, a single one a greyish blue, and two or more white.
        const char* color = isActive ? "white" : team.Count == 0 ? "red" : "#b4b8d8";
        _txtCnt->Value = Format("<color={0}>{1}</color>/6", color, team.Count);
        _txtGrade->GetGameObject().SetActive(isActive);
        // Below two pets the grade is hidden, so its text is left as it was.
        if (isActive) Utils::ReplaceGradeText(*_txtGrade, ToName(team.Grade));
        _cg->Alpha = isActive ? 1 : 0.8F;
    }

private:
    FIELD(eElemental, Element) = eElemental::fire;
    FIELD(Ref<Group>, _cg);
    FIELD(Ref<Image>, _imgElementalBG);
    FIELD(Ref<Image>, _imgElemental);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtGrade);
    HANDLER(OnclickSelf) {
        const PetSynergyData team = MyPets().GetSynergyData(Element);
        // Without a pet of this element there is no team grade to open at, so the page starts at
        // d.
        PopupPet::PageOf<RootPetSynergyInfo>(*this).Init(Element,
                                                         team.Count > 0 ? team.Grade : eGrade::d);
    }
};
COMPONENT(CellPetSynergy);

// The breakdown in small print stays empty unless the hero's stat adds something to the base
// bonus.
static std::string PropertyBonusText() {
    const double base = MyPets().GetTotalBonus();
    const double more = HeroView::GetStats().add_pet_effect_per;
    Utils::EffectText bonus{Utils::GetThousandCommaText(base), ""};
    if (more > 0) bonus = Utils::GetAddPerEffectValueToThousandCommaString(base, more, true, 0);
    return Format("{0} <color=green>+{1}%</color><size=18>{2}</size>",
                  ToLocalizedString("popup_pet_trait_0"), bonus.Total, bonus.Breakdown);
}

void PetInfoUI::RefreshUI() {
    _petScroll->Show(PetScroll::Owned());
    // Sets the look alone; whether a click may merge is decided by the action in OnclickMergeAll.
    _btnMergeAll->LooksEnabled = MyPets().CanMergeAndNoti();
    _txtPropertiesBonus->Value = PropertyBonusText();
    for (const Ref<CellPetSynergy>& badge : _cellSynergy) badge->RefreshUI();

    const PetSlots& slots = MyPets().GetPetEquipData()._petIds;
    for (const Ref<PetPlace>& place : _places)
        place->Show(KxSpecData::GetPet(slots.at(place->Slot)));
    // The name, rank and level belong to the pet in the first slot. If that slot is empty, the
    // name is hidden and the level text is blank.
    const PetSpecData* first = KxSpecData::GetPet(slots.front());
    _txtName->GetGameObject().SetActive(first != nullptr);
    if (first) _txtName->Value = first->GetName();
    _rank->Show(first);
    // The level comes from the player's own record, as the table row describes the kind of pet and
    // not this one.
    const PetInfo* owned = MyPets().FindPet(slots.front());
    _txtLevel->Value = owned ? "Lv." + ToText(owned->_level) : "";
}

void PetInfoUI::OnClickCell(int index) {
    // The index counts within the list as last shown, so the pet is taken from the items of the
    // scroll and not from a newly built list.
    const int petId = _petScroll->Items<CellPetData>().at(index).Pet->_petId;
    PopupPet::PageOf<RootPetInfo>(*this).Init(petId);
}

void PetInfoUI::OnclickMergeAll() {
    constexpr double ReportSeconds = 2;
    // Kept in a variable because the report is read from the same action after it has run.
    MergeAllPets merge;
    // A refused merge ends here, with no celebration, rewards or refresh.
    if (!KxUi::Try(merge)) return;
    Celebrate({.Sparks = &_btnMergeAll->GetGameObject(), .Sound = "eqLevelUp"});
    KxUi::ShowRewards(merge.Report(), ReportSeconds, "merge_reward_title");
    RefreshUI();
}

void PetInfoUI::OnclickPropertiesBonusTooltip() {
    constexpr float Width = 480;
    KxUi::ShowTooltip(*_rtPropertiesBonus, Width, "popup_pet_property_bonus_tooltip_title",
                      "popup_pet_property_bonus_tooltip_desc",
                      Utils::GetThousandCommaText(MyPets().GetTotalLevel()));
}

// The variable exists so that the rule is added during static initialization, before any view
// opens. The rule drops the returned answer and makes the call for its effect, and it is tied to
// the pet_char currency.
static const bool hasMergeRule =
    KxNoti::AddRule(eNoti::CheckPetMergeNoti, [](int) { MyPets().CanMergeAndNoti(); },
                    {.Currencies = {eItemType::pet_char}});

}  // namespace game
