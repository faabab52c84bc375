#pragma once

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/data/RowList.h"

namespace game {

// One of the rows that fit, each as likely as the others; null when none does.
template <class Row, class Fits>
const Row* RandomRow(const engine::RowList<Row>& rows, Fits fits) {
    const auto count = std::ranges::count_if(rows, [&](const Row* row) { return fits(*row); });
    if (count == 0) return nullptr;
    int skipped = engine::Random::Range(0, static_cast<int>(count));
    return engine::FirstRow(rows, [&](const Row& row) { return fits(row) && skipped-- == 0; });
}

}  // namespace game
