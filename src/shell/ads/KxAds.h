#pragma once

#include <functional>
#include <string_view>

#include "Prelude.h"
#include "engine/object/Manager.h"

namespace game {

// The one way to a rewarded advert. It keeps one loaded, and lives across scenes.
class KxAds : public Manager<KxAds> {
public:
    DESCRIBE(KxAds);

    // Runs the grant once if the advert is watched to its end, and at once for a player who has
    // bought the adverts away. `where` names the offer in the log.
    static void ShowRewardedAd(std::function<void()> grant, std::string_view where);

private:
    void OnPublished() override;
    void FollowService();
    void OnLoadFailed();
    void OnRewarded();

    std::function<void()> _rewardCallBack;  // of the last advert that was asked for
    int _retryAttempt = 0;
};

}  // namespace game
