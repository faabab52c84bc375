#pragma once

#include <string>

#include "backend/service/Call.h"

namespace game::service {

constexpr std::size_t MostItems = 16;  // of one mail or coupon

void SendRankingMail(Call& call, const std::string& receiver, const JsonValue& item);

// The items of a coupon wait in a mail to the asking player. The second answers its in-date, or ""
// once it is taken.
void SendCouponMail(Call& call, const std::string& code, const JsonValue& items);
std::string WaitingCouponMail(Call& call, const std::string& code);

// For the asking player. A mail that is taken already, or is not theirs, is passed over.
void MarkMailTaken(Call& call, const std::string& inDate);

}  // namespace game::service
