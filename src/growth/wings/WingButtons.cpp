/*
 * Shows for one wing the button that fits its state and carries out the tap on it. Show keeps a
 * pointer to the row, which the handlers read, so it has to come before a tap and the row has to
 * outlive this use. The handlers don't redraw the buttons themselves: they raise Change, and
 * whoever listens calls Show again.
 */
#include "growth/wings/WingButtons.h"

#include "growth/wings/BuyWing.h"
#include "playerdata/growth/WingUserData.h"
#include "shell/flows/EventLink.h"

namespace game {

COMPONENT(WingButtons);

void WingButtons::Show(const WingSpecData& row) {
    constexpr int GuidedWingId = 1;
    _row = &row;
    const BuyWing purchase(row);
    const bool isOwned = HasWing(row.wing_id);
    const bool isWorn = KxUserData::IsWingEquiped(row.wing_id);
    const bool isOfEvent = IsRunningEvent(row.event_id);
    _btnPurchase->Show(purchase);
    // The conditions of the four buttons exclude each other, so at most one is on. A wing that is
    // neither owned, nor of a running event, nor priced has none.
    _btnPurchase->GetGameObject().SetActive(!isOwned && !isOfEvent && !purchase.Prices().empty());
    _guidContent->SetPath(
        row.wing_id == GuidedWingId ? "tab_training/subtab_wing/tab_wing/btn_buy_1" : "");
    _goStageLock->SetActive(purchase.IsStageLocked());
    _btnEvent->SetActive(!isOwned && isOfEvent && LeadsToEvent);
    _btnEquip->SetActive(isOwned && !isWorn);
    _btnUnequip->SetActive(isOwned && isWorn);
}

void WingButtons::OnClickWingPurchase() {
    if (KxUi::Try(BuyWing(*_row))) {
        KxUi::ShowAlert(ToLocalizedString("wing_purchase"));
        Celebrate({.Sparks = &GetGameObject(),
                   .Flash = GetGameObject().Parent(),
                   .Pop = &*_btnEquip,
                   .Sound = "rareFind"});
    }
    // Raised after a failed purchase too.
    Change();
}

void WingButtons::OnClickWingEquip() {
    if (KxUserData::IsWingEquiped(_row->wing_id)) return;
    KxUi::ShowAlert(ToLocalizedString("wing_equip_complete"));
    Wear(_row->wing_id);
}

void WingButtons::OnClickWingUnequip() { Wear(0); }

void WingButtons::Wear(int wingId) {
    KxUserData::SetWingEquip(wingId);
    KxUserData::SaveData();
    Sound::Play("eq");
    Change();
}

void WingButtons::OnClickGoEventPopup() {
    if (!FollowEventLink(_row->event_id, _row->event_guide_key)) Change();
}

}  // namespace game
