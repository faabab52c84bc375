#include "growth/dice/DiceFinger.h"

#include <algorithm>

#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "game/dev/Finger.h"

namespace game::DiceFinger {
namespace {

constexpr double RollsToBegin = 5;
constexpr double Riches = 1000;  // with so many rolls he holds out for the best
constexpr int MostHolds = 6;

double RollsLeft(const DiceSource& dice) {
    double rolls = std::numeric_limits<double>::max();
    for (const Price& price : dice.Prices())
        rolls = std::min(rolls, Wallet::Count(price.Kind, price.Id) / price.Amount);
    return rolls;
}

bool IsGood(const DiceLine& line, eGrade least) {
    return !line.Grade.empty() && Utils::GetGradeToInt(line.Grade) >= static_cast<int>(least);
}

bool WaitsForMore(const DiceSource& dice, eGrade least) {
    return dice.Refusal().empty() &&
           std::ranges::any_of(dice.Lines(), [least](const DiceLine& line) {
               return line.IsFree() && !IsGood(line, least);
           });
}

eGrade WantedGrade(const DiceSource& dice) {
    return RollsLeft(dice) >= Riches ? eGrade::ss : eGrade::s;
}

}  // namespace

bool WantsToRoll(const DiceSource& dice) {
    return RollsLeft(dice) >= RollsToBegin && WaitsForMore(dice, WantedGrade(dice));
}

void Roll(const DiceSource& dice) {
    const eGrade least = WantedGrade(dice);
    const auto lockGood = [&] {
        const std::vector<DiceLine> lines = dice.Lines();
        for (int i = 0; i < std::ssize(lines); ++i) {
            const bool isGood = IsGood(lines[i], least);
            if (lines[i].IsOpen && lines[i].CanLock && lines[i].IsLocked != isGood)
                Finger::Tap(Format("btnLock[{0}]", i));
        }
    };
    lockGood();
    for (int holds = 0; holds < MostHolds && WaitsForMore(dice, least); ++holds) {
        const auto hasNewGood = [&] {
            return std::ranges::any_of(dice.Lines(), [least](const DiceLine& line) {
                return line.IsFree() && IsGood(line, least);
            });
        };
        if (!Finger::HoldUntil("btnRoll", hasNewGood)) return;
        lockGood();
    }
}

}  // namespace game::DiceFinger
