/*
 * Turns experience into levels and cleared stages into progress, all on the profile of Mine().
 * Experience flows from AddHeroExp through SpendExpOnLevels, which takes the cost out of _exp, to
 * HeroLevelUp, which hands out the gifts, and on to AddHeroLevel, which raises _level and tells
 * missions, quests and screens. Stages keep two numbers: _stage is where the hero stands and
 * _bestStage the furthest he has come, and AddStage moves the second along when both are equal.
 */
#include "playerdata/progress/HeroProgress.h"

#include <cmath>
#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "core/enums/ShopEnums.h"
#include "core/online/GameLogs.h"
#include "core/rewards/RewardData.h"
#include "engine/base/Text.h"
#include "game/GameState.h"
#include "playerdata/AddItem.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CloverUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "playerdata/shop/LimitPackages.h"
#include "shell/Alerts.h"
#include "shell/KxNoti.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/GrowthTables.h"
#include "tables/modes/StageTables.h"

namespace game {

namespace {

constexpr double GiftPopupSeconds = 2;
constexpr int LevelBeyondTableBug = 28;
constexpr int StagesBetweenLogs = 5;

ProfileUserData& Profile() { return KxUserData::Mine().Profile(); }

RewardData Gift(eItemType kind, double count, std::string log = {}) {
    RewardData gift;
    gift._eItemType = kind;
    gift._itemType = ToName(kind);
    gift._cnt = count;
    gift._log = std::move(log);
    return gift;
}

// At the last level the bar goes on emptying whenever it is full.
int SpendExpOnLevels(ProfileUserData& profile) {
    // With 250 experience and costs of 100, 120 and 200, two levels are paid, 30 stays and 2 is
    // returned. Past the last row the count is one too high, so one is taken off: the last level
    // pays its cost and gains nothing.
    for (int levels = 0;; ++levels) {
        const HeroLevelSpecData* row = KxSpecData::GetHeroLevel(profile._level + levels);
        if (!row) return levels - 1;
        if (profile._exp < row->need_exp) return levels;
        profile._exp -= row->need_exp;
    }
}

void CountStages(int count) {
    KxNoti::Check(eNoti::CheckPassNoti, static_cast<int>(ePassType::stage));
    KxUserData::AddQuestValue(eQuestCondiType::StageClear, count);
}

void RewardBestStage() {
    // The 0 adds nothing, as stage_clear is never counted; the call refreshes the mission display
    // while that condition is asked for.
    KxUserData::AddMission(eMissionCondition::stage_clear, 0);
    TitleUserData::RegisterBestStage();
    Profile()._stageClearAdsData.CheckAndShowForStageReward();
}

}  // namespace

void KxUserData::AddHeroExp(double exp) {
    // NaN never compares below need_exp and infinity never shrinks, so either would drive
    // SpendExpOnLevels to the end of the table.
    if (!std::isfinite(exp)) return;
    AddTo(Profile()._exp, exp);
    if (exp > 0) AddCloverExp(1);
    HeroLevelUp(SpendExpOnLevels(Profile()));
    KxEventHandler::CallProfileUiRefresh();
}

float KxUserData::GetHeroExpPer() {
    const HeroLevelSpecData* row = KxSpecData::GetHeroLevel(Profile()._level);
    // Without a row or a positive cost there is nothing to divide by, and the bar shows full.
    if (!row || row->need_exp <= 0) return 1;
    return static_cast<float>(std::clamp(Profile()._exp / row->need_exp, 0.0, 1.0));
}

// Each of several levels gives the gems of the last one.
void KxUserData::HeroLevelUp(int levels) {
    if (levels <= 0) return;
    // Summed in 64 bits and then saturated, so a huge count cannot wrap round to a low level.
    const int newLevel = Saturate<int>(std::int64_t{Profile()._level} + levels);
    const HeroLevelSpecData* row = KxSpecData::GetHeroLevel(newLevel);
    if (!row) {
        Utils::BugLog(Format("영웅의 레벨 증가량 초과 >>> {0}", newLevel), LevelBeyondTableBug);
        return;
    }
    std::vector<RewardData> gifts{Gift(eItemType::gem, levels * row->reward_gem, "hero_level_up"),
                                  Gift(eItemType::masteryPoint, levels)};
    if (!shellState.IsUiMode) KxUi::ShowRewards(gifts, GiftPopupSeconds, "btn_level_up");
    for (RewardData& gift : gifts) AddItem(gift);
    AddHeroLevel(levels);
}

void KxUserData::AddHeroLevel(int levels) {
    // Raised before the calls below, so the tutorial check gets the new level.
    AddTo(Profile()._level, levels);
    gameState.TutorialCheck(eTutorialCondition::level, Profile()._level);
    AddMission(eMissionCondition::hero_level, levels);
    AddQuestValue(eQuestCondiType::HeroLevelUp, levels);
    KxEventHandler::CallProfileUiRefresh();
    KxEventHandler::CallHeroLevelUp();
    KxNoti::Check(eNoti::CheckCrystalNoti);
    KxNoti::Check(eNoti::CheckPassNoti, static_cast<int>(ePassType::level));
}

bool KxUserData::IsBestStge() { return Profile()._stage == Profile()._bestStage; }

void KxUserData::SetStage(int stage) { Profile()._stage = stage; }

void KxUserData::SetBestStage(int stage) {
    Profile()._stage = Profile()._bestStage = stage;
    CountStages(stage);
    RewardBestStage();
}

void KxUserData::AddStage(int count) {
    ProfileUserData& profile = Profile();
    if (std::int64_t{profile._bestStage} + count > KxSpecData::StageCount()) return;
    // SetStage can put the hero beyond his best, so the best catches up before the two are
    // compared.
    profile._bestStage = std::max(profile._bestStage, profile._stage);
    if (IsBestStge()) {
        // From stage 10 with best 10, a count of 1 makes both 11; from stage 7 the best stays at
        // 10 and the hero goes to 8.
        AddTo(profile._bestStage, count);
        RewardBestStage();
        if (profile._bestStage % StagesBetweenLogs == 0)
            Utils::BackendLog("StageClear", ToText(profile._bestStage));
        CheckLimitPackage(Utils::PRODUCT_TYPE_LIMIT_STAGE);
        CheckLimitPackage(Utils::PRODUCT_TYPE_LIMIT_MISSION);
        KxEventHandler::CallStageClear();
        KxNoti::Check(eNoti::CheckSpecialEventWarmingup);
    }
    AddTo(profile._stage, count);
    CountStages(count);
}

const std::vector<int>& KxUserData::GetTutorialClearList() { return Profile()._clearTuto; }

void KxUserData::SetTutorialClear(int dialogueId) { Profile()._clearTuto.push_back(dialogueId); }

}  // namespace game
