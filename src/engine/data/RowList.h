#pragma once

#include <vector>

namespace engine {

// Some rows of a design table. A list that a table answers by reference is valid for ever.
template <class Row>
using RowList = std::vector<const Row*>;

// Counted from 1; null outside the list.
template <class Row>
const Row* NthRow(const RowList<Row>& rows, int number) {
    return number >= 1 && number <= static_cast<int>(rows.size()) ? rows[number - 1] : nullptr;
}

// The first one that fits, or null.
template <class Row, class Fits>
const Row* FirstRow(const RowList<Row>& rows, Fits fits) {
    for (const Row* row : rows) {
        if (fits(*row)) return row;
    }
    return nullptr;
}

}  // namespace engine
