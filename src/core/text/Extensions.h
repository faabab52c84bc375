#pragma once

#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"

namespace game {

// The text of a key in the player's language; the key itself when there is none. The quoted texts
// of templates are such keys, too.
std::string ToLocalizedString(std::string_view key);

// With values in place of "{0}", "{1:F1}" and so on; "" when they do not fit.
template <class... Values>
std::string ToLocalizedStringFormat(std::string_view key, const Values&... values) {
    return engine::Format(ToLocalizedString(key), values...);
}

// "12~60", as the language writes it.
std::string ToRangeText(std::string_view least, std::string_view most);

std::string ToDateString(engine::DateTime time);         // "2024-05-01 10:00:00"
std::string ToStringDayFromYear(engine::DateTime time);  // "2024-05-01"

// The minimum date for "", and for what cannot be read, which is logged.
engine::DateTime ToDateTime(std::string_view text);

// Reads a date in any form that the backend writes; one marked as UTC becomes the device's time.
// The minimum date for what cannot be read.
engine::DateTime ToDateStringReplace(std::string_view text);

// 0 for what is no number.
float ToFloat(std::string_view text);

}  // namespace game
