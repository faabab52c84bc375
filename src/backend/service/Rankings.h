#pragma once

#include "backend/service/Call.h"

namespace game::service {

// Sends the rewards for all weeks that are over as mails, and forgets their scores.
void PayFinishedRankings(Call& call);

}  // namespace game::service
