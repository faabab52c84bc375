#pragma once

#include <cstdint>
#include <vector>

#include "villagers/Villager.h"

namespace game::villagers {

// What guild members earn, by the service's own charts and beside the asking player.
class GuildRules {
public:
    explicit GuildRules(Call& call);

    struct Level {
        std::int64_t ExperienceBefore;  // all that the guild needs for it, from its founding on
        std::int64_t CheckIn;           // experience for a day
        double RewardPercent;           // added to the dungeon's experience
    };

    const Level& LevelData(std::int64_t level) const;
    // The levels of the guild dungeon that he wins in a week.
    std::int64_t StarsOf(const Villager& villager) const;
    // What they give in the next week, with the bonuses of the guild's stars and level.
    std::int64_t Reward(std::int64_t stars, std::int64_t guildStars, std::int64_t level) const;

private:
    struct Floor {
        int Stage;
        int Experience;
    };

    std::vector<Level> _levels;  // from 1 on
    std::vector<Floor> _dungeon;
    std::vector<std::pair<std::int64_t, double>> _starBonuses;  // from so many on, in percent
    int _bestStage;
};

}  // namespace game::villagers
