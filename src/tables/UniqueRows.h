#pragma once

#include <cstddef>
#include <set>
#include <string_view>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

namespace game {

// Refuses a table in which a number of this column stands twice.
template <class Row>
void RequireUnique(const std::vector<Row>& rows, int Row::*column, std::string_view columnName) {
    std::set<int> seen;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (seen.insert(rows[i].*column).second) continue;
        throw engine::DataError(
            engine::Format("row {0}, column {1} repeats {2}", i + 1, columnName, rows[i].*column));
    }
}

}  // namespace game
