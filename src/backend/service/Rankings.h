#pragma once

#include "backend/service/Call.h"

namespace game::service {

constexpr const char* CountryGroups[] = {"kr", "cn", "jp", "us", "ru", "sa"};

constexpr std::chrono::hours ServerZone{9};  // ahead of UTC

// Weeks begin on Monday at 05:00 of the server's zone. Even ones are even in the game too.
std::int64_t WeekOf(Moment moment);
Moment StartOf(std::int64_t week);

// Sends the rewards for all weeks that are over as mails, and forgets their scores.
void PayFinishedRankings(Call& call);

}  // namespace game::service
