#pragma once

#include <string>
#include <vector>

namespace game {

// What one level of a guild needs and gives. A guild has the bonuses of all levels up to its own.
struct GuildLevelData {
    int _level = 0;
    int _needExp = 0;  // to the next level; 0 for the top one
    double _add_guild_member_cnt = 0;
    double _add_guild_attendance_reward = 0;
    double _add_guild_attendance_reward_per = 0;  // 0.1 is +10 %
    double _add_guild_war_reward_per = 0;         // nothing uses it
    // Whole percents.
    double _add_guild_dungeon_reward_exp_per = 0;
    double _add_guild_dungeon_reward_rune_piece_per = 0;
    double _add_guild_dungeon_reward_exchange_per = 0;
    // A factor for the damage to weak points.
    double _add_guild_dungeon_add_all_weak_mul = 0;

    std::string OptionToString() const;  // its bonus in words; "-" for none

    static const std::vector<GuildLevelData>& GetList();  // from level 1 on
    static const GuildLevelData& GetData(int level);      // the nearest there is
    static GuildLevelData GetSumData(int level);          // of level 1 to this one
};

}  // namespace game
