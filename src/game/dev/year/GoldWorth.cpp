// How much stronger the gold of a day makes the stand-in.

#include "game/dev/StandIn.h"
#include "game/dev/StrikingPower.h"
#include "game/dev/Visits.h"

namespace game {
namespace {

// Between what he does, all growth but training's is left out.
struct GoldWorth {
    static constexpr double LeastFelt = 1.05;
    static constexpr int FirstDay = 2, LastDay = 30;  // later lines of training are steeper

    double Power = 0;
    double Today = 1;  // times the damage
    double Yesterday = 1;
    int DaysSeen = 0, DaysFelt = 0;

    void Look() {
        const double power = GetStrikingPower();
        if (StandIn::Doing() == "training" && Power > 0) Today *= power / Power;
        Power = power;
    }

    void EndDay(int day) {
        Yesterday = std::exchange(Today, 1);
        if (day < FirstDay || day > LastDay) return;
        ++DaysSeen;
        DaysFelt += Yesterday >= LeastFelt;
    }
};

std::optional<GoldWorth> gold;

const bool isGoldWeighed = [] {
    Visits::CallBegun.Add(nullptr, [] {
        gold.emplace();
        StandIn::CallDoingChanges.Add(nullptr, [] { gold->Look(); });
    });
    Visits::CallDayLived.Add(nullptr, [](int day) { gold->EndDay(day); });
    return Visits::AddFigure("damage_by_gold", [] { return Visits::Rounded(gold->Yesterday); }) &&
           Visits::AddToSum("days_of_felt_gold_percent", [] {
               return Visits::Rounded(100.0 * gold->DaysFelt / std::max(gold->DaysSeen, 1));
           });
}();

}  // namespace
}  // namespace game
