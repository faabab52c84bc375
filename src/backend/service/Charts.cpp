// The design tables, served straight from the files that the game ships with. The list only sums up
// their bytes; a file is parsed when somebody asks for contents that no cache has.

#include "backend/service/Charts.h"

#include <zlib.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/Errors.h"
#include "engine/base/Files.h"
#include "engine/data/Csv.h"

namespace game::service {

using namespace engine;
namespace fs = std::filesystem;

namespace {

constexpr char Localized[] = "Localized";

struct Chart {
    std::string Name;
    std::vector<fs::path> Files;
};

std::vector<fs::path> CsvFilesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    std::error_code isMissing;
    for (const auto& entry : fs::directory_iterator(folder, isMissing)) {
        if (entry.path().extension() == ".csv") files.push_back(entry.path());
    }
    std::ranges::sort(files);
    return files;
}

std::vector<Chart> FindCharts(const Settings& settings) {
    std::vector<Chart> charts;
    for (const fs::path& file : CsvFilesIn(settings.Assets + "/tables")) {
        charts.push_back({file.stem(), {file}});
    }
    const std::vector<fs::path> texts = CsvFilesIn(settings.Assets + "/texts");
    if (!texts.empty()) charts.push_back({Localized, texts});
    return charts;
}

// It follows from name and contents, and fits a positive 32-bit number.
std::string FileIdOf(const Chart& chart) {
    uLong sum = 0;
    const auto add = [&](const std::string& bytes) {
        sum = crc32_z(sum, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    };
    add(chart.Name);
    for (const fs::path& file : chart.Files) add(ReadFile(file).value_or(""));
    return std::to_string(sum & 0x7fffffff);
}

// One table of the texts of all files, numbered through.
Csv JoinTexts(const std::vector<fs::path>& files) {
    Csv all;
    for (const fs::path& file : files) {
        Csv texts = Csv::ReadFile(file);
        texts.Columns.insert(texts.Columns.begin(), "rNo");
        if (all.Columns.empty()) all.Columns = texts.Columns;
        if (all.Columns != texts.Columns) {
            throw DataError(file.string() + ":1: the columns are not those of the other texts");
        }
        for (Csv::Row& row : texts.Rows) {
            row.Cells.insert(row.Cells.begin(), std::to_string(all.Rows.size() + 1));
            all.Rows.push_back(std::move(row));
        }
    }
    return all;
}

JsonValue ReadRows(const Chart& chart) {
    try {
        const Csv table =
            chart.Name == Localized ? JoinTexts(chart.Files) : Csv::ReadFile(chart.Files[0]);
        return JsonValue::Parse(table.ToTableJson());
    } catch (const DataError& error) {
        throw NotNow(error.what());
    }
}

JsonValue List(Call& call) {
    JsonValue rows = JsonValue::List();
    for (const Chart& chart : FindCharts(call.Setup)) {
        const std::string fileId = FileIdOf(chart);
        call.ListedCharts[fileId] = chart.Name;
        rows.Add(JsonValue::Object({{"chartName", "0_" + chart.Name},
                                    {"chartExplain", chart.Name},
                                    {"selectedChartFileId", fileId}}));
    }
    return WithRows(std::move(rows));
}

JsonValue GetContents(Call& call) {
    const std::string fileId = call.Args.Name("fileId");
    const auto listed = call.ListedCharts.find(fileId);
    for (const Chart& chart : FindCharts(call.Setup)) {
        if (listed != call.ListedCharts.end() && listed->second != chart.Name) continue;
        if (FileIdOf(chart) == fileId) return WithRows(ReadRows(chart));
    }
    throw NotFound("chart");
}

const Topic topic("", {{"charts.list", eAccess::Anyone, &List},
                       {"charts.contents", eAccess::Anyone, &GetContents}});

}  // namespace

std::string OptionText(const Settings& settings, std::string_view key) {
    const std::string path = settings.Assets + "/tables/Option.csv";
    if (!fs::exists(path)) return "";
    const Csv options = Csv::ReadFile(path);
    const auto cell = [&](const Csv::Row& row, const char* column) {
        return row.Cells.at(std::ranges::find(options.Columns, column) - options.Columns.begin());
    };
    for (const Csv::Row& row : options.Rows) {
        if (cell(row, "data_type") == key) return cell(row, "desc2");
    }
    return "";
}

}  // namespace game::service
