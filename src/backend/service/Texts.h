#pragma once

#include <string>

#include "backend/service/Call.h"
#include "engine/data/Csv.h"

namespace game::service {

// A row of one of the game's files of texts in a language ("en"); the key itself without a row.
std::string TextOf(const engine::Csv& texts, const std::string& key, const std::string& language);

// Refuses what a player wrote if it has more characters, or control characters but line ends.
void CheckPlayerText(std::string_view text, int mostCharacters, std::string_view name);

}  // namespace game::service
