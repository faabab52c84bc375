#include "guild/dungeon/WeekReward.h"

#include <cmath>

#include "core/clock/GameDay.h"
#include "core/online/GameLogs.h"
#include "core/rewards/Rewards.h"
#include "guild/client/GuildLevelData.h"
#include "guild/client/MyGuild.h"
#include "shell/KxNoti.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/modes/DungeonTables.h"

namespace game {
namespace {

// What the guild's level and the player's package add to one kind of reward.
double FactorOf(eItemType kind, const GuildInfo* guild) {
    if (!guild) return 1;
    const GuildLevelData level = GuildLevelData::GetSumData(guild->_level);
    const Stat& hero = HeroView::GetStats();
    const auto factor = [](double levelPercent, double packPercent) {
        return (1 + levelPercent / 100) * (1 + packPercent / 100);
    };
    switch (kind) {
        case eItemType::guild_dungeon_exchange:
            return factor(level._add_guild_dungeon_reward_exchange_per,
                          hero.pack_guild_dungeon_reward_exchange_per);
        case eItemType::guild_buff_rune_piece:
            return factor(level._add_guild_dungeon_reward_rune_piece_per,
                          hero.pack_guild_dungeon_reward_rune_piece_per);
        case eItemType::guild_exp:
            return factor(level._add_guild_dungeon_reward_exp_per,
                          hero.pack_guild_dungeon_reward_exp_per);
        default:
            return 1;
    }
}

}  // namespace

std::vector<WeekReward> GetWeekRewards(const GuildDungeonData& week, int totalStars) {
    const double starFactor = 1 + KxSpecData::GetGuildDungeonStarBonusRewardPer(totalStars) / 100;
    std::vector<WeekReward> rewards;
    for (RewardData& reward :
         KxSpecData::GetGuildDungeonSumRewardDatas(week._clearStageNum, week.GetDungeonType())) {
        const double base = reward._cnt;
        const eItemType kind = Utils::ReplaceItemType(reward._itemType);
        // Whole, so that what is shown is what is given.
        reward._cnt = std::round(base * starFactor * FactorOf(kind, MyGuild::Get().Info()));
        rewards.push_back({std::move(reward), base});
    }
    return rewards;
}

const GuildDungeonData& ClaimGuildDungeon::LastWeek() {
    return KxUserData::Mine().Guild().GetPreviousDungeonData();
}

eClaim ClaimGuildDungeon::State() const {
    const GuildInfo* guild = MyGuild::Get().Info();
    if (!guild || LastWeek()._clearStageNum <= 0) return eClaim::Taken;
    return Utils::IsBetween4And5Hour() ? eClaim::Locked : eClaim::Ready;
}

std::vector<RewardData> ClaimGuildDungeon::Offer() const {
    const GuildInfo* guild = MyGuild::Get().Info();
    std::vector<RewardData> offer;
    for (WeekReward& reward :
         GetWeekRewards(LastWeek(), guild ? guild->GetPreviousTotalStarCount() : 0))
        offer.push_back(std::move(reward.Reward));
    return offer;
}

void ClaimGuildDungeon::Take() {
    const GuildInfo& guild = *MyGuild::Get().Info();
    GuildDungeonData& week = KxUserData::Mine().Guild().GetPreviousDungeonData();
    const int stars = guild.GetPreviousTotalStarCount();
    JsonValue log = JsonValue::Object({{"guildStar", stars},
                                       {"guildName", guild._guildName},
                                       {"weekNumber", week._weekNumber},
                                       {"stageNum", week._clearStageNum}});
    for (const auto& [reward, base] : GetWeekRewards(week, stars)) {
        log.Set(reward._itemType + "Bonus", reward._cnt / base * 100);
        log.Set(reward._itemType + "Count", reward._cnt);
    }
    Utils::BackendLog_GuildDungeonReward(log);
    week._clearStageNum = 0;
}

static void CheckReward(int) {
    const bool waits =
        MyGuildData::Get().HaveGuild() && ClaimGuildDungeon::LastWeek()._clearStageNum > 0;
    KxNoti::Set(ClaimGuildDungeon().DotPath(), waits);
}

static const bool hasRewardRule = KxNoti::AddRule(eNoti::CheckGuildDungeonNoti, &CheckReward);

}  // namespace game
