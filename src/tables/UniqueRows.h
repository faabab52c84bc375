#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

namespace game {

// Ends a table before this row, and refuses it. Where there is no better one, the rest serves.
template <class Row>
[[noreturn]] void RefuseFrom(std::vector<Row>& rows, typename std::vector<Row>::iterator row,
                             std::string_view problem) {
    const std::string fault = engine::Format("row {0}, {1}", row - rows.begin() + 1, problem);
    rows.erase(row, rows.end());
    throw engine::DataError(fault);
}

// Refuses a table from the row on in which a value of this column stands a second time.
template <class Row, class Key>
void RequireUnique(std::vector<Row>& rows, Key Row::*column, std::string_view columnName) {
    std::set<Key> seen;
    const auto repeated = std::ranges::find_if(
        rows, [&](const Row& row) { return !seen.insert(row.*column).second; });
    if (repeated == rows.end()) return;
    RefuseFrom(rows, repeated,
               engine::Format("column {0} repeats '{1}'", columnName, (*repeated).*column));
}

}  // namespace game
