/*
 * Decides when the festival's gifts and its buff may be had, what they hold, and what is written
 * to the player's event record once they are taken. Two claims and one paid action read that
 * record beside the spec tables and answer with a state, an obstacle or a price. Their Take and Do
 * methods change the record first and then ask for the red dots to be checked again. The dot rules
 * build the same claims and the same action, so the conditions live in one place. The daily gift
 * and the buff both wait until the record says that all warm-ups are clear.
 */
#include "events/festival/Festival.h"

#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Search.h"
#include "playerdata/events/EventUserData.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/live/EventTables.h"

namespace game {
namespace {

constexpr double GiftSeconds = 2;
constexpr int DefaultBuffSeconds = 8 * 3600;

EventUserData& FestivalRecord() { return KxUserData::Mine().Event(); }

bool IsOffered(eButtonUnlockType content) {
    return !Utils::IsContentLock(content) && KxSpecData::GetSpecialEvent();
}

// Goes through all warm-ups even when nothing is offered, so that a dot lit earlier is put out
// again.
void CheckWarmingUpDots(int) {
    const bool isOffered = IsOffered(eButtonUnlockType::btn_special_event);
    for (int index = 0; index < WarmingUpClaim::Count(); ++index) {
        const WarmingUpClaim claim(index);
        KxNoti::Set(claim.DotPath(), isOffered && claim.State() == eClaim::Ready);
    }
}

void CheckDailyGiftDot(int) {
    const FestivalDailyClaim claim;
    KxNoti::Set(claim.DotPath(),
                IsOffered(eButtonUnlockType::btn_special_event_shop) && claim.IsAllowed());
}

void CheckBuffDot(int) {
    KxNoti::Set(BuyFestivalBuff::DotPath, IsOffered(eButtonUnlockType::btn_special_event_shop) &&
                                              BuyFestivalBuff().IsAllowed());
}

// The rules are added while the program's static objects are set up. The third one names
// special_ticket because BuyFestivalBuff asks its price in that currency.
const bool hasFestivalRules =
    KxNoti::AddRule(eNoti::CheckSpecialEventWarmingup, &CheckWarmingUpDots) &&
    KxNoti::AddRule(eNoti::CheckSpecialEventDailyReward, &CheckDailyGiftDot) &&
    KxNoti::AddRule(eNoti::CheckSpecialEventBuff, &CheckBuffDot,
                    {.Currencies = {eItemType::special_ticket}});

}  // namespace

int WarmingUpClaim::Count() {
    return static_cast<int>(KxSpecData::GetSpecialEventWarmingUpInfo().size());
}

// The index must lie between 0 and Count() - 1; State, Stage and Reward lean on this.
const OptionSpecData& WarmingUpClaim::Row() const {
    return *KxSpecData::GetSpecialEventWarmingUpInfo().at(_index);
}

int WarmingUpClaim::Stage() const { return Truncate<int>(Row().value_0); }

// Taken is tested first, so a gift once had stays taken whatever the best stage is. The best stage
// must lie beyond the row's stage: for stage 100, a best stage of 100 is still Locked and 101 is
// Ready. Whether a festival runs is not asked here but in Obstacle and in the dot rule.
eClaim WarmingUpClaim::State() const {
    if (Holds(FestivalRecord()._specialWarmingupReceiveList, _index)) return eClaim::Taken;
    return Stage() < KxUserData::GetBestStage() ? eClaim::Ready : eClaim::Locked;
}

std::string_view WarmingUpClaim::Obstacle() const {
    return KxSpecData::GetSpecialEvent() ? Claim::Obstacle() : Silent;
}

std::vector<RewardData> WarmingUpClaim::Offer() const { return {Reward()}; }

// Whoever has bought the costume before gets its price.
RewardData WarmingUpClaim::Reward() const {
    RewardData reward = Utils::ReplaceRewardData(Row().desc2, Row().value_1).value_or(RewardData());
    // A taken gift is shown as the table has it. Without this test a costume just received would
    // count as owned and turn into gems, and the hub could no longer offer to wear it.
    if (reward._eItemType != eItemType::costume || State() == eClaim::Taken) return reward;
    const CostumeUserData* owned = KxUserData::Mine().Costume()._costumeList.Find(reward._id);
    const CostumeSpecData* row = KxSpecData::GetCostume(reward._id);
    // A costume that is not listed, not held or has no row of its own stays the reward.
    if (!owned || !owned->_isHave || !row) return reward;
    return Utils::ReplaceRewardData("gem", row->purchase_amount).value();
}

std::string WarmingUpClaim::DotPath() const {
    return Format("btn_special_event/warmingup_{0}", _index);
}

double WarmingUpClaim::ShownSeconds() const { return GiftSeconds; }

std::string_view WarmingUpClaim::LockedKey() const {
    return "special_event_warmingup_reward_receive_failed";
}

std::string_view WarmingUpClaim::TakenKey() const {
    return "special_event_warmingup_reward_already_receive";
}

void WarmingUpClaim::Take() {
    std::vector<int>& taken = FestivalRecord()._specialWarmingupReceiveList;
    // Nothing here looks for the index first, so this must run only for a claim that is not yet
    // Taken. Sorting keeps the list ascending whatever the order of claiming: 2 and then 0 is
    // stored as 0, 2.
    taken.push_back(_index);
    std::ranges::sort(taken);
    // The last warm-up can open both the daily gift and the buff, so their dots are checked along
    // with its own.
    for (const eNoti rule : {eNoti::CheckSpecialEventWarmingup, eNoti::CheckShopPack,
                             eNoti::CheckSpecialEventBuff, eNoti::CheckSpecialEventDailyReward}) {
        KxNoti::Check(rule);
    }
}

eClaim FestivalDailyClaim::State() const {
    const EventUserData& record = FestivalRecord();
    // While no festival runs or a warm-up is missing, the claim is Locked even if the daily flag
    // is set.
    if (!KxSpecData::GetSpecialEvent() || !record.IsWarmingupAllClear()) return eClaim::Locked;
    return record._isReceiveSpecialDailyReward ? eClaim::Taken : eClaim::Ready;
}

std::vector<RewardData> FestivalDailyClaim::Offer() const {
    const EventSpecData* festival = KxSpecData::GetSpecialEvent();
    if (!festival) return {};
    std::vector<RewardData> rewards;
    for (const OptionSpecData* row :
         KxSpecData::GetOptionFamily(Format("event_{0}_everyday_reward", festival->event_key))) {
        // A row that yields no reward is left out, so the list can be shorter than the option
        // family.
        if (auto reward = Utils::ReplaceRewardData(row->desc2, row->value_0))
            rewards.push_back(std::move(*reward));
    }
    return rewards;
}

double FestivalDailyClaim::ShownSeconds() const { return GiftSeconds; }

void FestivalDailyClaim::Take() {
    FestivalRecord()._isReceiveSpecialDailyReward = 1;
    KxNoti::Check(eNoti::CheckSpecialEventDailyReward);
}

std::string_view BuyFestivalBuff::Obstacle() const {
    const EventUserData& record = FestivalRecord();
    // Any stored end time blocks a second purchase; the text is tested here, not the clock.
    if (!record.IsWarmingupAllClear() || !record._specialBuffEndTime.empty()) return Silent;
    if (record._specialBuffRemainCnt <= 0) return "special_event_buff_sold_out";
    return KxUserData::GetSpecialEventBuffNeedTicketCnt() > 0 ? "" : LackKey();
}

std::vector<Price> BuyFestivalBuff::Prices() const {
    const double tickets = KxUserData::GetSpecialEventBuffNeedTicketCnt();
    return {{eItemType::special_ticket, tickets}};
}

void BuyFestivalBuff::Do() {
    const TimeSpan duration(
        KxSpecData::GetOptionInt("special_event_buff_duration", DefaultBuffSeconds));
    EventUserData& record = FestivalRecord();
    --record._specialBuffRemainCnt;
    // With the default of 28,800 seconds, a buff bought at 10:00 ends at 18:00. The time is stored
    // before the stats refresh is called, so that whoever listens finds the new end.
    record._specialBuffEndTime = ToMonthFirstText(KxTimer::GetTime() + duration);
    record._lastSpecialBuffEndTime = record._specialBuffEndTime;
    KxEventHandler::CallEventBuffStatsRefresh();
    KxNoti::Check(eNoti::CheckSpecialEventBuff);
}

}  // namespace game
