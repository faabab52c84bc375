/*
 * Plays a dice panel by tapping its buttons and reading the outcome back from the source.
 * RollsLeft is the measure behind both the questions and the scripts: it falls to 0 once the open
 * lines are good enough or the wallet is short. The scripts first raise the stop grade, then
 * RollFor takes turns between locking and holding, and a last LockGood secures what the final hold
 * brought.
 */
#include "growth/dice/DiceFinger.h"

#include <algorithm>

#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "game/dev/Finger.h"
#include "game/dev/StrikingPower.h"

namespace game::DiceFinger {
namespace {

constexpr double RollsToGamble = 100;  // with so many he looks for the very best in a second set
constexpr int MostHolds = 6;
constexpr double ClearlyMore = 1.15;  // the power tells only about how hard he strikes

bool IsGood(const DiceLine& line, eGrade least) {
    return !line.Grade.empty() && Utils::GetGradeToInt(line.Grade) >= static_cast<int>(least);
}

double RollsFor(const std::vector<Price>& prices) {
    // The scarcest price decides, and no price at all gives 0. A price of 3 with 10 in the wallet
    // gives 3.33 rolls, so callers compare with 1 and not with 0.
    double rolls = prices.empty() ? 0 : std::numeric_limits<double>::max();
    for (const Price& price : prices)
        rolls = std::min(rolls, Wallet::Count(price.Kind, price.Id) / price.Amount);
    return rolls;
}

// For all that is not good yet. Nothing more to win is no roll.
double RollsLeft(const DiceSource& dice, eGrade least) {
    if (RollsFor(dice.Prices(0)) < 1) return 0;  // the lines take longer to look at
    const std::vector<DiceLine> lines = dice.Lines();
    const auto isGood = [least](const DiceLine& line) { return IsGood(line, least); };
    if (std::ranges::all_of(lines, [&](auto& line) { return !line.IsOpen || isGood(line); }))
        return 0;
    // Counts good lines as locked even before they are, since LockGood runs ahead of each hold.
    const int locks = static_cast<int>(std::ranges::count_if(lines, isGood));
    return RollsFor(dice.Prices(locks));
}

void LockGood(const DiceSource& dice, eGrade least) {
    const std::vector<DiceLine> lines = dice.Lines();
    for (int i = 0; i < std::ssize(lines); ++i) {
        // The button toggles, so it is tapped only where the lock is wrong. This also opens locks:
        // when the goal rises from s to ss, a locked s line is released to be rolled again.
        if (lines[i].IsOpen && lines[i].CanLock && lines[i].IsLocked != IsGood(lines[i], least))
            Finger::Tap(Format("btnLock[{0}]", i));
    }
}

// A held button must not stop before that grade.
void AskForTheBest(const DiceSource& dice) {
    for (int step = 1; step < dice.StopCount(); ++step) Finger::TryTap("_stop/btnMore");
}

void RollFor(const DiceSource& dice, eGrade least, int mostHolds = MostHolds) {
    const auto isDone = [&] {
        return RollsLeft(dice, least) < 1 ||
               std::ranges::any_of(dice.Lines(), [least](const DiceLine& line) {
                   // A good line that is still free would be drawn anew by the next roll, so the
                   // hold ends here and the next round locks it.
                   return line.IsFree() && IsGood(line, least);
               });
    };
    for (int holds = 0; holds < mostHolds && RollsLeft(dice, least) >= 1; ++holds) {
        LockGood(dice, least);
        if (!Finger::HoldUntil("btnRoll", isDone)) return;
    }
}

}  // namespace

bool WantsToRoll(const DiceSource& dice, double atLeast) {
    return RollsLeft(dice, eGrade::s) >= atLeast;
}

bool WantsToGamble(const DiceSource& dice) { return RollsLeft(dice, eGrade::ss) >= RollsToGamble; }

int CountGood(const DiceSource& dice) {
    return static_cast<int>(
        std::ranges::count_if(dice.Lines(), [](auto& line) { return IsGood(line, eGrade::s); }));
}

void RollForOneLine(const DiceSource& dice) {
    AskForTheBest(dice);
    RollFor(dice, eGrade::s, 1);
    LockGood(dice, eGrade::s);
}

void Roll(const DiceSource& dice, bool isInUse) {
    const auto choose = [](int set) { Finger::Tap(Format("_sets/btnPreset{0}", set + 1)); };
    const int usual = dice.ChosenSet();
    const double power = GetStrikingPower();
    const bool hasToLose = isInUse && !dice.Lines().front().Grade.empty();
    const bool tries = hasToLose && Finger::CanTap("_sets/btnPreset2");
    AskForTheBest(dice);
    if (tries) choose(usual == 0 ? 1 : 0);
    RollFor(dice, eGrade::s);
    // Going for ss gives up lines of grade s, so it happens only in the second set, where the
    // usual one stays untouched.
    if (tries && WantsToGamble(dice)) RollFor(dice, eGrade::ss);
    LockGood(dice, eGrade::s);
    // With a power of 1000 before, the new set must reach 1150 to be kept.
    if (tries && GetStrikingPower() < ClearlyMore * power) choose(usual);
}

}  // namespace game::DiceFinger
