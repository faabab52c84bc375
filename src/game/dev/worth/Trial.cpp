#include "game/dev/worth/Trial.h"

#include <algorithm>

#include "engine/data/JsonValue.h"
#include "engine/dev/Aside.h"
#include "game/dev/worth/Fight.h"

namespace game {
namespace {

JsonValue ToJsonValue(const Yields& yields) {
    JsonValue json = JsonValue::Object();
    for (const auto& [name, value] : yields) json.Set(name, value);
    return json;
}

Yields TryYields(const std::function<Yields()>& work) {
    Yields yields;
    const JsonValue json = TryAside([&] { return ToJsonValue(work()); });
    for (const auto& [name, value] : json.Members()) yields[name] = value.ToDouble();
    return yields;
}

// Each time from the same moment, but with other luck.
std::vector<Yields> MeasureOften(int times, bool isFight, const std::function<void()>& prepare) {
    std::vector<Yields> all;
    for (int seed = 1; seed <= times; ++seed) {
        all.push_back(TryYields([&] {
            if (prepare) prepare();
            return isFight ? MeasureFight(seed) : MeasureHero();
        }));
    }
    return all;
}

}  // namespace

// Half as much again is something, even where the text says a thousand percent.
bool Trial::Finding::IsIdle() const {
    constexpr double LeastKept = 0.1, MostAsked = 0.5;
    return Came().Share < LeastKept * std::min(Said.Share, MostAsked);
}

Trial::Finding Trial::Try(const Purchase& thing, bool isThorough) {
    constexpr Measure Formulas{false, 1, 1}, Fight{true, 4, 1}, Fights{true, 12, 12};
    Finding found = TryBy(Formulas, thing);
    for (const Measure& measure : {Fight, Fights}) {
        if (!found.IsIdle() || (measure.After > 1 && !isThorough)) break;
        Finding seen = TryBy(measure, thing);
        if (!seen.Grown.empty()) found = std::move(seen);
    }
    return found;
}

Trial::Finding Trial::TryBy(const Measure& measure, const Purchase& thing) {
    const bool isAll = measure.IsFight && thing.GiveAll;
    const Promise& said = isAll ? thing.SaidOfAll : thing.Said;
    const auto give = [&] {
        if (thing.Prepare) thing.Prepare();
        isAll ? thing.GiveAll() : thing.Give();
    };
    const std::vector<Yields> after = MeasureOften(measure.After, measure.IsFight, give);
    return {said, FindGrowth(MeasureBefore(measure, thing), after,
                             thing.IsOneBlow || !said.IsAboutAll())};
}

std::vector<Yields> Trial::MeasureBefore(const Measure& measure, const Purchase& thing) {
    const auto measureNow = [&] {
        return MeasureOften(measure.Before, measure.IsFight, thing.Prepare);
    };
    if (thing.Prepare && thing.Start.empty()) return measureNow();
    std::vector<Yields>& known = _before[{measure.Before, thing.Start}];
    if (known.empty()) known = measureNow();
    return known;
}

}  // namespace game
