/*
 * Lets the player fill the party of one adventure and start it. Init binds the page to a row and
 * its party; CandidatesFor then ranks the fitting pets, and each becomes a cell that can join or
 * leave. A pet that finds no place by itself leads to a second page, which asks for a slot. Each
 * successful join raises the refresh event, on which this page builds its list again.
 */
#include "pets/adventure/RootPetAdventureSetting.h"

#include "pets/adventure/AdventureActions.h"
#include "pets/adventure/CellPetAdventure.h"
#include "pets/common/PetTexts.h"
#include "pets/list/PopupPet.h"
#include "shell/cells/CellPet.h"

namespace game {

COMPONENT(RootPetAdventureSetting);

namespace {

// What a cell needs for its buttons: the party being filled, the same for the whole list, and one
// pet. It owns neither.
struct Candidate {
    AdventurePetData* Party = nullptr;
    const PetInfo* Pet = nullptr;
};

// Whose place a pet takes in a party that is full.
class RootPetAdventureEquip : public PetSlotChoice {
public:
    DESCRIBE(RootPetAdventureEquip, PetSlotChoice);

    void Init(AdventurePetData& party, int petId) {
        // Set before Ask opens the page, since a click on a slot leads to Place, which needs the
        // party.
        _adventureUserData = &party;
        Ask(petId, party._petIds);
    }

private:
    bool Place(int petId, int slot) override {
        // On false the base class neither saves nor closes, so the player can choose another slot.
        if (!_adventureUserData->EquipPet(petId, slot)) return false;
        KxEventHandler::CallRefreshPetAdventureUI();
        return true;
    }

    AdventurePetData* _adventureUserData = nullptr;
};
COMPONENT(RootPetAdventureEquip);

class CellPetAdventureEquip : public ListCell<Candidate> {
public:
    DESCRIBE(CellPetAdventureEquip);

    void Show(const Candidate& data) override {
        _data = data;
        // Three cases: a free pet has a null `where` and can join; one of this party can leave and
        // bears the icon; one of another party has neither button and shows the name of that
        // adventure.
        const AdventurePetData* where = MyPets().GetAdventurePetData(data.Pet->_petId);
        const bool isElsewhere = where && where != data.Party;
        _cellPet->Init(data.Pet);
        _txtName->Value = data.Pet->GetSpecData()->GetName();
        _txtAdventureEffect->Value = PetTexts::GetAdventureEffectToString(*data.Pet);
        _goEquipBtn->SetActive(!where);
        _goUnequipBtn->SetActive(where == data.Party);
        _goEquipedIcon->SetActive(where == data.Party);
        _txtEquipedOtherAdventure->Value =
            isElsewhere ? ToLocalizedStringFormat("pet_adventure_other",
                                                  ToLocalizedString(where->GetSpecData()->name_key))
                        : "";
    }

private:
    FIELD(Ref<CellPet>, _cellPet);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtAdventureEffect);
    FIELD(Ref<GameObject>, _goEquipedIcon);
    FIELD(Ref<GameObject>, _goEquipBtn);
    FIELD(Ref<GameObject>, _goUnequipBtn);
    FIELD(Ref<Text>, _txtEquipedOtherAdventure);
    HANDLER(OnclickEquip) {
        // Without a slot the party looks for a place itself. If that fails, the player is asked
        // whose place to take.
        if (_data.Party->EquipPet(_data.Pet->_petId))
            return KxEventHandler::CallRefreshPetAdventureUI();
        PopupPet::PageOf<RootPetAdventureEquip>(*this).Init(*_data.Party, _data.Pet->_petId);
    }
    HANDLER(OnclickUnequip) { _data.Party->UnequipPet(_data.Pet->_petId); }

    Candidate _data;
};
COMPONENT(CellPetAdventureEquip);

}  // namespace

// The result points into the inventory, so use it before the inventory changes.
std::vector<const PetInfo*> CandidatesFor(const PetAdventureSpecData& row) {
    const AdventurePetData* party = MyPets().FindPetAdventureData(row.elemental, row.difficulty);
    std::vector<std::pair<std::tuple<int, int, int>, const PetInfo*>> ranked;
    for (const PetInfo& pet : MyPets()._inventory) {
        const PetSpecData* form = pet.GetSpecData();
        // A grade equal to the needed one is enough. The test for a missing table row must come
        // before its fields are read.
        if (!pet._isHave || !form || form->elemental != row.elemental ||
            form->grade < row.need_pet_grade)
            continue;
        const AdventurePetData* where = MyPets().GetAdventurePetData(pet._petId);
        // The free are sorted out first: were `party` null, a free pet would otherwise equal it
        // and count as a member.
        const int group = !where ? 1 : where == party ? 0 : 2;
        // Tuples compare from left to right, and the minus makes high grades come first. A member
        // of grade 2 gives {0, -2}, free pets of grades 4 and 3 give {1, -4} and {1, -3}, so they
        // stand in that order. The id settles ties.
        ranked.push_back({{group, -static_cast<int>(form->grade), pet._petId}, &pet});
    }
    std::ranges::stable_sort(ranked, {}, [](const auto& it) { return it.first; });
    std::vector<const PetInfo*> pets;
    for (const auto& [rank, pet] : ranked) pets.push_back(pet);
    return pets;
}

// Pets of other parties are candidates too, so a list that is not empty does not yet mean that one
// is free.
bool HasFreePetFor(const PetAdventureSpecData& row) {
    return std::ranges::any_of(CandidatesFor(row), [](const PetInfo* pet) {
        return !MyPets().GetAdventurePetData(pet->_petId);
    });
}

void RootPetAdventureSetting::Init(const PetAdventureSpecData& row) {
    // Both pointers must be set before ShowPage, since a refresh event can then call RefreshUI,
    // which uses them unchecked.
    _specData = &row;
    _adventureData = &MakePartyOf(row);
    ShowPage();
    _cellAdventure->Show(&row);
    RefreshUI();
    // Done here and not in RefreshUI, so that a joining pet does not throw the list back to its
    // top.
    _petScroll->ScrollTo(0);
}

void RootPetAdventureSetting::OnEnable() {
    KxEventHandler::CallRefreshPetAdventureUI.Add(this, &RootPetAdventureSetting::RefreshUI,
                                                  eSpan::Enabled);
}

void RootPetAdventureSetting::RefreshUI() {
    std::vector<Candidate> candidates;
    for (const PetInfo* pet : CandidatesFor(*_specData))
        candidates.push_back({_adventureData, pet});
    _petScroll->Show(std::move(candidates));
    _txtAdventureTime->Value = Utils::ReplaceTimeLocalizedType2(_adventureData->GetRemainTime());
    _btnStartAdventure->LooksEnabled = _adventureData->CanStartAdventure();
}

void RootPetAdventureSetting::OnclickStartAdventure() {
    // A refusal leaves the page open, with the party as it was chosen. After a start, closing also
    // saves through OnClosed.
    if (!KxUi::Try(StartAdventures({_adventureData}, "pet_adventure_cannot_go"))) return;
    Celebrate({.Sparks = &_btnStartAdventure->GetGameObject(), .Sound = "eq"});
    OnclickClose();
}

}  // namespace game
