/*
 * Turns the service's charts into what guild members earn. The constructor reads levels, star
 * bonuses and dungeon floors once, and the other methods just calculate from them. StarsOf
 * measures a villager against the best stage in today's model, and Reward turns stars into
 * experience with both bonuses.
 */
#include "villagers/guilds/GuildRules.h"

#include <algorithm>

#include "backend/service/Charts.h"
#include "backend/service/guilds/Levels.h"
#include "villagers/Chart.h"
#include "villagers/Model.h"

namespace game::villagers {

// Stages gained for a strength higher by 1: with a best stage of 200, a strength of 1.5 reaches
// 200 + 50 * 0.5 = 225.
static constexpr double StagesForStrength = 50;
static constexpr int RewardsOfFloor = 4;

GuildRules::GuildRules(Call& call) : _bestStage(Model::Today(call).BestStage) {
    std::map<std::string, JsonValue> options;
    for (const JsonValue& row : service::OptionFamily(call.Setup, "guild_"))
        options.emplace(row["data_type"].ToText(), row);
    std::int64_t experience = 0;
    double checkIn = options["guild_attendance_add_goods0"]["value_0"].ToDouble();
    double factor = 1, rewardPercent = 0;
    for (const auto& [needExp, bonus, amount] : service::GuildLevels(call.Setup)) {
        if (bonus == "add_guild_attendance_reward") checkIn += amount;
        if (bonus == "add_guild_attendance_reward_per") factor += amount;
        if (bonus == "add_guild_dungeon_reward_exp_per") rewardPercent += amount;
        // Stored after the level's own bonus and before its needExp, which leads to the next
        // level. With 100 and 200 needed, levels 1, 2 and 3 begin at 0, 100 and 300.
        _levels.push_back({experience, static_cast<std::int64_t>(checkIn * factor), rewardPercent});
        experience += needExp;
    }

    while (true) {
        const JsonValue& row =
            options["guild_dungeon_star_multiply_" + std::to_string(_starBonuses.size() + 1)];
        // The bonuses are numbered from 1; looking up a missing number creates a null entry in the
        // map, which ends the loop.
        if (row.IsNull()) break;
        _starBonuses.emplace_back(row["value_0"].ToWhole(), row["value_1"].ToDouble());
    }

    // The dungeons of all weeks have the same levels.
    const std::string rotation = options["guild_dungeon_rotation"]["desc2"].ToText();
    const Chart levels(call, "tables/DungeonReward");
    for (const Chart::Row& row : levels.Rows()) {
        // The rotation lists dungeon types parted by '#', and the first stands for them all: "a#b"
        // gives "a". Without a '#' the whole text is used.
        if (levels.Text(row, "dungeon_type") != rotation.substr(0, rotation.find('#'))) continue;
        Floor floor{levels.Whole(row, "balance_stage_id"), 0};
        for (int i = 1; i <= RewardsOfFloor; ++i) {
            const std::string number = "_0" + std::to_string(i);
            if (levels.Text(row, "reward_type" + number) == "guild_exp")
                floor.Experience += levels.Whole(row, "reward_count" + number);
        }
        // Keeps the chart's order, in which Reward counts the floors.
        _dungeon.push_back(floor);
    }
}

const GuildRules::Level& GuildRules::LevelData(std::int64_t level) const {
    // Levels below 1 read the first entry and those past the end the last, so asking for the level
    // after the highest is allowed. The chart must hold at least one level.
    return _levels.at(std::clamp<std::int64_t>(level, 1, std::ssize(_levels)) - 1);
}

std::int64_t GuildRules::StarsOf(const Villager& villager) const {
    const double reach = _bestStage + StagesForStrength * (villager.Strength - 1);
    return std::ranges::count_if(_dungeon,
                                 [&](const Floor& floor) { return floor.Stage <= reach; });
}

std::int64_t GuildRules::Reward(std::int64_t stars, std::int64_t guildStars,
                                std::int64_t level) const {
    double experience = 0, starPercent = 0;
    // More stars than there are floors earn no more than the whole dungeon.
    for (std::int64_t i = 0; i < std::min<std::int64_t>(stars, std::ssize(_dungeon)); ++i)
        experience += _dungeon[i].Experience;
    for (const auto& [count, percent] : _starBonuses) {
        // The last threshold reached replaces those before it, so they must stand in rising order.
        if (count <= guildStars) starPercent = percent;
    }
    // The bonuses multiply: 1000 with 50 percent for stars and 50 for the level gives 2250.
    // Fractions are dropped.
    return static_cast<std::int64_t>(experience * (1 + starPercent / 100) *
                                     (1 + LevelData(level).RewardPercent / 100));
}

}  // namespace game::villagers
