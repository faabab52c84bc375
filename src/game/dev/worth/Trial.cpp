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

}  // namespace

// Half as much again is something, even where the text says a thousand percent.
bool Trial::Finding::IsIdle() const {
    constexpr double LeastKept = 0.1, MostAsked = 0.5;
    return Came.Share < LeastKept * std::min(Said.Share, MostAsked);
}

Trial::Finding Trial::Try(const Purchase& thing) {
    const Finding told = TryBy(eMeasure::Formulas, thing);
    if (!told.IsIdle()) return told;
    const Finding seen = TryBy(eMeasure::Fight, thing);
    return seen.Came.Share > 0 ? seen : told;
}

Trial::Finding Trial::TryBy(eMeasure measure, const Purchase& thing) {
    const bool isFight = measure == eMeasure::Fight;
    const bool isAll = isFight && thing.GiveAll;
    const Promise& said = isAll ? thing.SaidOfAll : thing.Said;
    const Yields after = TryYields([&] {
        if (thing.Prepare) thing.Prepare();
        isAll ? thing.GiveAll() : thing.Give();
        return isFight ? MeasureFight(1) : MeasureHero();
    });
    return {said, GreatestChange(MeasureBefore(measure, thing), after,
                                 thing.IsOneBlow || !said.IsAboutAll())};
}

// Several fights tell what chance alone changes.
std::vector<Yields> Trial::MeasureBefore(eMeasure measure, const Purchase& thing) {
    constexpr int Fights = 3;
    const bool isShared = !thing.Prepare || !thing.Start.empty();
    std::vector<Yields>& known = _before[{measure, thing.Start}];
    if (isShared && !known.empty()) return known;
    std::vector<Yields> before;
    for (int seed = 1; seed <= (measure == eMeasure::Fight ? Fights : 1); ++seed) {
        before.push_back(TryYields([&] {
            if (thing.Prepare) thing.Prepare();
            return measure == eMeasure::Fight ? MeasureFight(seed) : MeasureHero();
        }));
    }
    if (isShared) known = before;
    return before;
}

}  // namespace game
