#pragma once

#include <string>

#include "backend/service/Call.h"

namespace game::service {

constexpr std::size_t MostItems = 16;  // of one mail or coupon

void SendRankingMail(Call& call, const std::string& receiver, const JsonValue& item);

// For the asking player. A mail that is taken already, or is not theirs, is passed over.
void MarkMailTaken(Call& call, const std::string& inDate);

}  // namespace game::service
