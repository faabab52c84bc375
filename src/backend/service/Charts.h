#pragma once

#include <string>
#include <string_view>

#include "backend/service/Call.h"

namespace game::service {

// The text of a row of the chart "Option"; "" when there is none.
std::string OptionText(const Settings& settings, std::string_view key);
// Its rows whose key begins so, in their order, as objects of texts.
std::vector<JsonValue> OptionFamily(const Settings& settings, std::string_view prefix);

}  // namespace game::service
