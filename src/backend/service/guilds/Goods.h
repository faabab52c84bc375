#pragma once

#include <cstdint>
#include <string>

#include "backend/service/Call.h"

namespace game::service {

constexpr int ExperienceGoods = 0;
constexpr int StarGoods = 1;  // begins at 0 each week
constexpr int MostGoodsKinds = 10;

// The guild's parameter that keeps a week's stars.
const char* StarTotalKey(std::int64_t week);

// All that was given, also by those who have left.
std::int64_t GoodsTotal(Call& call, const std::string& guild, int kind);

// Adds "totalGoods1Amount" and so on to the row of a member.
void AddShares(Call& call, const std::string& guild, const std::string& player, JsonValue& row);

}  // namespace game::service
