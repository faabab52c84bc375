#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "backend/service/Call.h"

// What the options "guild_level_data_N" mean on the service's side.
namespace game::service {

struct GuildLevel {
    std::int64_t NeedExp;  // for the next one; 0 at the top
    std::string Bonus;     // "add_guild_member_cnt"; it is added to those of the levels before
    double Amount;
};

const std::vector<GuildLevel>& GuildLevels(const Settings& settings);  // from level 1 on

std::int64_t LevelCoveredBy(const Settings& settings, std::int64_t experience);
std::int64_t SeatsAt(const Settings& settings, std::int64_t level);

}  // namespace game::service
