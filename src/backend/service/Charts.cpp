// The design tables, served straight from the files that the game ships with. The list only sums up
// their bytes; a file is parsed when somebody asks for contents that no cache has.

#include "backend/service/Charts.h"

#include <zlib.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/Errors.h"
#include "engine/base/Files.h"
#include "engine/data/Csv.h"
#include "tables/loading/ShippedTables.h"

namespace game::service {

using namespace engine;
namespace fs = std::filesystem;

namespace {

// It follows from name and contents, and fits a positive 32-bit number.
std::string FileIdOf(const Settings& settings, const std::string& table) {
    uLong sum = 0;
    const auto add = [&](const std::string& bytes) {
        sum = crc32_z(sum, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    };
    add(table);
    for (const std::string& file : ShippedTableFiles(settings.Assets, table)) {
        add(ReadFile(file).value_or(""));
    }
    return std::to_string(sum & 0x7fffffff);
}

// As one text: a tree of many thousand rows would hold up the frame in which it arrives.
JsonValue ReadRows(const Settings& settings, const std::string& table) {
    try {
        return ReadShippedTable(settings.Assets, table).ToTableJson();
    } catch (const DataError& error) {
        throw NotNow(error.what());
    }
}

JsonValue List(Call& call) {
    JsonValue rows = JsonValue::List();
    for (const std::string& table : ShippedTableNames(call.Setup.Assets)) {
        const std::string fileId = FileIdOf(call.Setup, table);
        call.ListedCharts[fileId] = table;
        rows.Add(JsonValue::Object({{"chartName", "0_" + table},
                                    {"chartExplain", table},
                                    {"selectedChartFileId", fileId}}));
    }
    return WithRows(std::move(rows));
}

JsonValue GetContents(Call& call) {
    const std::string fileId = call.Args.Name("fileId");
    const auto listed = call.ListedCharts.find(fileId);
    for (const std::string& table : ShippedTableNames(call.Setup.Assets)) {
        if (listed != call.ListedCharts.end() && listed->second != table) continue;
        if (FileIdOf(call.Setup, table) == fileId) return WithRows(ReadRows(call.Setup, table));
    }
    throw NotFound("chart");
}

const Topic topic("", {{"charts.list", eAccess::Anyone, &List},
                       {"charts.contents", eAccess::Anyone, &GetContents}});

}  // namespace

std::vector<JsonValue> OptionFamily(const Settings& settings, std::string_view prefix) {
    const std::string path = settings.Assets + "/tables/Option.csv";
    if (!fs::exists(path)) return {};
    const Csv options = Csv::ReadFile(path);
    const auto key = std::ranges::find(options.Columns, "data_type") - options.Columns.begin();
    std::vector<JsonValue> family;
    for (const Csv::Row& row : options.Rows) {
        if (!row.Cells.at(key).starts_with(prefix)) continue;
        JsonValue& cells = family.emplace_back();
        for (std::size_t i = 0; i < options.Columns.size(); ++i)
            cells.Set(options.Columns[i], row.Cells.at(i));
    }
    return family;
}

std::string OptionText(const Settings& settings, std::string_view key) {
    for (const JsonValue& row : OptionFamily(settings, key)) {
        if (row["data_type"].ToText() == key) return row["desc2"].ToText();
    }
    return "";
}

}  // namespace game::service
