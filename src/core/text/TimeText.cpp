#include "core/text/TimeText.h"

#include <algorithm>

#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"

namespace game::Utils {

using namespace engine;

std::string ReplaceTimeLocalizedType1(TimeSpan span) {
    return ReplaceTimeLocalizedType1_Dot2(std::max(span, TimeSpan::zero()));
}

std::string ReplaceTimeLocalizedType1_Dot2(TimeSpan span) {
    const auto [days, hours, minutes, seconds] = PartsOf(span);
    const auto unit = [](int count, std::string_view key) {
        return ToText(count) + ToLocalizedString(key);
    };
    if (days != 0) return unit(days, "dd") + ' ' + unit(hours, "hh");
    if (hours != 0) return unit(hours, "hh") + ' ' + unit(minutes, "mm");
    if (minutes != 0) return unit(minutes, "mm") + ' ' + unit(seconds, "sec");
    return unit(seconds, "sec");
}

std::string ReplaceTimeLocalizedType2(TimeSpan span) {
    const SpanParts parts = PartsOf(span);
    return Format("{0:D2}:{1:D2}:{2:D2}", span / std::chrono::hours(1), parts.Minutes,
                  parts.Seconds);
}

std::string DateAgoToString(std::string_view date) {
    if (date.empty()) return "";
    const SpanParts ago = PartsOf(KxTimer::GetTime() - ToDateTime(date));
    if (ago.Days > 0) return ToLocalizedStringFormat("days_ago", GetThousandCommaText(ago.Days));
    if (ago.Hours > 0) return ToLocalizedStringFormat("hours_ago", ago.Hours);
    if (ago.Minutes > 0) return ToLocalizedStringFormat("minutes_ago", ago.Minutes);
    return ToLocalizedString("just_ago");
}

}  // namespace game::Utils
