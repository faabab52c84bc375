/*
 * Sums damage per id and overall; Sorted ranks a copy, so the stored order stays that of the first
 * hits.
 */
#include "modes/meter/DamageTally.h"

#include <algorithm>

namespace game {

void DamageTally::Add(int id, const engine::BigInt& damage) {
    constexpr int LastId = 4000;
    if (id <= 0 || id > LastId) return;
    const auto known = std::ranges::find(_damageDic, id, &Source::Id);
    (known != _damageDic.end() ? *known : _damageDic.emplace_back(Source{id, {}})).Damage += damage;
    _damageTotalValue += damage;
}

std::vector<DamageTally::Source> DamageTally::Sorted() const {
    std::vector<Source> sources = _damageDic;
    std::ranges::stable_sort(sources, std::greater(), &Source::Damage);
    // Shares of 2 and 1 give 66 and 33, so the percentages can add up to less than 100.
    for (Source& source : sources)
        source.Percent = Total() > 0 ? (source.Damage * 100 / Total()).ToInt() : 0;
    return sources;
}

}  // namespace game
