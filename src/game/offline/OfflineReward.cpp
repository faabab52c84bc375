#include "game/offline/OfflineReward.h"

#include <cmath>

#include "core/clock/KxTimer.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "game/GameState.h"
#include "game/offline/PopupOfflineReward.h"
#include "game/stage/Kills.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/Resets.h"
#include "playerdata/UserData.h"
#include "playerdata/collection/CloverUserData.h"
#include "playerdata/common/Search.h"
#include "shell/KxUi.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/live/VipTables.h"
#include "tables/modes/StageTables.h"

namespace game {
namespace {

constexpr double SecondsOfAnHour = 3600;
constexpr double MailPopupSeconds = 3.3;

int BaseBatchSeconds() { return std::max(KxSpecData::GetOptionInt("off_reward_kill_time"), 1); }

double SecondsBetween(DateTime from, DateTime to) {
    return static_cast<double>((to - from).count());
}

// One reward for each type of item, in the order in which the types were first drawn.
std::vector<RewardData> DrawDrops(double draws, double addGoldPer) {
    struct Sum {
        std::string Type;
        double Count = 0;
    };
    std::vector<StageDropSpecData> drops;
    std::vector<int> weights;
    KxSpecData::GetRandomDropItemData(drops, weights, KxUserData::GetBestStage());
    if (drops.empty()) return {};

    std::vector<Sum> sums;
    for (double drawn = 0; drawn < draws; ++drawn) {
        const StageDropSpecData& drop = drops[Utils::GetRandomIdx(weights)];
        FindOrAdd(sums, &Sum::Type, drop.drop_item_type).Count += drop.GetCnt(addGoldPer);
    }
    std::vector<RewardData> rewards;
    for (const Sum& sum : sums) {
        const std::optional<RewardData> reward = Utils::ReplaceRewardData(sum.Type, sum.Count);
        if (reward && reward->_eItemType != eItemType::none) rewards.push_back(*reward);
    }
    return rewards;
}

std::vector<RewardData> RewardsOfKills(double kills, const SpecialBuffOptions& buff) {
    const StageMonsterSpecData* monster = KxSpecData::GetStageMonster(KxUserData::GetBestStage());
    const double expFactor = 1 + (buff.Exp + HeroView::GetStats().exp_add_per) * 0.01;
    const double exp = monster ? kills * monster->GetExp() * expFactor : 0;
    std::vector<RewardData> rewards =
        DrawDrops(kills * RollDropCount(buff.ItemDrop), buff.GoldDrop);
    rewards.push_back(Utils::ReplaceRewardData("exp", exp).value());
    return rewards;
}

// A special event's buff that ran out while the player was away counts for as long as it lasted.
SpecialBuffOptions BuffShareSince(DateTime left, int countedSeconds) {
    const DateTime end = ParseAnyDateTime(KxUserData::Mine().Event()._lastSpecialBuffEndTime)
                             .value_or(MinimumDateTime);
    if (end <= left || end >= KxTimer::GetTime()) return {};
    const double share = std::min(SecondsBetween(left, end) / countedSeconds, 1.0);
    const SpecialBuffOptions buff = EventUserData::GetSpeicialBuffOptions();
    return {buff.ItemDrop * share, buff.GoldDrop * share, buff.Exp * share};
}

void Earn(std::vector<RewardData>& rewards, double kills, const char* logTag) {
    rewards = Grant(rewards, logTag);
    KxUserData::AddMonsterKill(kills);
    KxUserData::AddCloverExp(Truncate<int>(kills));
}

OfflineUserData TimeAwaySince(DateTime left) {
    OfflineUserData away;
    away._seconds = std::min(Truncate<int>(SecondsBetween(left, KxTimer::GetTime())),
                             OfflineReward::MaxSeconds());
    away._killCnt = static_cast<double>(away._seconds) / OfflineReward::BatchSeconds() *
                    KxSpecData::GetOptionInt("off_reward_kill_cnt");
    away._packageKillCnt = std::trunc(away._killCnt * Utils::GetOfflineRewardAddPer());
    return away;
}

void Pay(OfflineUserData& away, std::vector<RewardData> rewards) {
    Earn(rewards, away.AllKills(), "offline_reward");
    away._rewards = away._bonus = ItemsOf(rewards);
    for (PostItemData& item : away._bonus)
        item.itemCount = OfflineUserData::BonusOf(item.itemCount);
    std::erase_if(away._bonus, [](const PostItemData& item) { return item.itemCount <= 0; });
    if (KxUserData::Mine().IsAdsRemove()) away.PayBonus();
}

void PayTimeSince(DateTime left) {
    OfflineUserData away = TimeAwaySince(left);
    std::vector<RewardData> rewards =
        RewardsOfKills(away.AllKills(), BuffShareSince(left, away._seconds));
    // The last time moves now, even while a pause holds back saves: no record ever has the reward
    // with the old time, or the new time without the reward.
    KxUserData::SaveCheck();
    auto* popup = dynamic_cast<PopupOfflineReward*>(KxUi::OpenUnasked(ePopup::PopupOfflineReward));
    const Token levelGifts = KxUi::HoldLaterRewards();  // an open popup goes on holding them
    Pay(away, std::move(rewards));
    OfflineUserData& unanswered = KxUserData::Mine().Data()._offline;
    if (away.AllKills() >= unanswered.AllKills()) unanswered = away;
    KxUserData::SaveServerData();
    OfflineReward::CallEarned(&away);
    popup ? popup->Init() : PopupOfflineReward::ShowLater();
}

}  // namespace

void OfflineReward::Check() {
    if (KxTimer::IsWakingUp()) return;  // the clock's answer brings the next call
    gameState.IsOfflineInit = true;
    KxUserData::Mine().Event().IsActiveSpecialBuff();  // one that ran out counts by its share only
    const DateTime left = ToDateTime(KxUserData::GetOfflineLastTime());
    const int seconds =
        left == MinimumDateTime ? 0 : Truncate<int>(SecondsBetween(left, KxTimer::GetTime()));
    if (seconds >= BaseBatchSeconds()) {
        PayTimeSince(left);
    } else if (!KxUi::IsPopupActive(ePopup::PopupOfflineReward)) {
        PopupOfflineReward::ShowLater();
    }
}

void OfflineReward::PayHours(double hours) {
    const double kills = KxSpecData::GetOptionInt("off_reward_kill_cnt") *
                         (hours * SecondsOfAnHour / BaseBatchSeconds());
    std::vector<RewardData> rewards = RewardsOfKills(kills, {});
    for (RewardData& reward : rewards) reward._cnt += OfflineUserData::BonusOf(reward._cnt);
    Earn(rewards, kills, "offline_reward_in_post");
    KxUi::ShowRewardsLater(rewards, MailPopupSeconds, "offline_reward_title");
}

int OfflineReward::BatchSeconds() {
    const double vipSeconds =
        RoundEven(KxSpecData::GetVipBonus(eVipBuffType::offline_kill_time), 1);
    return std::max(BaseBatchSeconds() - Truncate<int>(vipSeconds), 1);
}

int OfflineReward::MaxSeconds() {
    return std::max(KxSpecData::GetOptionInt("off_reward_max_time"), 0);
}

}  // namespace game
