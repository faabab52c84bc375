#include "growth/dice/DiceFinger.h"

#include <algorithm>

#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "game/dev/Finger.h"

namespace game::DiceFinger {
namespace {

constexpr double RollsToBegin = 5;
constexpr double RollsToGamble = 100;  // with so many he gives up a good line for the best
constexpr double RollsInReserve = 30;  // to win back what that has cost him
constexpr int MostHolds = 6;

bool IsGood(const DiceLine& line, eGrade least) {
    return !line.Grade.empty() && Utils::GetGradeToInt(line.Grade) >= static_cast<int>(least);
}

double RollsFor(const std::vector<Price>& prices) {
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
    const int locks = static_cast<int>(std::ranges::count_if(lines, isGood));
    return RollsFor(dice.Prices(locks));
}

void LockGood(const DiceSource& dice, eGrade least) {
    const std::vector<DiceLine> lines = dice.Lines();
    for (int i = 0; i < std::ssize(lines); ++i) {
        if (lines[i].IsOpen && lines[i].CanLock && lines[i].IsLocked != IsGood(lines[i], least))
            Finger::Tap(Format("btnLock[{0}]", i));
    }
}

// A held button must not stop before that grade.
void AskForTheBest(const DiceSource& dice) {
    for (int step = 1; step < dice.StopCount(); ++step) Finger::TryTap("_stop/btnMore");
}

void RollFor(const DiceSource& dice, eGrade least, double rollsToKeep) {
    const auto isDone = [&] {
        return RollsLeft(dice, least) <= rollsToKeep ||
               std::ranges::any_of(dice.Lines(), [least](const DiceLine& line) {
                   return line.IsFree() && IsGood(line, least);
               });
    };
    for (int holds = 0; holds < MostHolds && RollsLeft(dice, least) > rollsToKeep; ++holds) {
        LockGood(dice, least);
        if (!Finger::HoldUntil("btnRoll", isDone)) return;
    }
}

}  // namespace

bool WantsToRoll(const DiceSource& dice) {
    return RollsLeft(dice, eGrade::s) >= RollsToBegin ||
           RollsLeft(dice, eGrade::ss) >= RollsToGamble;
}

void Roll(const DiceSource& dice) {
    AskForTheBest(dice);
    if (RollsLeft(dice, eGrade::ss) >= RollsToGamble) RollFor(dice, eGrade::ss, RollsInReserve);
    RollFor(dice, eGrade::s, 0);
    LockGood(dice, eGrade::s);
}

}  // namespace game::DiceFinger
