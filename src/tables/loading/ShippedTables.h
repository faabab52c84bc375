#pragma once

namespace game::KxSpecData {

// Fills all tables straight from the data folder, without the service: for tests and checks. Faults
// are reported, and a table without a file stays as it is. The files are read once a run.
void LoadShippedTables();

}  // namespace game::KxSpecData
