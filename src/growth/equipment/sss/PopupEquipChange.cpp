/*
 * Swaps a spare copy of one SSS piece for another piece of the same type, picked from two lists.
 * _from and _to hold the choice; the handlers change them and then call RefreshCells, which
 * rebuilds both lists, their selections and the button from these two alone. The second list stays
 * empty until a source is chosen and then offers every piece but that one.
 */
#include "core/Constants.h"
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipmentPopups.h"
#include "growth/equipment/sss/SssActions.h"
#include "shell/Screen.h"
#include "shell/cells/CellEquipment.h"

namespace game {

// Turns a spare copy of one SSS piece into one of another of its type.
class PopupEquipChange : public Popup {
public:
    DESCRIBE(PopupEquipChange, Popup);

    void Init(eEquipmentType type) {
        _type = type;
        _from = _to = nullptr;
        RefreshCells();
    }

private:
    using Piece = const EquipmentSpecData*;

    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<ItemList>, _changeCells);
    FIELD(Ref<GameObject>, _goChooseFirst);
    FIELD(Ref<PriceButton>, _btnChange);

    HANDLER(OnClickSelect, int index) {
        if (const Piece piece = _cells->Items<Piece>().at(index); HasSpareCopy(*piece)) {
            _from = piece;
            // The old target may be the very piece that is now the source, which the second list
            // leaves out.
            _to = nullptr;
        } else {
            // The earlier choice stays as it was, and the refresh below puts the selection back on
            // it.
            KxUi::ShowAlert(ToLocalizedString("PopupEquipChange_desc"));
        }
        RefreshCells();
    }

    HANDLER(OnClickChangeCell, int index) {
        _to = _changeCells->Items<Piece>().at(index);
        RefreshCells();
    }

    HANDLER(OnClickChange) {
        if (!KxUi::Try(ChangeSssEquipment(_from, _to))) return;
        KxUi::ShowRewards({RewardOf(*_to, 1)}, 2);
        Celebrate({.Sparks = &_btnChange->GetGameObject(), .Sound = "merge"});
        // While a spare is left, both choices stay, so the same change can be repeated. Clearing
        // has to wait until here, as the reward above still reads _to.
        if (!HasSpareCopy(*_from)) _from = _to = nullptr;
        RefreshCells();
    }

    static bool HasSpareCopy(const EquipmentSpecData& row) {
        return Wallet::Has(SpareCopiesOf(row, 1));
    }

    void RefreshCells() {
        std::vector<Piece> pieces;
        // The type's enum value is the index into the array, so the two must keep the same order.
        // The ids are those of the first star, and BestStarOf swaps each for the row to show.
        for (const int id : Utils::EQUIPMENT_SSS_STAR_1_ARRAY.at(static_cast<int>(_type)))
            pieces.push_back(&BestStarOf(*KxSpecData::GetEquipment(id)));
        _cells->Show(pieces);
        _cells->Select(_cells->IndexOf(_from));
        // Without a source everything goes. With three pieces and one of them chosen, two are
        // left.
        std::erase_if(pieces, [&](Piece piece) { return !_from || piece == _from; });
        _changeCells->Show(pieces);
        _changeCells->Select(_changeCells->IndexOf(_to));
        _goChooseFirst->SetActive(!_from);
        // Either pointer may be null here, so the action has to cope with an unfinished choice.
        _btnChange->Show(ChangeSssEquipment(_from, _to));
    }

    eEquipmentType _type{};
    Piece _from = nullptr;
    Piece _to = nullptr;
};
COMPONENT(PopupEquipChange);

void OpenEquipChange(eEquipmentType type) { KxUi::Open<PopupEquipChange>(type); }

static void ShowSssChange() {
    // Piece 33 gets one copy and the others three, so the list holds pieces with different numbers
    // to spare.
    for (const int id : {25, 29, 33}) KxUserData::AddEquipment(id, id == 33 ? 1 : 3);
    Showcase::Give("equipChangeCurrency", 4);
    OpenEquipChange(eEquipmentType::dagger);
}

static const bool isSssChangeShown = Showcase::Add("PopupEquipChange/new", &ShowSssChange) &&
                                     Showcase::Add("PopupEquipChange/chosen", [] {
                                         ShowSssChange();
                                         Finger::Tap("_cells/GivenEquipment");
                                         Finger::Tap("_changeCells/CellEquipment");
                                     });

}  // namespace game
