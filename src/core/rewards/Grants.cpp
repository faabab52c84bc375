/*
 * Puts rewards into the player's record and finishes won dungeon runs. The overloads that take a
 * result first update the mode's record and choose the rewards, then pass them to the
 * SetDungeonReward that takes a list. That one counts the run, settles each chance, multiplies the
 * counts and grants, and only then shows, saves and checks the notices once for the whole run. The
 * log tag of a reward also steers this path, since one special value exempts its count from the
 * bonuses.
 */
#include "core/rewards/Grants.h"

#include "core/clock/KxTimer.h"
#include "core/enums/ShopEnums.h"
#include "core/rewards/Rewards.h"
#include "core/rules/PlayRules.h"
#include "core/text/Extensions.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "playerdata/AddItem.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/daily/PostData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/GuideTables.h"
#include "tables/modes/DungeonTables.h"

namespace game {

// Each reward is copied so that its tag can be replaced without touching the caller's list.
// AddItems answers a list, which is appended, so the result need not have as many entries as the
// input.
std::vector<RewardData> Grant(const std::vector<RewardData>& rewards, std::string_view logTag) {
    std::vector<RewardData> given;
    for (RewardData reward : rewards) {
        if (!logTag.empty()) reward._log = logTag;
        std::ranges::move(KxUserData::AddItems(std::move(reward)), std::back_inserter(given));
    }
    return given;
}

// `other` is a copy, so its count and tag can be made equal before the comparison of all fields.
// Whatever else differs, such as the caption or the chance, keeps two rewards apart.
static bool IsSameThing(const RewardData& one, RewardData other) {
    other._cnt = one._cnt;
    other._log = one._log;
    // Two texts may lead to one item, as long as nothing is left to draw.
    if (one._eItemType != eItemType::none && one._isRandom == 0) other._itemType = one._itemType;
    return one == other;
}

std::vector<RewardData> MergeRewards(const std::vector<RewardData>& rewards) {
    std::vector<RewardData> merged;
    for (const RewardData& reward : rewards) {
        const auto same = std::ranges::find_if(
            merged, [&](const RewardData& known) { return IsSameThing(known, reward); });
        if (same == merged.end()) {
            merged.push_back(reward);
        } else {
            // The tag and text of the first one stay: counts of 3 and 5 under different tags
            // become 8 under the first tag.
            same->_cnt += reward._cnt;
        }
    }
    return merged;
}

}  // namespace game

