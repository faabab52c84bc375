#include "tables/loading/ShippedTables.h"

#include <filesystem>

#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/base/Errors.h"
#include "engine/base/Files.h"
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
    if (!ListFiles(assets + "/texts", ".csv").empty()) names.push_back(TextsTable);
    return names;
}

Csv ReadShippedTable(const std::string& assets, const std::string& name) {
    if (name != TextsTable) return Csv::ReadFile(assets + "/tables/" + name + ".csv");
    Csv texts;
    for (const std::string& file : ListFiles(assets + "/texts", ".csv")) {
        Csv part = Csv::ReadFile(file);
        if (texts.Columns.empty()) texts.Columns = part.Columns;
        if (part.Columns != texts.Columns) {
            throw DataError(file + ":1: the columns differ from those of the other texts");
        }
        std::ranges::move(part.Rows, std::back_inserter(texts.Rows));
    }
    return texts;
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

void KxSpecData::LoadShippedTables() {
    static std::map<std::string, TableBase::Content> contents;
    static const std::vector<std::string> names = ShippedTableNames(Folders::Assets());
    for (const std::string& name : names) {
        Guard([&] {
            TableBase::Content& content = contents[name];
            if (!content) content = ReadContent(Folders::Assets(), name);
            UseContent(content);
        });
    }
    _isInit = true;
}

static void CheckLoading(Checks::Faults& faults) {
    KxSpecData::LoadShippedTables();
    for (const std::string& name : TableBase::Names()) {
        if (TableBase::Find(name)->Version() == 0) faults.push_back("table " + name + " is not loaded");
    }
}

static const bool isChecked = Checks::Add(eCheck::Loading, &CheckLoading);

static void ReloadFromSource(const std::string& name) {
    const auto content = std::make_shared<TableBase::Content>();
    Background::Run([=] { *content = ReadContent(Build::SourceFolder + "/assets", name); },
                    [=] {
                        if (*content) UseContent(*content);
                    });
}

static const bool areTablesWatched = Watch::Add(
    "assets/tables", ".csv", [](const std::string& path) { ReloadFromSource(StemOf(path)); });
static const bool areTextsWatched =
    Watch::Add("assets/texts", ".csv", [](const std::string&) { ReloadFromSource(TextsTable); });

}  // namespace game
