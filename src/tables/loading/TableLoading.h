#pragma once

#include <functional>
#include <string>

#include "Prelude.h"

namespace game {

// How far a load pass has come.
struct TableProgress {
    int Loaded = 0;
    int Count = 0;      // 0 until the list of charts is here
    std::string Table;  // the one that was finished last

    float Fraction() const;
    std::string PercentText() const;  // the two lines of the title screen
    std::string SubText() const;
};

// What the screen that runs a load pass does for it.
struct TableLoadHooks {
    std::function<void(const TableProgress& progress)> OnProgress;

    // A request has failed. The pass waits until `retry` is called, then repeats what is missing.
    std::function<void(std::function<void()> retry)> OnFailure;
};

namespace KxSpecData {

// Brings every listed table from the device's cache or else from the service, and ends when all are
// in use. Name the hooks first: `TableLoadHooks hooks{...}; co_await LoadTables(hooks);`.
Routine LoadTables(TableLoadHooks hooks);

// True from the end of the first load pass on.
bool IsInit();

// Fetches one table anew while the game runs. Whatever goes wrong, the present rows stay in use.
Routine ReloadTable(std::string tableName);

}  // namespace KxSpecData
}  // namespace game
