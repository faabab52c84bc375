#pragma once

#include <cstdint>

#include "backend/service/Call.h"

// What the options "guild_level_data_N" mean to the service.
namespace game::service {

std::int64_t LevelCoveredBy(const Settings& settings, std::int64_t experience);
std::int64_t SeatsAt(const Settings& settings, std::int64_t level);

}  // namespace game::service
