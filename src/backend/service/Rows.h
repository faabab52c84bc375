#pragma once

#include "backend/service/Call.h"

namespace game::service {

constexpr std::size_t MostColumns = 64;

// Writes "columns" into the asking player's row "inDate" of "table"; answers all its columns.
JsonValue UpdateOwnRow(Call& call, const Arguments& update);

}  // namespace game::service
