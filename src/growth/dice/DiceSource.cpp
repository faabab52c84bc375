/*
 * Holds the rules that dice sources share: what a roll costs, when it is refused and at which
 * grade a held button stops. Prices, Refusal and PayAndRoll build on one another and ask the
 * derived class for its lines each time, so no state of the lines is stored here. The chosen stop
 * lives in _stopIndex and, if there is a key, also in the player's record.
 */
#include "growth/dice/DiceSource.h"

#include "core/PlayerAction.h"
#include "core/looks/GradeText.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "playerdata/KeyValueUserData.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

// The layers of this one multiply it, and its training opens late.
std::string DiceStatName(std::string_view stat, const std::string& name) {
    const bool isIdle =
        stat.ends_with("_damage_increase") && HeroView::GetStats().damage_increase == 0;
    return isIdle ? Format("{0}\n<size=18><color=grey>{1}", name,
                           ToLocalizedString("dice_needs_damage_increase"))
                  : name;
}

DiceSource::DiceSource(std::vector<eGrade> stops, int firstStop, std::string stopKey)
    : _stops(std::move(stops)),
      _firstStop(firstStop),
      _stopIndex(firstStop),
      _stopKey(std::move(stopKey)) {
    RecallStop();
}

int DiceSource::LockCount() const {
    return static_cast<int>(std::ranges::count_if(Lines(), &DiceLine::IsLocked));
}

bool DiceSource::HasFreeLine() const { return std::ranges::any_of(Lines(), &DiceLine::IsFree); }

std::vector<Price> DiceSource::Prices() const {
    return HasFreeLine() ? Prices(LockCount()) : std::vector<Price>();
}

std::string_view DiceSource::Refusal() const {
    if (const std::string_view obstacle = Obstacle(); !obstacle.empty()) return obstacle;
    const std::vector<Price> prices = Prices();
    // Must not answer an empty text, which callers take as leave to roll.
    if (prices.empty()) return PlayerAction::Silent;
    return Wallet::Has(prices) ? "" : LackKey();
}

std::vector<int> DiceSource::PayAndRoll() {
    if (!Refusal().empty() || !Wallet::Pay(Prices())) return {};
    _hasRolled = true;
    return Roll();
}

void DiceSource::ChooseStop(int index, bool isRemembered) {
    // With four stops an index of 9 becomes 3. The list needs at least one stop.
    _stopIndex = std::clamp(index, 0, StopCount() - 1);
    // Stored by the name of the grade, not by index, so the choice does not depend on the order of
    // the stops.
    if (isRemembered && !_stopKey.empty())
        KxUserData::SetKeyValue(_stopKey, std::string(ToName(StopGrade())));
}

void DiceSource::RecallStop() {
    if (_stopKey.empty()) return;
    const KeyValueUserData* kept = KxUserData::Mine().KeyValues()._list.Find(_stopKey);
    // Stays in force if nothing is recorded or the recorded grade is not among the stops.
    _stopIndex = _firstStop;
    for (int index = 0; kept && index < StopCount(); ++index) {
        if (ToName(_stops[index]) == kept->valueStr) _stopIndex = index;
    }
}

std::string DiceSource::StopText(int index) const {
    return ToLocalizedStringFormat("stop_grade", Utils::GetColoredGrade(ToName(_stops[index])));
}

bool DiceSource::StopsAt(int line) const {
    return Utils::GetGradeToInt(Lines().at(line).Grade) >= static_cast<int>(StopGrade());
}

}  // namespace game
