/*
 * Shows the lines of a DiceSource and rolls them either while the button is held or by itself
 * until a wanted line comes. Both ways run as routines and share RollStep, which pays, refreshes
 * the panel and plays the effects. Both are wound up by Finish, which saves, recalls the stop
 * grade and raises Done: a hold gets there when the button is released, an automatic run through
 * StopAutoRolling. Show has to supply the source before any of this can work.
 */
#include "growth/dice/DicePanel.h"

#include "core/rewards/Rewards.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

COMPONENT(DicePanel);

namespace {

constexpr double AutoStepSeconds = 0.05;

// The cell needs the source beside the line, because it sets the lock there and not on its own
// copy.
struct LineOfSource {
    std::shared_ptr<DiceSource> Source;
    DiceLine Line;
};

// What the button shows. The panel rolls without it, since a hold is saved only at its end.
class NextRoll : public PlayerAction {
public:
    explicit NextRoll(std::shared_ptr<DiceSource> source) : _source(std::move(source)) {}

    std::string_view Obstacle() const override { return _source->Refusal(); }
    std::vector<Price> Prices() const override { return _source->Prices(); }

private:
    void Do() override {}

    std::shared_ptr<DiceSource> _source;
};

class CellDiceLine : public ListCell<LineOfSource> {
public:
    DESCRIBE(CellDiceLine);

    void Show(const LineOfSource& item) override {
        constexpr Color Faint{0.66F, 0.68F, 0.82F, 1};
        // Kept because Cheer and ToggleLock read the line long after this call.
        _item = item;
        const DiceLine& line = item.Line;
        const bool isRolled = !line.Grade.empty();
        _imgRow->Skin = line.IsLocked ? "row-ready" : "inset";
        _imgGrade->Skin = isRolled ? "cell-" + line.Grade : "cell-empty";
        _txtGrade->Value = isRolled ? ToUpper(line.Grade) : line.IsOpen ? "?" : "";
        _goClosed->SetActive(!line.IsOpen);
        _txtStat->Value = line.Text;
        _txtStat->Tint = isRolled ? White : Faint;
        _txtValue->Value = line.Value;
        _btnLock->SetActive(line.IsOpen && line.CanLock);
        _goLockOn->SetActive(line.IsLocked);
        _goLockOff->SetActive(!line.IsLocked);
    }

    // A good line is felt even if nobody waited for it.
    void Cheer() {
        const bool isGood = Utils::GetStringToGrade(_item.Line.Grade) >= eGrade::a;
        Celebrate({.Flash = isGood ? &GetGameObject() : nullptr,
                   .Pop = &_imgGrade->GetGameObject(),
                   .Sound = isGood ? "eqOver1" : ""});
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Image>, _imgGrade);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Text>, _txtValue);
    FIELD(Ref<GameObject>, _goClosed);
    FIELD(Ref<GameObject>, _btnLock);
    FIELD(Ref<GameObject>, _goLockOn);
    FIELD(Ref<GameObject>, _goLockOff);
    HANDLER(ToggleLock) {
        // The cell's index serves as the line number, so the list must keep the order of Lines().
        _item.Source->SetLock(Index(), !_item.Line.IsLocked);
        TellOfChange();
    }

    LineOfSource _item;
};
COMPONENT(CellDiceLine);

}  // namespace

void DicePanel::Show(std::shared_ptr<DiceSource> source) {
    // Has to come before the source is replaced, since Finish saves and recalls the stop for the
    // source that was rolling.
    StopAutoRolling();
    _source = std::move(source);
    _stop->Wording = [source = _source](int index) { return source->StopText(index); };
    _stop->SetRange(0, _source->StopCount() - 1);
    Refresh();
}

void DicePanel::Refresh() {
    if (!_source) return;
    std::vector<LineOfSource> lines;
    for (DiceLine& line : _source->Lines()) lines.push_back({_source, std::move(line)});
    _lines->Show(std::move(lines));
    if (_sets) _sets->Show(_source->ChosenSet());
    _stop->SetValue(_source->StopIndex());
    _btnRoll->Show(NextRoll(_source));
    _goNoPrice->SetActive(_source->Prices().empty());
}

void DicePanel::OnClickSet(int set) {
    _source->ChooseSet(set);
    OnLinesChanged();
}

void DicePanel::OnLinesChanged() {
    Refresh();
    Change();
}

bool DicePanel::IsClosing() const {
    const Popup* popup = GetGameObject().GetComponentInParent<Popup>();
    return popup && !popup->IsActive();
}

