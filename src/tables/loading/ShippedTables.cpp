/*
 * Fills the game's tables from the CSV files of an assets folder instead of from the service.
 * Table names are taken from the file names, the files of one name are joined into a single Csv,
 * and the table reads and verifies that before the content goes into use. Loading at once keeps
 * the contents for the rest of the run, while a watched change is read again in the background and
 * put into use when the read is done. Static initializers register the check and the watchers.
 */
#include "tables/loading/ShippedTables.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/base/Errors.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/data/Csv.h"
#include "engine/data/TableBase.h"
#include "engine/dev/Checks.h"
#include "engine/dev/Watch.h"
#include "engine/device/Folders.h"
#include "tables/loading/TableLoading.h"

namespace game {

static const std::string TextsTable = "Localized";

static std::string StemOf(const std::string& path) { return std::filesystem::path(path).stem(); }

std::vector<std::string> ShippedTableNames(const std::string& assets) {
    std::vector<std::string> names;
    for (const std::string& file : ListFiles(assets + "/tables", ".csv")) {
        names.push_back(StemOf(file));
    }
    // The texts are spread over a folder of their own, so their table is listed once for the lot,
    // and not when that folder holds no CSV.
    if (!ShippedTableFiles(assets, TextsTable).empty()) names.push_back(TextsTable);
    return names;
}

std::vector<std::string> ShippedTableFiles(const std::string& assets, const std::string& name) {
    if (name == TextsTable) return ListFiles(assets + "/texts", ".csv");
    // The path is built without a look at the disk, so a missing file shows up when it is read.
    return {assets + "/tables/" + name + ".csv"};
}

Csv ReadShippedTable(const std::string& assets, const std::string& name) {
    Csv table;
    for (const std::string& file : ShippedTableFiles(assets, name)) {
        Csv part = Csv::ReadFile(file);
        // The first file sets the columns. Later ones must match them, since their rows are
        // appended under that one header.
        if (table.Columns.empty()) table.Columns = part.Columns;
        if (part.Columns != table.Columns) {
            throw DataError(file + ":1: the columns differ from those of the files before it");
        }
        std::ranges::move(part.Rows, std::back_inserter(table.Rows));
    }
    return table;
}

// Runs on any thread.
static TableBase::Content ReadContent(const std::string& assets, const std::string& name) {
    TableBase* table = TableBase::Find(name);
    if (!table) throw DataError("tables/" + name + ".csv: the game has no such table");
    const TableBase::Content content = table->Read(ReadShippedTable(assets, name));
    table->Verify(*content);
    return content;
}

// These files are our own, so a date that cannot be read is a fault, too.
static void UseContent(const TableBase::Content& content) {
    if (!content->Fault.empty()) ReportError(content->Fault);
    for (const std::string& text : content->BadDates) {
        ReportError("table " + content->Table->Name() + ", '" + text + "' is no date");
    }
    TableBase::Use(content);
}

std::vector<std::string> MissingTableNames(const std::string& assets) {
    const std::vector<std::string> shipped = ShippedTableNames(assets);
    std::vector<std::string> missing;
    for (const std::string& name : TableBase::Names()) {
        if (std::ranges::find(shipped, name) == shipped.end()) missing.push_back(name);
    }
    return missing;
}

void KxSpecData::LoadShippedTables() {
    static std::map<std::string, TableBase::Content> contents;
    // Listed on the first call, so files that are added later in the run are not noticed here.
    static const std::vector<std::string> names = ShippedTableNames(Folders::Assets());
    for (const std::string& name : names) {
        Guard([&] {
            TableBase::Content& content = contents[name];
            // The entry stays null when the read throws, so a later call tries that table again.
            if (!content) content = ReadContent(Folders::Assets(), name);
            UseContent(content);
        });
    }
    _isInit = true;
}

static void CheckLoading(Checks::Faults& faults) {
    KxSpecData::LoadShippedTables();
    for (const std::string& name : MissingTableNames(Folders::Assets()))
        faults.push_back("table " + name + " has no file");
}

static const bool isChecked = Checks::Add(eCheck::Loading, &CheckLoading);

static void ReloadFromSource(const std::string& name) {
    // Both lambdas hold this slot, which therefore outlives the call. It is still null if the read
    // threw, and then nothing is put into use.
    const auto content = std::make_shared<TableBase::Content>();
    Background::Run([=] { *content = ReadContent(Build::SourceFolder + "/assets", name); },
                    [=] {
                        if (*content) UseContent(*content);
                    });
}

static const bool areTablesWatched = Watch::Add(
    "assets/tables", ".csv", [](const std::string& path) { ReloadFromSource(StemOf(path)); });
// Whichever text file changed, the whole table is read again, because its content is joined from
// all of them.
static const bool areTextsWatched =
    Watch::Add("assets/texts", ".csv", [](const std::string&) { ReloadFromSource(TextsTable); });

}  // namespace game
