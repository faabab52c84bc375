#pragma once

#include <optional>
#include <string_view>

#include "tables/Localized.h"

namespace game {

// The texts that the title screen needs before any table is there.
std::optional<std::string_view> FindStartText(std::string_view key, eLanguage language);

}  // namespace game
