/*
 * Offers the player level 1 SSS equipment and grants one of the piece that is tapped. Each cell
 * shows a piece with its stats and unique option, and a tap passes the cell's row up to the popup
 * it sits in. Take then grants the piece, runs the caller's callback, closes the popup and shows
 * the rewards, in that order.
 */
#include "growth/equipment/sss/PopupEquipExchange.h"

#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipmentRules.h"
#include "shell/cells/CellEquipment.h"
#include "stats/HeroView.h"

namespace game {

COMPONENT(PopupEquipExchange);

class CellEquipExchange : public ListCell<const EquipmentSpecData*> {
public:
    DESCRIBE(CellEquipExchange);

    void Show(const EquipmentSpecData* const& row) override {
        const EquipmentStatSpecData* stat = KxSpecData::GetEquipmentStat(row->rNo);
        const EquipmentUniqueOptionSpecData* unique =
            KxSpecData::GetEquipmentUniqueOption(row->rNo);
        _cellEquip->Init(row);
        // An equipment record whose level is still 0 is shown with the stats of level 1.
        _txtStat->Value =
            stat ? stat->ToStringEquipStats(std::max(RecordOf(*row)._level, 1), "") : "";
        _txtUniqueOption->Value =
            unique ? unique->ToStringInfo(1, HeroView::GetStats()) : ToLocalizedString("empty");
    }

private:
    FIELD(Ref<CellEquipment>, _cellEquip);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Text>, _txtUniqueOption);
    HANDLER(OnClick) {
        GetGameObject().GetComponentInParent<PopupEquipExchange>()->Take(*_cellEquip->Row());
    }
};
COMPONENT(CellEquipExchange);

void PopupEquipExchange::OnEnable() {
    _list->Show(KxSpecData::GetEquipments(eGrade::sss, 1));
    _list->ScrollTo(0);
}

void PopupEquipExchange::Take(const EquipmentSpecData& row) {
    if (!IsActive()) return;
    const std::vector<RewardData> given = Grant({RewardOf(row, 1)});
    // Must come before ClosePopup, since OnClosed drops the callback. The exchange empties the
    // member before the call, so a second Take finds nothing to run.
    if (const auto takeVoucher = std::exchange(CallBackReward, nullptr)) takeVoucher();
    ClosePopup();
    KxUi::ShowRewards(given, 1.5);
}

static const bool isEquipExchangeShown =
    Errands::Answer(ePopup::PopupEquipExchange, [] { Finger::Tap("btnExchange"); }) &&
    Showcase::Add("PopupEquipExchange/new") &&
    Showcase::Add("PopupEquipExchange/day365", {.Day = 365});

}  // namespace game
