#include "game/dev/Visits.h"

#include <chrono>
#include <cmath>
#include <cstdio>

#include "backend/Backend.h"
#include "core/clock/KxTimer.h"
#include "core/clock/ServerZone.h"
#include "core/enums/StageType.h"
#include "engine/base/ErrorCount.h"
#include "engine/dev/Script.h"
#include "engine/device/Device.h"
#include "game/GameState.h"
#include "game/dev/Days.h"
#include "game/dev/StandIn.h"
#include "game/dev/year/Windows.h"
#include "playerdata/KxUserData.h"
#include "playerdata/ProfileUserData.h"
#include "shell/Alerts.h"

namespace game::Visits {

namespace {

using namespace std::chrono_literals;
using WallClock = std::chrono::steady_clock;

constexpr TimeSpan VisitTimes[] = {7h, 12h, 18h, 22h};
constexpr int DaysToSettle = 30;  // memory counts as growing from then on, or from half of the run

using Figures = std::map<std::string, std::function<JsonValue()>>;

struct Known {
    Figures OfDays;
    Figures OfSum;
};

// Filled before `main` runs, so it is made by its first use.
Known& Get() {
    static Known known;
    return known;
}

void Add(const Figures& figures, JsonValue& line) {
    for (const auto& [name, read] : figures) line.Set(name, read());
}

void AddProgress(JsonValue& line) {
    line.Set("stage", KxUserData::GetBestStage());
    line.Set("hero_level", KxUserData::GetHeroLevel());
    line.Set("save_kb",
             Rounded(static_cast<double>(KxUserData::GetUserDataString().size()) / 1000));
    Add(Get().OfDays, line);
}

void Print(const JsonValue& line) {
    std::puts(line.ToJson().c_str());
    std::fflush(stdout);
}

int NumberOf(DateTime day) { return 1 + static_cast<int>((day - DateOf(Arrival())) / 24h); }

// He has his last income of the day still to spend.
void KeepPlayer(int day, const std::string& folder) {
    if (!folder.empty() && std::ranges::count(Days::All, day) > 0) Days::Keep(day, folder);
}

void SleepUntil(DateTime time) {
    const TimeSpan span = time - KxTimer::GetTime();
    if (span > 0s) Finger::Sleep(static_cast<double>(span.count()));
}

// Lives the days, and notes in every frame what the game has come to.
class Life : public Object {
public:
    explicit Life(double secondsOfVisit) : _secondsOfVisit(secondsOfVisit) {
        Routines::Start(Observe(), Lifetime(this, eSpan::Existence));
        shellState.ShowRewards.Add(this, [this](const auto&, double, const auto&) {
            _popups.insert(ePopup::PopupReward);
        });
    }

    void LiveDays(int days, const std::string& keep) {
        const DateTime start = KxTimer::GetTime();
        const bool isLate = TimeOfDay(start) >= std::end(VisitTimes)[-1];
        const DateTime first = DateOf(start) + (isLate ? 24h : 0h);
        const DateTime end = first + days * 24h;
        for (DateTime midnight = first; midnight < end; midnight += 24h) {
            const int day = NumberOf(midnight);
            const double minutesBefore = MinutesOfErrands();
            if (midnight <= start) _standIn.Visit(_secondsOfVisit);
            for (const TimeSpan time : VisitTimes) {
                if (midnight + time <= start) continue;
                SleepUntil(midnight + time);
                if (time == std::end(VisitTimes)[-1]) KeepPlayer(day, keep);
                _standIn.Visit(_secondsOfVisit);
            }
            if ((midnight - first) / 24h < std::min(DaysToSettle, (days + 1) / 2))
                _settledMB = Device::UsedMemoryMB();
            _minutesOfErrands.push_back(MinutesOfErrands() - minutesBefore);
            CallDayLived(day);
            JsonValue line = JsonValue::Object(
                {{"day", day}, {"errand_minutes", Rounded(_minutesOfErrands.back())}});
            AddProgress(line);
            Print(line);
            if (Windows::IsAwaited(day)) _awaited[day] = line;
        }
        PrintSum(days, NumberOf(end) - 1);
    }

private:
    Routine Observe() {
        for (;;) {
            _modes.insert(gameState.StageType);
            _popups.insert(shellState.OpenPopups.begin(), shellState.OpenPopups.end());
            co_await NextFrame();
        }
    }

    double MinutesOfErrands() const {
        double minutes = 0;
        for (const auto& [name, seconds] : _standIn.SecondsOfErrands) minutes += seconds / 60;
        return minutes;
    }

    void PrintSum(int days, int lastDay) const {
        JsonValue errands = JsonValue::List(), modes = JsonValue::List(),
                  popups = JsonValue::List(), minutesADay = JsonValue::Object({});
        for (const auto& [name, seconds] : _standIn.SecondsOfErrands) {
            minutesADay.Set(name, Rounded(seconds / 60 / days));
        }
        for (const Errand& errand : Errands::All()) {
            if (!_standIn.SecondsOfErrands.contains(errand.Name)) errands.Add(errand.Name);
        }
        for (const eStageType mode : _modes) {
            if (mode != eStageType::None) modes.Add(std::string(ToName(mode)));
        }
        for (const EnumNames::Member& popup : NamesOf<ePopup>().Members()) {
            if (Templates::Has(popup.Name) && !_popups.contains(static_cast<ePopup>(popup.Value))) {
                popups.Add(std::string(popup.Name));
            }
        }
        JsonValue sum =
            JsonValue::Object({{"days", days},
                               {"wall_seconds", Rounded((WallClock::now() - _wallStart) / 1.0s)},
                               {"errand_minutes", Median(_minutesOfErrands)},
                               {"errand_minutes_a_day", minutesADay},
                               {"errands_never_run", errands},
                               {"modes_played", modes},
                               {"popups_never_opened", popups},
                               {"errors", ErrorCount()},
                               {"memory_growth_mb", Rounded(Device::UsedMemoryMB() - _settledMB)}});
        AddProgress(sum);
        Add(Get().OfSum, sum);
        Windows::Judge(sum, lastDay, _awaited, _secondsOfVisit < OrdinarySeconds);
        Print(sum);
    }

    const double _secondsOfVisit;
    StandIn _standIn;
    const WallClock::time_point _wallStart = WallClock::now();
    std::set<eStageType> _modes;
    std::set<ePopup> _popups;
    std::vector<double> _minutesOfErrands;  // a day
    std::map<int, JsonValue> _awaited;      // lines that the windows are about
    double _settledMB = 0;
};

}  // namespace

void Live(int days, double seconds, const std::string& keep) {
    Script::Await(StandIn::EnterGame());
    CallBegun();
    Life(seconds).LiveDays(days, keep);
}

DateTime Arrival() {
    const std::optional<DateTime> utc = ParseAnyDateTime(Backend::UserInDate());
    return utc ? *utc + KxTimer::ServerZone : KxTimer::GetTime();
}

bool AddFigure(std::string name, std::function<JsonValue()> read) {
    Get().OfDays[std::move(name)] = std::move(read);
    return true;
}

bool AddToSum(std::string name, std::function<JsonValue()> read) {
    Get().OfSum[std::move(name)] = std::move(read);
    return true;
}

double Rounded(double value) { return std::round(value * 100) / 100; }

JsonValue Median(std::vector<double> values) {
    if (values.empty()) return {};
    const auto middle = values.begin() + std::ssize(values) / 2;
    std::ranges::nth_element(values, middle);
    return Rounded(*middle);
}

}  // namespace game::Visits
