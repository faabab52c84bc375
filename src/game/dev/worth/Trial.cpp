#include "game/dev/worth/Trial.h"

#include <algorithm>

#include "Prelude.h"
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
std::vector<Yields> MeasureOften(int times, bool isFight, const std::function<void()>& prepare,
                                 const std::function<Yields(int)>& show) {
    std::vector<Yields> all;
    for (int seed = 1; seed <= times; ++seed) {
        all.push_back(TryYields([&] {
            if (prepare) prepare();
            if (show) return show(seed);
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

Trial::Finding Trial::Try(const Purchase& thing) {
    const Purchase& whole = thing.Whole ? *thing.Whole : thing;
    Finding told = TryByFormulas(thing);
    if (told.Grown.empty() && thing.Said.IsStat) told = TryByFormulas(whole);
    if (!told.IsIdle() || (thing.Said.IsStat && !told.Grown.empty())) return told;
    Finding seen;
    for (const int fights : {3, 12, 40}) {
        seen = TryBy({true, fights}, whole);
        if (!seen.IsIdle() || thing.Said.IsStat) break;
    }
    return seen.Grown.empty() && !told.Grown.empty() ? told : seen;
}

Trial::Finding Trial::TryBy(const Measure& measure, const Purchase& thing) {
    const auto give = [&] {
        if (thing.Prepare) thing.Prepare();
        thing.Give();
    };
    const std::vector<Yields> after =
        MeasureOften(measure.Times, measure.IsFight, give, thing.Show);
    return {thing.Said,
            FindGrowth(MeasureBefore(measure, thing), after,
                       thing.IsOneBlow || !thing.Said.IsAboutAll(), thing.Said.IsVague())};
}

std::vector<Yields> Trial::MeasureBefore(const Measure& measure, const Purchase& thing) {
    const auto measureNow = [&] {
        return MeasureOften(measure.Times, measure.IsFight, thing.Prepare, thing.Show);
    };
    if (thing.Prepare && thing.Start.empty()) return measureNow();
    std::vector<Yields>& known = _before[{measure.Times, thing.Start}];
    if (known.empty()) known = measureNow();
    return known;
}

}  // namespace game
