#pragma once

#include <string>
#include <string_view>

#include "backend/service/Call.h"

namespace game::service {

// For all who are connected now.
void TellEverybody(Call& call, std::string_view kind, std::string_view title,
                   std::string_view content);

// Waits until the player has heard it, once however often it is told meanwhile.
void TellPlayer(Call& call, const std::string& player, std::string_view kind);

}  // namespace game::service
