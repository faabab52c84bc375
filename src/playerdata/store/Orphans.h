#pragma once

#include <memory>

#include "Prelude.h"
#include "playerdata/PlayerRecords.h"

// Saves on the device whose account the service no longer knows, because its database was lost.
namespace game::Orphans {

struct Search {
    std::unique_ptr<PlayerRecords> Records;  // null when there is no such save
    std::string Account;
    bool IsFailed = false;  // the service did not answer
};

// Notes where the copies of the loaded player lie, so that they can be found without the service.
void NoteOwner();

// Looks for the one that was played last.
Routine Find(Search* search);

// Makes the records, which are loaded by now, the copies of this account instead of that one.
void TakeOver(const std::string& account);

}  // namespace game::Orphans
