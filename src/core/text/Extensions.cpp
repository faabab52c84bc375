#include "core/text/Extensions.h"

#include "core/Constants.h"
#include "core/online/GameLogs.h"
#include "engine/time/Clock.h"
#include "tables/Localized.h"

namespace game {

std::string ToLocalizedString(std::string_view key) {
    return std::string(KxSpecData::GetLocalized(key));
}

std::string ToRangeText(std::string_view least, std::string_view most) {
    return ToLocalizedStringFormat("range_of_values", least, most);
}

std::string ToDateString(DateTime time) { return ToText(time); }

std::string ToStringDayFromYear(DateTime time) { return ToDayText(time); }

DateTime ToDateTime(std::string_view text) {
    if (text.empty()) return MinimumDateTime;
    if (const auto time = ParseDateTime(text)) return *time;

    // Once only: a label that reads its date every second would flood the backend.
    std::vector<std::string>& reported = Utils::Shared().ReportedDates;
    if (std::ranges::count(reported, text) == 0) {
        reported.emplace_back(text);
        Utils::BackendLog("Error_ToDateTime", Format("The text is no valid date.\n{0}", text));
    }
    return MinimumDateTime;
}

DateTime ToDateStringReplace(std::string_view text) {
    const auto time = ParseAnyDateTime(text);
    if (!time) return MinimumDateTime;
    return Trim(text).ends_with('Z') ? Clock::ToLocal(*time) : *time;
}

float ToFloat(std::string_view text) { return static_cast<float>(ParseDouble(text).value_or(0)); }

}  // namespace game
