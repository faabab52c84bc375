/*
 * Finds out whether the best stage has reached a gem milestone and pays each milestone once.
 * CheckAndShowForStageReward puts a step into `_missingStepList`, and ReceiveReward or
 * ReceiveAllMissingReward moves it to `_haveStepList` when paying. With the adverts removed the
 * gems are mailed at once; otherwise the step also waits in `_noShowStepQ` for its offer.
 */
#include "playerdata/daily/StageClearAdsUserData.h"

#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "core/text/Names.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "playerdata/AddItem.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"
#include "playerdata/daily/PostData.h"
#include "shell/Alerts.h"
#include "tables/OptionSpecData.h"

namespace game {

RECORD(StageClearAdsUserData);

namespace {

constexpr char OptionKey[] = "stage_clear_ads_reward";
constexpr int MailDays = 7;
constexpr double GemsPopupSeconds = 1.5;

// The value at a step of something that starts at `first` and grows evenly.
int AtStep(int step, double first, double growth) {
    // Each table value loses its fraction first, and 64 bits keep the product from overflowing
    // before it is cut to int. With 100 and 50, step 3 gives 100 + 2 * 50 = 200.
    return Saturate<int>(Truncate<int>(first) + (std::int64_t{step} - 1) * Truncate<int>(growth));
}

void MailGems(std::string_view title, int count) {
    PostItemData gems;
    gems.itemType = "gem";
    gems.itemCount = count;
    Utils::SendLocalPost(title, "stagead_reward_post_desc", MailDays, {gems});
}

void GrantGems(int step, int count) {
    RewardData gems = Utils::ReplaceRewardData("gem", count).value();
    gems._log = Format("{0}_{1}", OptionKey, step);
    KxUserData::AddItem(gems);
    KxUi::ShowRewards({gems}, GemsPopupSeconds);
}

}  // namespace

// A milestone counts once its stage is beaten, that is, when the next one is the best.
int StageClearAdsUserData::GetStageToStep() {
    const OptionSpecData* option = KxSpecData::GetOption(OptionKey);
    if (!option) return NoStep;
    const std::int64_t beyondFirst =
        std::int64_t{KxUserData::GetBestStage()} - 1 - Truncate<int>(option->value_0);
    // Comes before the test of the distance, so the first milestone works even if the table gives
    // no distance to further ones.
    if (beyondFirst == 0) return 1;
    const int distance = Truncate<int>(option->value_1);
    if (beyondFirst < 0 || distance <= 0 || beyondFirst % distance != 0) return NoStep;
    // With a first stage of 100 and a distance of 50, a best stage of 201 leaves 100 here, which
    // makes step 3. A best stage of 202 gives NoStep, so the check has to run at each new best
    // stage.
    return Saturate<int>(beyondFirst / distance + 1);
}

int StageClearAdsUserData::GetStepToStage(int step) {
    const OptionSpecData* option = KxSpecData::GetOption(OptionKey);
    return option ? AtStep(step, option->value_0, option->value_1) : -1;
}

int StageClearAdsUserData::GetStepToGem(int step) {
    const OptionSpecData* option = KxSpecData::GetOption(OptionKey);
    return option ? AtStep(step, option->value_2, option->value_3) : -1;
}

int StageClearAdsUserData::GetTotalMissingGemCount() const {
    int total = 0;
    for (int step : _missingStepList) AddTo(total, GetStepToGem(step));
    return total;
}

void StageClearAdsUserData::CheckAndShowForStageReward() {
    const int step = GetStageToStep();
    if (step == NoStep || Holds(_missingStepList, step) || Holds(_haveStepList, step)) return;
    // ReceiveReward pays only steps on this list, so the step must be added before it is called.
    _missingStepList.push_back(step);
    if (KxUserData::Mine().IsAdsRemove()) return ReceiveReward(step);
    KxUserData::SaveData();
    _noShowStepQ.push_back(step);
}

void StageClearAdsUserData::ReceiveReward(int step) {
    const int gems = GetStepToGem(step);
    // The erase stands last because it changes the list: without the option the step stays missing
    // and can be paid later.
    if (gems < 0 || Holds(_haveStepList, step) || std::erase(_missingStepList, step) == 0) return;
    _haveStepList.push_back(step);
    if (KxUserData::Mine().IsAdsRemove()) {
        const std::string stageName = Utils::GetStageName(GetStepToStage(step));
        MailGems(ToLocalizedStringFormat("stagead_reward_post_title", stageName), gems);
    } else {
        GrantGems(step, gems);
    }
    KxUserData::SaveData();
}

void StageClearAdsUserData::ReceiveAllMissingReward() {
    // Without the option each missing step counts as -1, so the total is not above 0 and the steps
    // stay missing.
    const int gems = GetTotalMissingGemCount();
    if (gems <= 0) return;
    MailGems("stagead_reward_all_post_title", gems);
    _haveStepList.insert(_haveStepList.end(), _missingStepList.begin(), _missingStepList.end());
    _missingStepList.clear();
    KxUserData::SaveData();
}

// A step may have been paid since it was queued, as paying leaves the queue alone; ReceiveReward
// then ignores it.
int StageClearAdsUserData::PopNoShowStep() {
    if (_noShowStepQ.empty()) return NoStep;
    const int step = _noShowStepQ.front();
    _noShowStepQ.erase(_noShowStepQ.begin());
    return step;
}

}  // namespace game
