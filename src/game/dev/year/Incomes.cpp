// What the stand-in earns, where his gems come from, and what he leaves unused.

#include <set>

#include "core/KxEventHandler.h"
#include "game/dev/StandIn.h"
#include "game/dev/Visits.h"
#include "playerdata/Wallet.h"

namespace game {
namespace {

constexpr int FirstDay = 8;          // the gifts of a beginner do not count
constexpr int DaysOfIncome = 7;      // over which it is averaged, the latest counting most
constexpr double MostDaysKept = 3;   // more is told by name
constexpr double LeastIncome = 1;    // a few pieces of what seldom comes are no hoard
constexpr char OnField[] = "field";  // the source of what no errand has brought

// Errands whose gems a player wins against others or up the tower.
const std::set<std::string> Contests = {"arena-mails", "hero-arena", "pet-arena", "DungeonTower"};

struct Evening {
    double Held;
    double Income;
};

struct Purse {
    eItemType Kind;
    double Held = 0;
    double EarnedToday = 0;
    double Income = 0;   // a day
    double Dearest = 0;  // payment so far
    std::vector<double> DaysKept{};
    std::vector<Evening> Unjudged{};  // since the last payment: he may save for the next

    void EndDay(int daysSeen, bool counts) {
        Income += (std::exchange(EarnedToday, 0) - Income) / std::min(daysSeen, DaysOfIncome);
        if (counts && Income > 0) Unjudged.push_back({Held, Income});
    }

    void Judge() {
        for (const Evening& it : std::exchange(Unjudged, {}))
            DaysKept.push_back(it.Held > Dearest ? it.Held / std::max(it.Income, LeastIncome) : 0);
    }
};

class Incomes {
public:
    Incomes() {
        using enum eItemType;
        for (const EnumNames::Member& member : NamesOf<eItemType>().Members()) {
            const eItemType kind{member.Value};
            const bool isCopy =
                kind == equipment || kind == skill || kind == card || kind == pet_char;
            const bool isOfPastEvent =
                Contains(member.Name, "event_") && Contains(member.Name, "00_");
            if (!isCopy && !isOfPastEvent && Wallet::IsCounted(kind))
                _purses.push_back({kind, Wallet::Count(kind)});
        }
    }

    void Look() {
        for (Purse& purse : _purses) Look(purse);
    }

    // At each change, for what he pays in a second are many steps.
    void Look(eItemType kind) { Look(*std::ranges::find(_purses, kind, &Purse::Kind)); }

    void EndDay(int day) {
        Look();
        ++_daysSeen;
        for (Purse& purse : _purses) purse.EndDay(_daysSeen, day >= FirstDay);
        _daysCounted += _isCounting;
        _isCounting = day + 1 >= FirstDay;
    }

    JsonValue GemsADay() const {
        const double days = std::max(_daysCounted, 1);
        double all = 0, contests = 0;
        JsonValue sources = JsonValue::Object();
        for (const auto& [source, gems] : _gems) {
            all += gems;
            if (Contests.contains(source)) contests += gems;
            sources.Set(source, Visits::Rounded(gems / days));
        }
        return JsonValue::Object({{"all", Visits::Rounded(all / days)},
                                  {"contests", Visits::Rounded(contests / days)},
                                  {"sources", sources}});
    }

    JsonValue KeptTooLong() {
        JsonValue kept = JsonValue::Object();
        for (Purse& purse : _purses) {
            purse.Judge();
            const JsonValue days = Visits::Median(purse.DaysKept);
            if (days.ToDouble() > MostDaysKept) kept.Set(std::string(ToName(purse.Kind)), days);
        }
        return kept;
    }

    double MostDaysOfIncomeKept() {
        double most = 0;
        for (Purse& purse : _purses) {
            purse.Judge();
            most = std::max(most, Visits::Median(purse.DaysKept).ToDouble());
        }
        return most;
    }

    const std::vector<Purse>& Purses() const { return _purses; }

private:
    void Look(Purse& purse) {
        const double change = Wallet::Count(purse.Kind) - purse.Held;
        if (change == 0) return;
        purse.Held += change;
        if (change < 0) {
            purse.Dearest = std::max(purse.Dearest, -change);
            purse.Judge();
            return;
        }
        purse.EarnedToday += change;
        if (purse.Kind == eItemType::gem && _isCounting)
            _gems[StandIn::Doing().empty() ? OnField : StandIn::Doing()] += change;
    }

    std::vector<Purse> _purses;
    std::map<std::string, double> _gems;
    int _daysSeen = 0;
    int _daysCounted = 0;
    bool _isCounting = false;
};

std::optional<Incomes> incomes;

const bool areIncomesCounted = [] {
    Visits::CallBegun.Add(nullptr, [] {
        incomes.emplace();
        for (const Purse& purse : incomes->Purses())
            Wallet::Changed(purse.Kind).Add(nullptr, [kind = purse.Kind] { incomes->Look(kind); });
        KxEventHandler::CallOneSecend.Add(nullptr, [] { incomes->Look(); });
        StandIn::CallDoingChanges.Add(nullptr, [] { incomes->Look(); });
    });
    Visits::CallDayLived.Add(nullptr, [](int day) { incomes->EndDay(day); });
    return Visits::AddToSum("gems_a_day", [] { return incomes->GemsADay(); }) &&
           Visits::AddToSum("days_of_income_kept", [] { return incomes->KeptTooLong(); }) &&
           Visits::AddToSum("most_days_of_income_kept",
                            [] { return incomes->MostDaysOfIncomeKept(); });
}();

}  // namespace
}  // namespace game
