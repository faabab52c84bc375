#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A table as a text file: commas, quotes as in RFC 4180, the names of the columns in the first row.
struct Csv {
    struct Row {
        int Line;  // where it begins in the file
        std::vector<std::string> Cells;
    };

    std::vector<std::string> Columns;
    std::vector<Row> Rows;  // each has a cell for every column

    // Broken text throws a DataError that names the file and the line.
    static Csv Parse(std::string_view text, const std::string& file);
    static Csv ReadFile(const std::string& path);

    // The form in which design tables are read: a list of rows whose cells are {"S": text}.
    std::string ToTableJson() const;
};

}  // namespace engine
