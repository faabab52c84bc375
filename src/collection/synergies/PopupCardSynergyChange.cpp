/*
 * Swaps the synergy in one slot of a card for another, paid with copies of that card or with a
 * voucher. The popup builds a new action from the selected slot whenever it lists candidates,
 * shows a price or rolls, so only the slot index is kept between taps. A roll changes the card
 * through Try and then saves to the server; the callback of that save redraws the popup and plays
 * the effects.
 */
#include "collection/cards/CardPopup.h"
#include "collection/synergies/CardSynergyInfo.h"
#include "collection/synergies/ChangeSynergy.h"
#include "shell/cells/CellCard.h"

namespace game {

std::vector<int> ChangeSynergy::Candidates() const {
    // Slots count from 0 in the card and from 1 in the table.
    const auto& rows = KxSpecData::GetCardSynergysSlot(_slotIdx + 1);
    std::vector<int> types;
    // Has to come before the reads below: front and back need a row, and the card may have fewer
    // slots than the index asks for.
    if (rows.empty() || _slotIdx >= std::ssize(_card._synergy)) return types;
    const int low = rows.front()->synergy_type, high = rows.back()->synergy_type;
    // Every number between the first and the last row's type is offered, so the rows must be in
    // order of type and without gaps. With types 3 to 6 and a 4 in the slot, the result is 3, 5
    // and 6. If first and last are equal, the slot offers nothing.
    for (int type = low; low < high && type <= high; ++type) {
        if (type != _card._synergy[_slotIdx]) types.push_back(type);
    }
    return types;
}

std::string_view ChangeSynergy::Obstacle() const {
    // Init hides the voucher button for other grades; this check keeps the action itself from
    // running for them.
    if (_pay == eSynergyPay::Voucher && RowOf(_card).grade != "sss") return Silent;
    return Candidates().empty() ? "card_synergy_no_other" : "";
}

std::vector<Price> ChangeSynergy::Prices() const {
    if (_pay == eSynergyPay::Voucher) return {{eItemType::cardVoucherSSS, 1}};
    // The id makes the price copies of this very card, not of cards in general.
    return {{eItemType::card, static_cast<double>(RowOf(_card).synergy_change_cnt), _card._id}};
}

// The card draws the new type by itself and is not handed the result of Candidates, so the two
// must agree on what can come up.
void ChangeSynergy::Do() { _card.ChangeSynergy(_slotIdx); }

class PopupCardSynergyChange : public CardPopup {
public:
    DESCRIBE(PopupCardSynergyChange, CardPopup);

private:
    static constexpr auto UploadKey = "cardChange";

    FIELD(Ref<CellCard>, _cellCard);
    FIELD(Ref<ItemList>, _cellSynergys);
    FIELD(Ref<ItemList>, _changeCellSynergys);
    FIELD(Ref<CardSynergyInfo>, _mySynergyInfo);
    FIELD(Ref<CardSynergyInfo>, _cardSynergyInfo);
    FIELD(Ref<Button>, _btnCopies);
    FIELD(Ref<Button>, _btnVoucher);
    FIELD(Ref<Image>, _imgNeedCard);
    FIELD(Ref<Text>, _txtNeedCnt);
    FIELD(Ref<Text>, _txtNeedVoucherCnt);

    void Init() override {
        _btnVoucher->GetGameObject().SetActive(RowOf(*_card).grade == "sss");
        _imgNeedCard->Sprite = KxRes::GetCardIconSprite(RowOf(*_card).card_type);
        OnClickSynergyCell(0);
    }

    // Of two slots with the same synergy the first is meant.
    HANDLER(OnClickSynergyCell, int index) {
        const std::vector<int>& types = _card->_synergy;
        // With types 5, 7, 5 a tap on the third cell selects slot 0. A card without synergies
        // makes at() throw, also when Init asks for slot 0.
        _selectIdx = static_cast<int>(std::ranges::find(types, types.at(index)) - types.begin());
        _cellCard->Init(_card);
        _cellSynergys->Show(types);
        _cellSynergys->Select(_selectIdx);
        _mySynergyInfo->Init(types[_selectIdx]);
        _changeCellSynergys->Show(Change(eSynergyPay::Copies).Candidates());
        ShowPrice(Change(eSynergyPay::Copies), *_btnCopies, *_txtNeedCnt);
        ShowPrice(Change(eSynergyPay::Voucher), *_btnVoucher, *_txtNeedVoucherCnt);
    }

    HANDLER(OnClickSynergyInfo, int index) {
        // The index counts the candidates on show, not the slots of the card.
        _cardSynergyInfo->Init(_changeCellSynergys->Items<int>().at(index));
    }

    HANDLER(OnClickChange) { Roll(eSynergyPay::Copies); }
    HANDLER(OnClickChangeVoucher) { Roll(eSynergyPay::Voucher); }

    ChangeSynergy Change(eSynergyPay pay) const { return {*_card, _selectIdx, pay}; }

    static void ShowPrice(const ChangeSynergy& change, Button& button, Text& text) {
        // Taking the front relies on Prices naming one price for either way of paying.
        const Price price = change.Prices().front();
        button.LooksEnabled = change.IsAllowed();
        text.Value = Format("<color={0}>{1}</color> / {2}", Wallet::Has(price) ? "green" : "red",
                            Wallet::Count(price.Kind, price.Id), price.Amount);
    }

    // The player sees the new synergy only when the service has it.
    void Roll(eSynergyPay pay) {
        // Once this succeeds the card already holds its new synergy, while the popup still shows
        // the old one.
        if (!KxUi::Try(Change(pay))) return;
        // The lock lives as long as the callback that holds it. The popup may be closed by the
        // time the answer comes, so self is checked, but the change is announced either way.
        KxUserData::SaveServerData([self = Ref(this), lock = CvsLoading::Block(UploadKey)] {
            TellOfCardChange();
            if (self && self->IsActive()) self->Reveal();
        });
    }

    void Reveal() {
        OnClickSynergyCell(_selectIdx);
        GameObject* mark = &_cellSynergys->Cells<CellSynergy>().at(_selectIdx)->GetGameObject();
        Celebrate({.Sparks = mark,
                   .Flash = &_mySynergyInfo->GetGameObject(),
                   .Pop = mark,
                   .Sound = "eqOver1"});
    }

    int _selectIdx = 0;
};
COMPONENT(PopupCardSynergyChange);

}  // namespace game
