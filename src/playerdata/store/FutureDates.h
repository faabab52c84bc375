#pragma once

#include "playerdata/PlayerRecords.h"

// A record that was played under a date far in the future would wait until then for its next day.
namespace game::FutureDates {

bool IsFarAhead(DateTime savedAt);  // of the service's time, by more than a year

// If they were saved far ahead, moves all their dates of that time back to the present.
void Mend(PlayerRecords& records);

}  // namespace game::FutureDates
