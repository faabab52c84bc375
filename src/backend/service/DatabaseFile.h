#pragma once

#include <memory>
#include <string>

#include "backend/service/Database.h"

namespace game::service {

// Opens the service's database in a folder, or in memory for "". A damaged one is kept aside, the
// last good copy takes its place, and the player is told.
std::unique_ptr<Database> OpenDatabase(const std::string& folder);

// Renews the last good copy, unless the database has been damaged meanwhile.
void KeepGoodCopy(Database& database, const std::string& folder);

}  // namespace game::service
