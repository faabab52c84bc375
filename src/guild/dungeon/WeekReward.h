#pragma once

#include <vector>

#include "core/Claim.h"
#include "playerdata/GuildUserData.h"

// What the levels that were won in a week are worth in the next one.
namespace game {

struct WeekReward {
    RewardData Reward;  // with its bonuses, as it is granted
    double Base = 0;    // its count without them
};

// `totalStars` are those of the whole guild in that week.
std::vector<WeekReward> GetWeekRewards(const GuildDungeonData& week, int totalStars);

// Last week's, which waits until this week ends.
class ClaimGuildDungeon : public Claim {
public:
    static const GuildDungeonData& LastWeek();

    eClaim State() const override;
    std::vector<RewardData> Offer() const override;
    std::string DotPath() const override { return "btn_guild/tab_guild_dungeon/btn_reward"; }
    std::string_view LockedKey() const override { return "alert_guild_failed_4to5"; }
    double ShownSeconds() const override { return 3; }

private:
    void Take() override;
    std::string LogTag() const override { return "GuildDungeonReward"; }
    eSave Saving() const override { return eSave::UploadAll; }
};

}  // namespace game
