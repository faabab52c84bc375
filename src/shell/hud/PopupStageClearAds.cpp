/*
 * Runs the minute in which a stage step's gems are offered for an advert. Init fills in the title
 * and reward for the step and starts CountDown, which closes the popup when the time is up. A tap
 * starts an advert, whose callback pays out through the player's profile and not through the
 * popup, so it works after the popup has closed.
 */
#include "shell/hud/PopupStageClearAds.h"

#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "core/text/Names.h"
#include "engine/time/Time.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "shell/Alerts.h"
#include "shell/KxUi.h"
#include "shell/ads/KxAds.h"
#include "shell/cells/CellReward.h"

namespace game {

COMPONENT(PopupStageClearAds);

static constexpr double OfferSeconds = 60;

void PopupStageClearAds::Init(int step) {
    if (step == StageClearAdsUserData::NoStep) {
        ClosePopup();
        return;
    }
    _step = step;
    _txtTitle->Value =
        ToLocalizedStringFormat("popup_stage_ad_reward_title",
                                Utils::GetStageName(StageClearAdsUserData::GetStepToStage(step)));
    _reward->Init(*Utils::ReplaceRewardData("gem", StageClearAdsUserData::GetStepToGem(step)));
    // Init may be called again while a countdown runs. Two of them would write the same text, and
    // the older would close the new offer early.
    StopAllRoutines();
    StartRoutine(CountDown());
}

Routine PopupStageClearAds::CountDown() {
    const std::string label = ToLocalizedString("popup_stage_ad_remaining_time");
    const std::string unit = ToLocalizedString("sec");
    for (double left = OfferSeconds; left > 0; left -= Time::RealDelta()) {
        _txtRemainTime->Value = Format("{0} {1:0.00} {2}", label, left, unit);
        co_await NextFrame();
    }
    ClosePopup();
}

// The advert may outlast the offer: it pays the step for which it was started.
void PopupStageClearAds::OnclickReceive() {
    const auto grant = [step = _step, popup = Ref(this)] {
        // Only a popup that still offers the paid step is closed. It may be gone by now, or show a
        // later step.
        if (popup && popup->_step == step) popup->ClosePopup();
        KxUserData::Mine().Profile()._stageClearAdsData.ReceiveReward(step);
    };
    KxAds::ShowRewardedAd(grant, "StageClearAds");
}

void PopupStageClearAds::OnDisablePopup() {
    Popup::OnDisablePopup();
    StopAllRoutines();
    shellState.RefreshRemoveAdsButton();
}

static const bool isStageGiftShown = Showcase::Add("PopupStageClearAD", {.Day = 7}, [] {
    KxUi::OpenPopup<PopupStageClearAds>(ePopup::PopupStageClearAD)->Init(1);
});

}  // namespace game
