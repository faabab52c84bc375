/*
 * Builds the list of guild levels from the option table and answers what one level, or all levels
 * up to one, need and give. `Bonuses` ties each option name to a field, and reading, summing and
 * wording all loop over it, so a new bonus needs its field and one row there.
 */
#include "guild/client/GuildLevelData.h"

#include <algorithm>

#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "engine/data/Table.h"
#include "tables/OptionSpecData.h"

namespace game {
namespace {

struct Bonus {
    std::string_view Name;
    double GuildLevelData::*Value;
    // Whole values lose their fraction when read and are shown as they are; the others are shares,
    // shown times 100.
    bool IsWhole;
};

constexpr Bonus Bonuses[] = {
    {"add_guild_member_cnt", &GuildLevelData::_add_guild_member_cnt, true},
    {"add_guild_attendance_reward", &GuildLevelData::_add_guild_attendance_reward, true},
    {"add_guild_attendance_reward_per", &GuildLevelData::_add_guild_attendance_reward_per, false},
    {"add_guild_war_reward_per", &GuildLevelData::_add_guild_war_reward_per, false},
    {"add_guild_dungeon_reward_exp_per", &GuildLevelData::_add_guild_dungeon_reward_exp_per, true},
    {"add_guild_dungeon_reward_rune_piece_per",
     &GuildLevelData::_add_guild_dungeon_reward_rune_piece_per, true},
    {"add_guild_dungeon_reward_exchange_per",
     &GuildLevelData::_add_guild_dungeon_reward_exchange_per, true},
    {"add_guild_dungeon_add_all_weak_mul", &GuildLevelData::_add_guild_dungeon_add_all_weak_mul,
     true}};

std::vector<GuildLevelData> ListLevels() {
    std::vector<GuildLevelData> levels;
    for (const OptionSpecData* row : KxSpecData::GetOptionFamily("guild_level_data_")) {
        GuildLevelData& level = levels.emplace_back();
        // The level is the row's place in the family, not a value in the table: the third row is
        // level 3. The order of the rows therefore matters.
        level._level = static_cast<int>(levels.size());
        level._needExp = Truncate<int>(row->value_0);
        for (const Bonus& bonus : Bonuses) {
            // A row names one bonus at most. If its name is not in `Bonuses`, the level still
            // counts, with its need but no bonus.
            if (row->desc2 != bonus.Name) continue;
            level.*bonus.Value = bonus.IsWhole ? std::trunc(row->value_1) : row->value_1;
        }
    }
    return levels;
}

const Derived guildLevels(&ListLevels);

}  // namespace

const std::vector<GuildLevelData>& GuildLevelData::GetList() { return *guildLevels; }

const GuildLevelData& GuildLevelData::GetData(int level) {
    static const GuildLevelData None;
    const int count = static_cast<int>(GetList().size());
    // With 20 levels, 0 gives level 1 and 99 gives level 20. The empty list is handled first,
    // because `std::clamp` must not get an upper bound below the lower one.
    return count == 0 ? None : GetList()[std::clamp(level, 1, count) - 1];
}

GuildLevelData GuildLevelData::GetSumData(int level) {
    GuildLevelData sum;
    for (const GuildLevelData& row : GetList()) {
        // Levels rise along the list, so the first one too high ends the sum. Anything below 1
        // counts as 1, and a level past the end gets the sum of all rows.
        if (row._level > std::max(level, 1)) break;
        sum._needExp += row._needExp;
        for (const Bonus& bonus : Bonuses) sum.*bonus.Value += row.*bonus.Value;
    }
    // The level as asked for, even where the sum was made for the nearest one.
    sum._level = level;
    return sum;
}

std::string GuildLevelData::OptionToString() const {
    for (const Bonus& bonus : Bonuses) {
        // Only the first bonus above 0, in the order of `Bonuses`, is put into words.
        if (this->*bonus.Value <= 0) continue;
        // A factor is told as it is from this level on, the others as what the level adds.
        const bool isFactor = bonus.Value == &GuildLevelData::_add_guild_dungeon_add_all_weak_mul;
        const double value = (isFactor ? GetSumData(_level) : *this).*bonus.Value;
        // A share of 0.1 becomes "10", and a whole 5 stays "5".
        return ToLocalizedStringFormat(bonus.Name,
                                       Format("{0:0.##}", value * (bonus.IsWhole ? 1 : 100)));
    }
    return "-";
}

}  // namespace game
