/*
 * Breaks one piece down into material, for a fee in tickets or gems. Chosen builds a new action
 * from the row, the fee tab and the stepper whenever one is needed, so the needs, the yield, the
 * button and the run itself all follow the same inputs.
 */
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipmentPopups.h"
#include "growth/equipment/sss/SssActions.h"
#include "shell/Screen.h"
#include "shell/cells/CellNeed.h"

namespace game {

class PopupEquipDisassemble : public Popup {
public:
    DESCRIBE(PopupEquipDisassemble, Popup);

    void Init(const EquipmentSpecData& row) {
        _row = &row;
        _fee->OnClickCell(0);
        _count->SetValue(1);
        RefreshUI();
    }

private:
    FIELD(Ref<ItemList>, _needs);
    FIELD(Ref<CellReward>, _cellYield);
    FIELD(Ref<CurrencyItem>, _haveMat);
    FIELD(Ref<CommonTab>, _fee);  // tickets or gems
    FIELD(Ref<Stepper>, _count);
    FIELD(Ref<PriceButton>, _btnDisassemble);

    bool PaysGems() const { return _fee->Selected() == 1; }
    DisassembleEquipment Chosen() const { return {*_row, PaysGems(), _count->Value()}; }

    HANDLER(RefreshUI) {
        // The controls can call this before Init has set a row, and Chosen would then read through
        // null.
        if (!_row) return;
        // Set before Chosen reads the count, since the limit depends on the fee. A limit of 7
        // gives 1 to 7; a limit of 0 still gives 1 to 1, so the popup shows the cost and yield of
        // one time.
        _count->SetRange(1, std::max(DisassembleEquipment::MostTimes(*_row, PaysGems()), 1));
        const Price yield = Chosen().Yield();
        _needs->Show(Need::Of(Chosen().Prices()));
        _cellYield->Init(Utils::ReplaceRewardData(ToName(yield.Kind), yield.Amount).value());
        _haveMat->Show(yield.Kind);
        _btnDisassemble->Show(Chosen());
    }

    HANDLER(OnclickDisassemble) {
        if (!KxUi::Try(Chosen(), 1.75)) return;
        // The run has used up copies and fee, so the limit and the amounts are worked out again.
        RefreshUI();
        GameObject* yield = &_cellYield->GetGameObject();
        Celebrate({.Sparks = yield, .Flash = yield, .Pop = yield, .Sound = "merge"});
    }

    const EquipmentSpecData* _row = nullptr;
};
COMPONENT(PopupEquipDisassemble);

void OpenEquipDisassemble(const EquipmentSpecData& row) { KxUi::Open<PopupEquipDisassemble>(row); }

static void ShowDisassembly() {
    KxUserData::AddEquipment(24, 13);
    Showcase::Give("gem", 9'999'999);
    OpenEquipDisassemble(*KxSpecData::GetEquipment(24));
}

static const bool isDisassemblyShown =
    Showcase::Add("PopupEquipDisassemble/no-tickets", &ShowDisassembly) &&
    Showcase::Add("PopupEquipDisassemble/gems", [] {
        ShowDisassembly();
        Finger::Tap("tabGem");
        Finger::Tap("btnMax");
    });

}  // namespace game