namespace game::Utils {
namespace {

constexpr auto NotMultiplied = "NONE";  // as the log tag of a reward
constexpr double RewardPopupSeconds = 2.5;

// What the counts of a mode's rewards are multiplied by, in this order.
struct Factors {
    double Base = 1;
    double Special = 1;
};

Factors FactorsOf(eStageType mode) {
    const UserDataEntity& player = KxUserData::Mine();
    if (mode == eStageType::DungeonCrystal) {
        const double costume = CostumeBonus(player, eCostumeBonus::CrystalDungeonFactor);
        // Without a costume bonus the factor has to be 1, since 0 would wipe out the whole count.
        return {1 + GetCrystalDungeonRewardAddPer(), costume > 0 ? costume : 1};
    }
    if (mode == eStageType::DungeonTranscend && player.IsBuyTranscendDungeonPackage()) {
        // The option is in percent, so 50 gives a factor of 1.5.
        return {1,
                1 + KxSpecData::GetOptionValue("pack_transcend_dungeon_package_reward_1") * 0.01};
    }
    return {};
}

void CountRun(eStageType mode) {
    using enum eStageType;
    constexpr std::pair<eStageType, eMissionCondition> Missions[] = {
        {DungeonCrystal, eMissionCondition::dungeon_clear_1},
        {DungeonGold, eMissionCondition::dungeon_clear_2},
        {DungeonEq, eMissionCondition::dungeon_clear_3},
        {DungeonCard, eMissionCondition::dungeon_clear_4},
        {DungeonTower, eMissionCondition::dungeon_clear_5}};

    // The ticket count is not taken below zero, and a run without a ticket still counts for
    // missions and quests.
    if (KxUserData::GetTicketCnt(mode) > 0) KxUserData::AddTicketCnt(mode, -1);
    for (const auto& [dungeon, mission] : Missions) {
        if (dungeon == mode) KxUserData::AddMission(mission, 1);
    }
    KxUserData::AddQuestValue(eQuestCondiType::DungeonPlay, 1);
}

bool IsWon(const RewardData& reward) {
    const double percent = reward._dungeonRewardRandPer;
    // The chance is compared in hundredths of a percent: 12.5 becomes 1250, and a draw up to that
    // number wins. Finer fractions are cut off.
    return percent == 0 || Random::Range(0, 10'001) <= Truncate<int>(percent * 100);
}

}  // namespace

double GetDungeonRewardCount(eStageType stageType, double count) {
    const Factors factors = FactorsOf(stageType);
    // For a count of 100, an added share of 0.2 and a costume factor of 1.5 this gives 120 and
    // then 180.
    return factors.Special * (factors.Base * count);
}

void SetDungeonReward(eStageType stageType, const std::vector<RewardData>& rewards) {
    CountRun(stageType);
    std::vector<RewardData> granted;
    for (const RewardData& offered : rewards) {
        // `offered` stays unchanged, because the check below needs to know whether the reward was
        // random before the draw.
        RewardData reward = RandomRewardDataConvert(offered);
        if (!IsWon(reward)) continue;
        // The caption goes. A random pet has in its place the grade from which it is drawn.
        if (offered._isRandom == 0) reward._subText.clear();
        // The tag is tested here, before the name of the mode replaces it.
        if (reward._log != NotMultiplied)
            reward._cnt = GetDungeonRewardCount(stageType, reward._cnt);
        reward._log = ToName(stageType);
        std::ranges::move(KxUserData::AddItems(std::move(reward)), std::back_inserter(granted));
    }
    KxUi::ShowRewards(granted, RewardPopupSeconds, "dungeon_clear_reward");
    KxUserData::SaveData();
    KxNoti::CheckAll();
}

void SetDungeonReward(eStageType stageType, const BigInt& dungeonValue) {
    DungeonRecordData& record = KxUserData::GetDungeonRecordData(stageType);
    // Only a better value raises the record and registers the title; an equal one changes nothing.
    if (record.GetRecordValue1() < dungeonValue) {
        record.SetRecordValue1(dungeonValue);
        TitleUserData::RegisterDungeonLevel(stageType);
    }
    // The lookup goes by the record and not by this run, so the record has to be raised first.
    // With a record of 10, a run that reached 7 still brings the rewards for 10.
    SetDungeonReward(stageType, KxSpecData::GetDungeonRewardDatas(stageType));
}

void SetTranscendDungeonReward(int waveCnt, const BigInt& killCnt, double addTransExchangeCnt) {
    constexpr eStageType Mode = eStageType::DungeonTranscend;
    DungeonRecordData& record = KxUserData::GetDungeonRecordData(Mode);
    // Kills alone decide. The wave belongs to the run with the most kills, so a run with more
    // waves but fewer kills changes neither value.
    if (record.GetRecordValue1() < killCnt) {
        record.SetRecordValue1(killCnt);
        record._recordValue2 = waveCnt;
    }

    std::vector<RewardData> rewards;
    if (const auto* row = KxSpecData::GetDungeonTranscendRewardData(Mode, killCnt))
        rewards = row->GetRewardDatas(Mode);
    if (addTransExchangeCnt > 0) {
        // The result is used without a check, so this text must remain a known item.
        rewards.push_back(*ReplaceRewardData("trans_exchange", addTransExchangeCnt));
        // Keeps the bonus of the dungeon package away from this count, which is granted exactly as
        // passed in.
        rewards.back()._log = NotMultiplied;
    }
    SetDungeonReward(Mode, rewards);
}

void SendLocalPost(std::string_view titleKey, std::string_view descKey, int addReceiveDays,
                   std::vector<PostItemData> items) {
    // These vouchers travel in mails of their own.
    if (std::ranges::count(items, "equipment_sss_exchange", &PostItemData::itemType) > 0) return;

    PostData post;
    post.title = ToLocalizedString(titleKey);
    post.content = ToLocalizedString(descKey);
    post.strExpirationDate = ToDateString(AddDays(KxTimer::GetTime(), addReceiveDays));
    post.items = std::move(items);
    // The alert reads the title, so it has to come before the mail is moved away.
    KxUi::ShowAlert(ToLocalizedStringFormat("post_reward_desc", post.title));
    KxUserData::AddLocalPost(std::move(post));
}

}  // namespace game::Utils
