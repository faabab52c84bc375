#include "growth/equipment/dice/PopupDiceOptionAuto.h"

#include "core/looks/GradeText.h"

namespace game {

COMPONENT(PopupDiceOptionAuto);

namespace {

struct OptionOfDice {
    std::shared_ptr<EquipmentDice> Dice;
    const DiceOptionSpecData* Option = nullptr;
};

class CellDiceOptionAuto : public ListCell<OptionOfDice> {
public:
    DESCRIBE(CellDiceOptionAuto);

    void Show(const OptionOfDice& item) override {
        _item = item;
        const DiceOptionSpecData* option = item.Option;
        const auto wish = item.Dice->Wishes.find(option->stat);
        const bool isWished = wish != item.Dice->Wishes.end();
        _check->SetCheckBox(isWished);
        _txtStat->Value = StatText::Of(option->stat, 0).Name;
        _step->Wording = [option](int step) {
            return StatText::Of(option->stat, ValueAtStep(*option, step)).Value;
        };
        _step->SetRange(0, TopStepOf(*option));
        _step->SetValue(isWished ? wish->second : 0);
        _cgStatPanel->Alpha = isWished ? 1 : 0.5F;
        _cgStatPanel->BlocksTouches = isWished;
    }

private:
    FIELD(Ref<CheckBox>, _check);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Stepper>, _step);
    FIELD(Ref<Group>, _cgStatPanel);
    HANDLER(OnClickCheck, bool isChecked) {
        if (isChecked) {
            SaveOption(_step->Value());
        } else {
            _item.Dice->Wishes.erase(_item.Option->stat);
        }
        TellOfChange();
    }
    HANDLER(SaveOption, int step) { _item.Dice->Wishes[_item.Option->stat] = step; }

    OptionOfDice _item;
};
COMPONENT(CellDiceOptionAuto);

}  // namespace

void PopupDiceOptionAuto::Init(std::shared_ptr<EquipmentDice> dice, std::function<void()> onStart) {
    _dice = std::move(dice);
    _onStart = std::move(onStart);
    _grade->Wording = [dice = _dice](int index) {
        return ToLocalizedStringFormat("auto_dice_grade",
                                       Utils::GetColoredGrade(ToName(dice->StopGrade(index))));
    };
    _grade->SetRange(0, _dice->StopCount() - 1);
    _grade->SetValue(_dice->StopIndex());
    const std::vector<Price> prices = _dice->Prices();
    _btnStart->Show(prices.empty() ? Price() : prices.front());
    Refresh();
}

void PopupDiceOptionAuto::OnChooseGrade(int index) {
    _dice->ChooseStop(index, false);
    Refresh();
}

// A wish that is no longer on offer goes, and none asks for more than its top step.
void PopupDiceOptionAuto::Refresh() {
    std::vector<OptionOfDice> items;
    std::map<std::string, int> kept;
    for (const DiceOptionSpecData* option : _dice->OptionsToWishFor()) {
        items.push_back({_dice, option});
        if (const auto wish = _dice->Wishes.find(option->stat); wish != _dice->Wishes.end())
            kept[option->stat] = std::min(wish->second, TopStepOf(*option));
    }
    _dice->Wishes = std::move(kept);
    _list->Show(std::move(items));
}

void PopupDiceOptionAuto::OnClickStartDice() {
    const std::string_view refusal = _dice->Wishes.empty()           ? "auto_dice_select_option"
                                     : !_dice->HasFreeLine()         ? "auto_dice_option_all_lock"
                                     : !Wallet::Has(_dice->Prices()) ? "skillrune_roll_desc3"
                                                                     : "";
    if (!refusal.empty()) return KxUi::ShowAlert(ToLocalizedString(refusal));
    ClosePopup();
    _onStart();
}

}  // namespace game
