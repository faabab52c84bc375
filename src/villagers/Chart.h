#pragma once

#include <string>
#include <string_view>

#include "backend/service/Call.h"
#include "engine/data/Csv.h"

namespace game::villagers {

// A file of the service's own assets. The game's tables belong to another thread.
class Chart {
public:
    using Row = engine::Csv::Row;

    Chart(const service::Call& call, const std::string& file);  // "tables/Pet"

    const std::vector<Row>& Rows() const { return _csv.Rows; }
    const Row* Find(std::string_view column, std::string_view value) const;  // the first, or null

    // A column that is not there throws a DataError.
    bool Has(std::string_view column) const;
    const std::string& Text(const Row& row, std::string_view column) const;
    int Whole(const Row& row, std::string_view column) const;
    // Of the first row with that key; 0 without one.
    int WholeOf(std::string_view keyColumn, std::string_view key, std::string_view column) const;

private:
    std::size_t IndexOf(std::string_view column) const;

    std::string _file;
    engine::Csv _csv;
};

}  // namespace game::villagers
