// All pets side by side, in each of their states.

#include "battle/pets/PetAnimator.h"
#include "game/dev/Showcase.h"
#include "shell/Screen.h"
#include "tables/collection/PetTables.h"

namespace game {

// One cell of the list: it dresses its animator and label from a table row, and passes on the
// states that the observer asks for.
class PetModelPreview : public ListCell<const PetSpecData*> {
public:
    DESCRIBE(PetModelPreview);

    void Show(const PetSpecData* const& pet) override {
        _animator->SetAnimData(pet->GetAnimData());
        _txtName->Value = pet->GetName();
    }
    void ChangeState(std::string_view state) { _animator->ChangeState(state); }

private:
    FIELD(Ref<PetAnimator>, _animator);
    FIELD(Ref<Text>, _txtName);
};
COMPONENT(PetModelPreview);

// Fills the list whenever it is enabled, and has all cells change state together so that they can
// be compared.
class PetModelPreviewObserver : public Component {
public:
    DESCRIBE(PetModelPreviewObserver);

private:
    FIELD(Ref<ItemList>, _allPets);

    void OnEnable() override {
        // The table has rows by grade, and those of one grade are enough here.
        const auto& pets = KxSpecData::GetPets(eGrade::a);
        _allPets->Show(std::vector<const PetSpecData*>(pets.begin(), pets.end()));
    }

    // The state's name comes with the click and goes to each cell's animator as it is.
    HANDLER(OnClickPlay, std::string state) {
        for (PetModelPreview* pet : _allPets->Cells<PetModelPreview>()) pet->ChangeState(state);
    }
};
COMPONENT(PetModelPreviewObserver);

static const bool arePetsPreviewed =
    Showcase::Add("PetModelPreviewObserver", [] { Instantiate<PetModelPreviewObserver>(); });

}  // namespace game
