/*
 * Reveals the finds of a summon and, if asked, repeats it. Init starts the grid and locks the
 * buttons for as long as the reveal takes; a timer then calls OnLastCellShown, which unlocks them
 * and may start a second timer for the repeat. Both timers belong to the popup and are stopped
 * when it closes.
 */
#include "collection/summon/CellSummon.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/daily/SpinAndSummon.h"

namespace game {

COMPONENT(PopupSummonReward);

constexpr TweenId Arriving = "SummonScrollFx";
constexpr TweenId AutoWait = "WaitAutoSummon";
constexpr double AltarAutoSeconds = 0.75;

void PopupSummonReward::Init(std::vector<RevealGrid::Find> finds, eSummonType type) {
    const bool isAltar = type == eSummonType::altar;
    _txtTitle->Value = SummonTitle(type);
    _skip->GetGameObject().SetActive(!isAltar);
    _summonTicketUI->GetGameObject().SetActive(type == eSummonType::pet_char);
    _cellSummon->SetType(type);
    _cellSummon->IsTouchLocked = true;
    // Skip wins over auto, so with both ticked nothing is played. The altar ignores skip, whose
    // box is hidden there, and comes at once.
    const double seconds =
        _grid->Show(std::move(finds), _skip->IsCheck() && !isAltar  ? eReveal::None
                                      : _auto->IsCheck() || isAltar ? eReveal::AtOnce
                                                                    : eReveal::Slow);
    // Timers left from an earlier Init would unlock the buttons or repeat the summon in the middle
    // of this reveal.
    Tween::Kill(Arriving, this);
    Tween::Kill(AutoWait, this);
    Tween::After(seconds, this, [this] { OnLastCellShown(); }).Id(Arriving).RealTime();
}

void PopupSummonReward::OnLastCellShown() {
    _cellSummon->IsTouchLocked = false;
    // The box is read now and not in Init, so ticking or clearing it during the reveal still
    // counts.
    if (!_auto->IsCheck()) return;
    const double wait = _cellSummon->Type() == eSummonType::altar ? AltarAutoSeconds : 0;
    Tween::After(wait, this, [this] { _cellSummon->SummonAgain(); }).Id(AutoWait).RealTime();
}

void PopupSummonReward::OnClickAuto(bool isOn) {
    // Stops just the coming repeat. The Arriving timer has to go on, since it is what unlocks the
    // buttons.
    if (!isOn) Tween::Kill(AutoWait, this);
}

// Without these steps a repeat could still be paid after closing, or the next opening could begin
// with auto on.
void PopupSummonReward::OnClosed() {
    Tween::Kill(Arriving, this);
    Tween::Kill(AutoWait, this);
    _auto->SetCheckBox(false);
    _skip->SetCheckBox(false);
    _cellSummon->ForgetLast();
}

namespace {

void ShowSummonOf(eSummonType type, Summon::eWay way, int level) {
    KxUserData::Mine().Profile()._summonLv.at(static_cast<int>(type)) = level;
    // While the free first summon is due, Obstacle refuses the other ways, so it is marked as
    // used.
    if (way != Summon::First) KxUserData::SetFirstSummon(type);
    Showcase::Give("gem", 9'999'999);
    Showcase::Give("pet_summon_ticket", 24);
    Summon summon(type, way);
    // Finds() is empty until the summon has run, so this comes before the popup is opened.
    summon.Run();
    KxUi::Open<PopupSummonReward>(summon.Finds(), type);
    Finger::Wait(3.5);
}

const bool areSummonsShown =
    Showcase::Add("PopupSummonReward/first",
                  [] { ShowSummonOf(eSummonType::equipment, Summon::First, 1); }) &&
    Showcase::Add("PopupSummonReward/pets", {.Day = 30},
                  [] { ShowSummonOf(eSummonType::pet_char, Summon::Button1, 20); }) &&
    Showcase::Add("PopupSummonReward/cards", {.Day = 7},
                  [] { ShowSummonOf(eSummonType::card, Summon::Button1, 12); }) &&
    Showcase::Add("PopupSummonReward/skills", {.Day = 7},
                  [] { ShowSummonOf(eSummonType::skill, Summon::Button2, 8); }) &&
    Showcase::Add("PopupSummonReward/most", {.Day = 365},
                  [] { ShowSummonOf(eSummonType::equipment, Summon::Button2, 20); }) &&
    Showcase::Add("PopupSummonReward/altar", {.Day = 365},
                  [] { ShowSummonOf(eSummonType::altar, Summon::Button2, 1); });

}  // namespace
}  // namespace game
