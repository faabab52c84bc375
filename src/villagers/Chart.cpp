/*
 * Reads a whole CSV file when constructed and then answers from memory. Columns are found by name
 * and cells stay text until a whole number is asked for. Nothing is indexed, so each search walks
 * the rows.
 */
#include "villagers/Chart.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

namespace game::villagers {

Chart::Chart(const service::Call& call, const std::string& file)
    : _file(file + ".csv"), _csv(engine::Csv::ReadFile(call.Setup.Assets + "/" + _file)) {}

bool Chart::Has(std::string_view column) const {
    return std::ranges::count(_csv.Columns, column) > 0;
}

std::size_t Chart::IndexOf(std::string_view column) const {
    const auto found = std::ranges::find(_csv.Columns, column);
    if (found == _csv.Columns.end())
        throw engine::DataError(_file + " has no column " + std::string(column));
    return found - _csv.Columns.begin();
}

// The column is resolved before the search, so a wrong name throws even when there are no rows.
// Cells are compared as text: "07" doesn't match "7". The row belongs to this chart and must not
// outlive it.
const Chart::Row* Chart::Find(std::string_view column, std::string_view value) const {
    const std::size_t index = IndexOf(column);
    const auto found =
        std::ranges::find_if(Rows(), [&](const Row& row) { return row.Cells[index] == value; });
    return found == Rows().end() ? nullptr : &*found;
}

const std::string& Chart::Text(const Row& row, std::string_view column) const {
    return row.Cells[IndexOf(column)];
}

// Text that can't be parsed counts as 0, but a missing column still throws.
int Chart::Whole(const Row& row, std::string_view column) const {
    return engine::ParseInt(Text(row, column)).value_or(0);
}

int Chart::WholeOf(std::string_view keyColumn, std::string_view key,
                   std::string_view column) const {
    const Row* row = Find(keyColumn, key);
    return row ? Whole(*row, column) : 0;
}

}  // namespace game::villagers
