#pragma once

#include <string>

#include "backend/service/Call.h"

namespace game::service {

// Stored as these numbers. Each may do all that those before it may.
enum class ePosition { Stranger = 0, Member = 1, ViceMaster = 2, Master = 3 };

struct Seat {
    std::string Guild;  // its in-date; "" for a stranger
    ePosition Position = ePosition::Stranger;
};

Seat SeatOf(Call& call, const std::string& player);

// The guild of the asking player, who is refused (403) below this position.
std::string OwnGuild(Call& call, ePosition atLeast);

void AddMember(Call& call, const std::string& guild, const std::string& player, ePosition position);

// Before the asking player's account is deleted: a master is followed, an empty guild ends.
void VacateSeat(Call& call);

}  // namespace game::service
