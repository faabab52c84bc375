/*
 * Shows the dice of one piece of equipment in a rolling panel and leads on to the odds and to
 * automatic rolling. A single EquipmentDice is shared by the panel, the automatic popup and its
 * start callback, so the wishes set there are the ones IsWished tests while the panel rolls.
 * Closing the popup stops the rolling and saves. The scenes at the end build on each other, each
 * tapping a little further than the last.
 */
#include "growth/equipment/dice/PopupDiceOption.h"

#include "game/dev/Showcase.h"
#include "growth/dice/PopupDicePer.h"
#include "growth/equipment/EquipmentRules.h"
#include "growth/equipment/dice/PopupDiceOptionAuto.h"

namespace game {

COMPONENT(PopupDiceOption);

// What each stat can come to.
static std::vector<StatText> RangesOf(const EquipmentSpecData& row) {
    std::vector<StatText> ranges;
    for (const DiceOptionSpecData* least : KxSpecData::GetDiceOptions(row.dice_option_id)) {
        const auto* best = KxSpecData::GetDiceOption(row.dice_option_id, "ss", least->stat);
        // The C rows stand for the stats, so each is listed once however many grades it has. If C
        // runs from 1 to 2 and SS from 8 to 10, the range is 1 to 10. A stat without both grades
        // is left out.
        if (least->grade != "c" || !best) continue;
        ranges.push_back(
            StatText::Of(least->stat, ToRangeText(Utils::GetNumberByKMBT(least->stat_min),
                                                  Utils::GetNumberByKMBT(best->stat_max))));
    }
    return ranges;
}

void PopupDiceOption::Init(const EquipmentSpecData& row) {
    // New dice for each Init, so wishes from an earlier opening do not carry over.
    _dice = std::make_shared<EquipmentDice>(row);
    _cellEquip->Init(&row);
    _txtName->Value = EquipmentName(row);
    _diceStatsUI->Show(_dice);
}

void PopupDiceOption::OnClosed() {
    // Stops first, so that no automatic roll follows the save. The dice are tested because they
    // are null until Init has run.
    _diceStatsUI->StopAutoRolling();
    if (_dice && _dice->HasRolled()) KxUserData::SaveServerData();
}

void PopupDiceOption::OnclickDicePer() {
    KxUi::Open<PopupDicePer>(GradeOdds::OfWeights(eGrade::c, _dice->GradeWeights()),
                             RangesOf(_dice->Row()));
}

void PopupDiceOption::OnClickDiceOptionAuto() {
    // Captures the panel and the dice, not this popup. The panel is tested because it may be gone
    // by the time the callback runs, and the bound predicate holds its own share of the dice.
    KxUi::Open<PopupDiceOptionAuto>(_dice, [panel = _diceStatsUI, dice = _dice] {
        if (panel) panel->StartAutoRolling(std::bind_front(&EquipmentDice::IsWished, dice));
    });
}

static void OpenDiceOfDagger() {
    Showcase::Give("dice", 1'000'000);
    Showcase::Ready();
    KxUi::Open<PopupDiceOption>(
        *KxSpecData::GetEquipment(KxUserData::Mine().GetEquippedID(eEquipmentType::dagger)));
    Finger::Tap("btnLock");  // all are locked
}

static void OpenDiceWishes() {
    OpenDiceOfDagger();
    Finger::Tap("btnAuto");
    Finger::Tap("_check");
}

static void RollDiceByThemselves() {
    OpenDiceWishes();
    // A higher wished step is met by fewer rolls, so the rolling goes on longer before a line
    // fits.
    for (int step = 0; step < 10; ++step) Finger::Tap("_step/btnMore");
    Finger::Tap("_btnStart");
}

static const bool areDiceShown =
    Showcase::Add("PopupDiceOption/empty",
                  [] {
                      KxUserData::AddEquipment(13, 1);
                      KxUi::Open<PopupDiceOption>(*KxSpecData::GetEquipment(13));
                  }) &&
    Showcase::Add("PopupDiceOption/day365", {.Day = 365}, &OpenDiceOfDagger) &&
    Showcase::Add("PopupDiceOption/locked", {.Day = 365},
                  [] {
                      OpenDiceOfDagger();
                      Finger::Tap("btnLock");
                  }) &&
    Showcase::Add("PopupDiceOption/rolling", {.Day = 365}, &RollDiceByThemselves) &&
    Showcase::Add("PopupDiceOptionAuto", {.Day = 365}, &OpenDiceWishes) &&
    Showcase::Add("PopupDicePer", {.Day = 365},
                  [] {
                      OpenDiceOfDagger();
                      Finger::Tap("btnOdds");
                  }) &&
    Showcase::Measure("growth_auto_roll_ms", "PopupDiceOption/rolling", [] { Finger::Wait(2); });

}  // namespace game