// Makes up to the given number of rolls but refreshes only once. If 100 are asked for and the 7th
// brings a wanted line, it stops after 7, and only the new lines of that 7th roll are cheered.
bool DicePanel::RollStep(int rolls, const std::function<bool(int line)>& isWanted) {
    std::vector<int> fresh;
    std::optional<int> lucky;
    int done = 0;
    // Refusal is asked before each roll, as the one before has used up part of the wallet.
    for (; done < rolls && !lucky && _source->Refusal().empty(); ++done) {
        fresh = _source->PayAndRoll();
        if (const auto found = std::ranges::find_if(fresh, isWanted); found != fresh.end())
            lucky = *found;
    }
    if (done == 0) return false;

    // The refresh goes first because Cheer judges by the line its cell was last given, which would
    // otherwise be the old one.
    OnLinesChanged();
    const std::vector<CellDiceLine*> cells = _lines->Cells<CellDiceLine>();
    for (const int line : fresh) cells.at(line)->Cheer();
    if (lucky) {
        GameObject* row = &cells.at(*lucky)->GetGameObject();
        Celebrate({.Sparks = row, .Flash = row, .Sound = "eqOver1"});
    } else {
        Sound::Play("tick");
    }
    // Running short midway still answers true: with three rolls asked for and dice for two, the
    // two are shown, and the caller meets the refusal on its next step.
    return !lucky;
}

void DicePanel::OnPressRoll() {
    // The exchange stands last so that a press during an automatic run leaves _isHeld false.
    // Otherwise the release would call Finish and end that run.
    if (!_source || IsAutoRolling() || std::exchange(_isHeld, true)) return;
    StartRoutine(Hold());
}

Routine DicePanel::Hold() {
    for (int step = 0; !IsClosing(); ++step) {
        if (!_source->Refusal().empty()) {
            const std::string why = NextRoll(_source).RefusalText();
            if (!why.empty()) KxUi::ShowAlert(why);
            co_return;
        }
        // Leaving the routine keeps _isHeld set, so no new hold starts before the release, which
        // then calls Finish.
        if (!RollStep(_source->RollsInStep(step), std::bind_front(&DiceSource::StopsAt, _source)))
            co_return;
        co_await RealSeconds(_source->SecondsAfter(step));
    }
}

void DicePanel::OnReleaseRoll() {
    if (std::exchange(_isHeld, false)) Finish();
}

void DicePanel::StartAutoRolling(std::function<bool(int line)> isWanted) {
    StopAllRoutines();
    _isWanted = std::move(isWanted);
    // IsAutoRolling reads the state of this very object. Without it StopAutoRolling would return
    // early, and the run would end without Finish.
    _goAutoDicePanel->SetActive(true);
    StartRoutine(RollByItself());
}

// Without dice it says so and waits, for more may drop.
Routine DicePanel::RollByItself() {
    bool isWaiting = false;
    while (!IsClosing()) {
        // Keeps the former state to give the alert once per shortage: it stays quiet while the
        // dice are lacking, and speaks again if they come back and run out anew.
        const bool hasWaited = std::exchange(isWaiting, !_source->Refusal().empty());
        if (isWaiting) {
            if (!hasWaited) KxUi::ShowAlert(ToLocalizedString("skillrune_roll_desc3"));
        } else {
            _imgDie->Sprite = Format("props/die{0}", Random::Looks().Range(1, 7));
            // A refusal was ruled out just above, so false means here that a wanted line has come.
            if (!RollStep(1, _isWanted)) {
                KxUi::ShowAlert(ToLocalizedString("auto_dice_appear_option"));
                break;
            }
        }
        co_await Seconds(AutoStepSeconds);
    }
    StopAutoRolling();
}

void DicePanel::StopAutoRolling() {
    if (!IsAutoRolling()) return;
    // Hidden before Finish, so listeners of Done find the run over, and a later call, such as that
    // from OnDisable, does nothing.
    _goAutoDicePanel->SetActive(false);
    Finish();
}

void DicePanel::Finish() {
    StopAllRoutines();
    if (_source->HasRolled()) KxUserData::SaveData();
    // Drops a stop that was chosen without being remembered and returns to the recorded one. The
    // stepper is set again to match.
    _source->RecallStop();
    _stop->SetValue(_source->StopIndex());
    Done();
}

void DicePanel::ShowAutoDiceChangingAlert() {
    KxUi::ShowAlert(ToLocalizedString("auto_dice_changing_please_stop"));
}

}  // namespace game
