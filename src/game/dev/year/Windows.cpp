#include "game/dev/year/Windows.h"

#include <algorithm>
#include <limits>
#include <string>

#include "engine/base/Text.h"

namespace game::Windows {

using engine::JsonValue;

namespace {

constexpr double Any = std::numeric_limits<double>::infinity();
constexpr int Year = 365;

// A figure of the sum or, with `OnDay`, of that day's line. Of a list its length counts.
struct Window {
    const char* Figure;
    double Lowest;
    double Highest;
    int FromDay = 1;  // of the player: earlier it says nothing
    int OnDay = 0;
    bool HoldsForBriefVisits = false;
};

// The day of something that ought to happen.
constexpr Window DayOf(const char* figure, double lowest, double highest) {
    return {figure, lowest, highest, static_cast<int>(highest + 0.5)};
}

constexpr Window OnDay(int day, const char* figure, double lowest, double highest) {
    return {figure, lowest, highest, day, day};
}

constexpr Window ForAll(const char* figure, double lowest, double highest) {
    return {.Figure = figure, .Lowest = lowest, .Highest = highest, .HoldsForBriefVisits = true};
}

constexpr Window All[] = {
    {"first_boss_minutes", 1, 4},
    {"level_10_minutes", 8, 15},
    DayOf("region_days/0", 2, 3.5),
    DayOf("region_days/1", 5, 9),
    DayOf("region_days/2", 14, 24),
    DayOf("region_days/3", 28, 48),
    DayOf("region_days/4", 50, 75),
    DayOf("region_days/5", 85, 125),
    DayOf("region_days/6", 135, 180),
    DayOf("region_days/7", 200, 260),
    DayOf("region_days/8", 280, 360),
    OnDay(30, "stage", 430, 640),
    OnDay(Year, "stage", 1600, 1799),
    DayOf("opened/tab_card", 1.5, 3),
    DayOf("opened/btn_pet", 3, 5),
    DayOf("opened/btn_guild", 5, 8),
    DayOf("opened/btn_pvp", 6, 9),
    DayOf("opened/btn_pvp_pet_enter", 9, 13),
    DayOf("opened/btn_transcendence_dungeon", 18, 25),
    DayOf("opened/btn_equipment_altar", 95, 160),
    {"longest_stall_days", 0, 2},
    {"longest_mission_days", 0, 2},
    ForAll("guide_late_days", 0, 0.5),
    {"systems_with_a_step", 3, Any},
    {"night_hours", 0.7, 1.7, 21},
    {"days_of_felt_gold_percent", 65, Any, 21},
    {"gems_a_day/all", 800, 1400, 21},
    {"gems_a_day/contests", 0, 300, 21},
    {"most_days_of_income_kept", 0, 3, 60},
    {"errand_minutes", 0, 30},
    // In the first weeks he grows faster than his opponents, whose model is yesterday's.
    {"arena_wins_percent", 50, 75, 60},
    {"pet_arena_wins_percent", 45, 75, 60},
    {"arena_points_a_week", 650, 900, 60},
    {"arena_rank", 8, 50, 60},
    OnDay(45, "guild_level", 3, Any),
    OnDay(Year, "guild_level", 10, 16),
    {"errands_never_run", 0, 0, Year},
    {"save_kb", 0, 1000},
    {"memory_growth_mb", 0, 10, 60},
    ForAll("errors", 0, 0),
};

JsonValue Find(const JsonValue& figures, std::string_view path) {
    JsonValue found = figures;
    for (const std::string_view key : engine::Split(path, '/')) {
        const auto index = engine::ParseInt(key);
        found = JsonValue(index ? found[static_cast<std::size_t>(*index)] : found[key]);
    }
    if (found.Kind() != JsonValue::eKind::List) return found;
    return static_cast<int>(found.Size());
}

JsonValue LimitOf(double value) { return value == Any ? JsonValue() : JsonValue(value); }

}  // namespace

bool IsAwaited(int day) { return std::ranges::count(All, day, &Window::OnDay) > 0; }

void Judge(JsonValue& sum, int lastDay, const std::map<int, JsonValue>& lines, bool comesBriefly) {
    JsonValue judged = JsonValue::List(), missed = JsonValue::List();
    const bool isNew = !sum["first_boss_minutes"].IsNull();
    for (const Window& window : All) {
        const bool isInRun = window.OnDay == 0 || lines.contains(window.OnDay);
        if (lastDay < window.FromDay || !isInRun) continue;
        if (comesBriefly && !window.HoldsForBriefVisits) continue;
        const JsonValue value = Find(window.OnDay ? lines.at(window.OnDay) : sum, window.Figure);
        const bool isOfWholeYear = window.OnDay == 0 && window.FromDay == Year;
        if (!isNew && (value.IsNull() || isOfWholeYear)) continue;
        std::string name = window.Figure;
        if (window.OnDay) name += " on day " + engine::ToText(window.OnDay);
        judged.Add(JsonValue::Object({{"name", name},
                                      {"value", value},
                                      {"lowest", LimitOf(window.Lowest)},
                                      {"highest", LimitOf(window.Highest)}}));
        const bool isMet = !value.IsNull() && value.ToDouble() >= window.Lowest &&
                           value.ToDouble() <= window.Highest;
        if (!isMet) missed.Add(std::move(name));
    }
    sum.Set("windows", std::move(judged));
    sum.Set("windows_missed", std::move(missed));
}

}  // namespace game::Windows
