#pragma once

#include <string>
#include <vector>

namespace engine {
struct Csv;
}

namespace game {

// The files of the tables in a folder of assets: "tables/NAME.csv", and for the table "Localized"
// all of "texts". They run on any thread; a broken file throws a DataError.
std::vector<std::string> ShippedTableNames(const std::string& assets);
std::vector<std::string> MissingTableNames(const std::string& assets);
std::vector<std::string> ShippedTableFiles(const std::string& assets, const std::string& name);
engine::Csv ReadShippedTable(const std::string& assets, const std::string& name);

namespace KxSpecData {

// Fills all tables straight from the game's files, without the service: for tests and checks.
// Faults are reported, but a missing file only by `--check`. The files are read once a run.
void LoadShippedTables();

}  // namespace KxSpecData
}  // namespace game
