/*
 * Reads the guild levels from the option chart and works out which level an amount of experience
 * covers and how many seats a level has. The public functions all go through TableOf, which keeps
 * one table for each thread and has ReadLevels fill it anew when the assets path or the chart's
 * write time differs. The references handed out point into that table, so a later call on the same
 * thread may replace what they show.
 */
#include "backend/service/guilds/Levels.h"

#include <algorithm>
#include <filesystem>

#include "backend/service/Charts.h"

namespace game::service {
namespace {

struct LevelTable {
    std::string Assets;
    std::filesystem::file_time_type WrittenAt;
    std::int64_t FirstSeats = 0;
    std::vector<GuildLevel> Levels;
};

LevelTable ReadLevels(const Settings& settings, std::filesystem::file_time_type writtenAt) {
    std::map<std::string, JsonValue> options;
    for (const JsonValue& row : OptionFamily(settings, "guild_"))
        options.emplace(row["data_type"].ToText(), row);
    LevelTable table{
        settings.Assets, writtenAt, options["guild_start_member_count"]["value_0"].ToWhole(), {}};
    // Levels are numbered from 1, and the first number without a row ends the table, so a gap
    // hides all levels behind it.
    while (true) {
        const JsonValue& row =
            options["guild_level_data_" + std::to_string(table.Levels.size() + 1)];
        if (row.IsNull()) return table;
        table.Levels.push_back(
            {row["value_0"].ToWhole(), row["desc2"].ToText(), row["value_1"].ToDouble()});
    }
}

// Read anew only when the chart has changed.
const LevelTable& TableOf(const Settings& settings) {
    thread_local LevelTable table;
    // With an error code, a missing chart does not throw but yields a fixed lowest time.
    std::error_code missing;
    const auto writtenAt =
        std::filesystem::last_write_time(settings.Assets + "/tables/Option.csv", missing);
    if (table.Assets != settings.Assets || table.WrittenAt != writtenAt)
        table = ReadLevels(settings, writtenAt);
    return table;
}

}  // namespace

const std::vector<GuildLevel>& GuildLevels(const Settings& settings) {
    return TableOf(settings).Levels;
}

std::int64_t LevelCoveredBy(const Settings& settings, std::int64_t experience) {
    const std::vector<GuildLevel>& levels = GuildLevels(settings);
    std::int64_t level = 1;
    for (; level < std::ssize(levels); ++level) {
        // Each level's need is paid in turn. With needs of 100 and 200 and a third level behind
        // them, 250 pays the first, and the 150 left do not cover the second, so the level is 2.
        const std::int64_t need = levels[level - 1].NeedExp;
        if (need <= 0 || experience < need) break;
        experience -= need;
    }
    return level;
}

std::int64_t SeatsAt(const Settings& settings, std::int64_t level) {
    const LevelTable& table = TableOf(settings);
    std::int64_t seats = table.FirstSeats;
    // Adds the bonuses of all levels up to this one, the first included. A level beyond the table
    // counts as its last.
    for (std::int64_t i = 0; i < std::min<std::int64_t>(level, std::ssize(table.Levels)); ++i) {
        const GuildLevel& reached = table.Levels[i];
        if (reached.Bonus == "add_guild_member_cnt")
            seats += static_cast<std::int64_t>(reached.Amount);
    }
    return seats;
}

}  // namespace game::service
