/*
 * Lets the player choose a stop grade and, for each stat, the least step that ends automatic
 * rolling. The cells write straight into Wishes on the shared EquipmentDice, and Refresh trims
 * that map to what the grade offers before it redraws the list and the start button. Nothing is
 * rolled here: a permitted start closes the popup and calls the callback given to Init.
 */
#include "growth/equipment/dice/PopupDiceOptionAuto.h"

#include "core/looks/GradeText.h"

namespace game {

COMPONENT(PopupDiceOptionAuto);

namespace {

// Carries the dice along with the option, so that a cell can reach the wishes without knowing the
// popup.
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
        // The stepper counts whole steps, and this turns them into the stat's value: with least 2
        // and unit 0.5, step 3 is worded as the value 3.5.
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
            // An unwished cell stands at step 0, so ticking it first asks for the stat at any
            // value.
            SaveOption(_step->Value());
        } else {
            // Being absent from the map is what makes a stat unwished; a step of 0 is still a
            // wish.
            _item.Dice->Wishes.erase(_item.Option->stat);
        }
        TellOfChange();
    }
    HANDLER(SaveOption, int step) { _item.Dice->Wishes[_item.Option->stat] = step; }

    OptionOfDice _item;
};
COMPONENT(CellDiceOptionAuto);

// What the button shows. The panel behind the popup rolls.
class StartRolling : public PlayerAction {
public:
    explicit StartRolling(std::shared_ptr<EquipmentDice> dice) : _dice(std::move(dice)) {}

    std::string_view Obstacle() const override {
        // Missing wishes are reported before locked lines, so with both problems the player hears
        // of the wishes first.
        if (_dice->Wishes.empty()) return "auto_dice_select_option";
        return _dice->HasFreeLine() ? "" : "auto_dice_option_all_lock";
    }
    std::vector<Price> Prices() const override { return _dice->Prices(); }
    std::string_view LackKey() const override { return "skillrune_roll_desc3"; }

private:
    void Do() override {}

    std::shared_ptr<EquipmentDice> _dice;
};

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
        // Steps are counted on the scale of the chosen grade, so a wish for step 7 becomes 5 where
        // the top step is 5.
        if (const auto wish = _dice->Wishes.find(option->stat); wish != _dice->Wishes.end())
            kept[option->stat] = std::min(wish->second, TopStepOf(*option));
    }
    // Has to happen before the list and the button are shown, since the cells and StartRolling
    // both read the wishes.
    _dice->Wishes = std::move(kept);
    _list->Show(std::move(items));
    _btnStart->Show(StartRolling(_dice));
}

void PopupDiceOptionAuto::OnClickStartDice() {
    const StartRolling start(_dice);
    // StartRolling is only asked here, not run, as its Do is empty; without this test the callback
    // would start rolling with no wish or no free line.
    if (!start.IsAllowed()) return KxUi::ShowAlert(start.RefusalText());
    ClosePopup();
    _onStart();
}

}  // namespace game
