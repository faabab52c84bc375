/*
 * Keeps a rewarded advert loaded and pays for watching it. `OnPublished` starts the service, and
 * `FollowService` then subscribes to its events and loads the first advert. `ShowRewardedAd`
 * stores the grant and shows the advert, and `OnRewarded` pays and saves. Players who have bought
 * the removal get the grant at once. `CountdownScreen` draws the countdown when `CountdownAds` is
 * the service in use.
 */
#include "shell/ads/KxAds.h"

#include "core/enums/ShopEnums.h"
#include "core/online/GameLogs.h"
#include "core/text/Extensions.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Touches.h"
#include "game/dev/Showcase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "services/RewardedAds.h"
#include "services/ServiceSettings.h"
#include "shell/KxUi.h"

namespace game {

namespace {

constexpr int LongestRetryPower = 6;  // 64 s

bool IsAdvertReady() { return RewardedAds::Get().IsReady(ServiceSettings::AdsUnitId); }

// Several events of one advert lead here, so it loads only when none is ready.
void LoadRewardedAd() {
    if (!IsAdvertReady()) RewardedAds::Get().Load(ServiceSettings::AdsUnitId);
}

Routine LoadAfter(double seconds) {
    co_await RealSeconds(seconds);
    LoadRewardedAd();
}

void CountForQuest() { KxUserData::AddQuestValue(eQuestCondiType::Ads, 1); }

}  // namespace

void KxAds::OnPublished() {
    RewardedAds& ads = RewardedAds::Get();
    // Subscribed before the start, so that an `Initialized` raised within `Initialize` is not
    // missed.
    ads.Initialized.Add(this, &KxAds::FollowService);
    ads.Initialize(ServiceSettings::AdsKey, "");
}

void KxAds::FollowService() {
    RewardedAds& ads = RewardedAds::Get();
    ads.Loaded.Add(this, [this] { _retryAttempt = 0; });
    ads.LoadFailed.Add(this, &KxAds::OnLoadFailed);
    ads.Rewarded.Add(this, &KxAds::OnRewarded);
    for (Event<>* used : {&ads.Displayed, &ads.Hidden, &ads.DisplayFailed}) {
        used->Add(this, &LoadRewardedAd);
    }
    LoadRewardedAd();
}

void KxAds::ShowRewardedAd(std::function<void()> grant, std::string_view where) {
    auto grantAndCount = [grant = std::move(grant)] {
        if (grant) grant();
        TitleUserData::RegisterAdsViewCount(1);
    };
    if (KxUserData::Mine().IsAdsRemove()) {
        grantAndCount();
        // The quest is counted here because `OnRewarded`, which does it for a watched advert, does
        // not run on this path; the title count is part of the grant itself.
        return CountForQuest();
    }
    // Stored before `Show`, as the reward may arrive during that call. There is one place, so a
    // new request replaces an unpaid one.
    ins->_rewardCallBack = std::move(grantAndCount);
    if (IsAdvertReady()) {
        Utils::AdsLog(where);
        RewardedAds::Get().Show(ServiceSettings::AdsUnitId);
    } else {
        KxUi::ShowAlert(ToLocalizedString("ads_reload_desc"));
        LoadRewardedAd();
    }
}

void KxAds::OnLoadFailed() {
    // The count rises before the wait: failures in a row wait 2, 4, 8 s and so on, and 64 s from
    // the sixth on. A successful load starts again from the beginning.
    _retryAttempt = std::min(_retryAttempt + 1, LongestRetryPower);
    StartRoutine(LoadAfter(1 << _retryAttempt));
}

// The grant leaves its place first, so that a repeated event cannot pay twice.
void KxAds::OnRewarded() {
    if (const auto grant = std::exchange(_rewardCallBack, {})) grant();
    CountForQuest();
    // An advert cannot be watched a second time, so its reward goes to the disk now.
    KxUserData::SaveAtOnce();
    Preferences::Flush();
}

COMPONENT(KxAds);

// What the player looks at while `CountdownAds` stands in for an advert.
class CountdownScreen : public Component {
public:
    DESCRIBE(CountdownScreen);

private:
    FIELD(Ref<GameObject>, _goRoot);
    FIELD(Ref<Text>, _txtSeconds);
    FIELD(Ref<Gauge>, _gauge);

    HANDLER(OnClickClose) { CountdownAds::InUse()->CloseEarly(); }

    void OnCreate() override {
        // With another service in use this is null, and the screen never starts.
        if (CountdownAds* ads = CountdownAds::InUse()) {
            ads->Displayed.Add(this, [this] { StartRoutine(Count()); });
        }
    }

    Routine Count() {
        // The routine holds the token until it ends, so the back key closes the countdown and no
        // popup beneath.
        const Token backKey = KxUi::TakeBackKey();
        _goRoot->SetActive(true);
        // The service is asked for anew after each frame, since it may have changed or ended its
        // advert meanwhile.
        for (CountdownAds* ads; (ads = CountdownAds::InUse()) && ads->IsShowing();) {
            // Rounded up, so 4.2 s left reads 5, and 0 does not appear while time remains.
            _txtSeconds->Value = ToText(static_cast<int>(std::ceil(ads->SecondsLeft())));
            _gauge->Value = static_cast<float>(1 - ads->SecondsLeft() / CountdownAds::ShowSeconds);
            Touches::CountAsTouch();
            if (Touches::IsBackPressed()) OnClickClose();
            co_await NextFrame();
        }
        _goRoot->SetActive(false);
    }
};

COMPONENT(CountdownScreen);

static const bool isAdvertShown =
    Showcase::Add("KxAds", [] { KxAds::ShowRewardedAd([] {}, "showcase"); });

}  // namespace game
