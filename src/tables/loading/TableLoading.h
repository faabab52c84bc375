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

namespace KxSpecData {

// Set at the end of the first load pass, and from then on.
inline bool _isInit = false;
inline bool IsInit() { return _isInit; }

// Brings every listed table from the device's cache or else from the service, and ends when all are
// in use. After a failed request it asks the player (`KxUi::ShowRetryOrQuitPopup`) and repeats what
// is missing. Give the callback a name before `co_await`.
Routine LoadTables(std::function<void(const TableProgress&)> onProgress = {});

// Fetches one table anew while the game runs. Whatever goes wrong, the present rows stay in use.
Routine ReloadTable(std::string tableName);

}  // namespace KxSpecData
}  // namespace game
