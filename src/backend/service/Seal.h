#pragma once

#include "backend/service/Database.h"

// A checksum over the schema and every row of every table, for the damage that SQLite's own checks
// do not see: a changed value or name, a row that is gone. Triggers keep it true within each
// transaction, so no topic need know of it. A change by any other program counts as damage.
namespace game::service::Seal {

// Sums up what is there now and follows all changes. Once for each opening, after the schemas.
void Keep(Database& database);

bool IsUnbroken(Database& database);  // also where there is no seal yet

}  // namespace game::service::Seal
