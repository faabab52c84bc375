#include "shell/flows/TryClaim.h"

#include "core/rewards/Grants.h"
#include "playerdata/KxUserData.h"
#include "shell/Alerts.h"
#include "shell/ads/KxAds.h"

namespace game {

void KxUi::TryClaim(std::shared_ptr<Claim> claim, const Object* asker,
                    std::function<void()> onTaken) {
    const auto take = [claim, onTaken, until = Lifetime(asker, eSpan::Existence)] {
        if (Try(*claim, claim->ShownSeconds()) && onTaken && !until.IsOver()) onTaken();
    };
    if (claim->State() != eClaim::Advert) return take();
    const auto takeAfterAdvert = [claim, take, offer = claim->Offer()] {
        // A new day may have begun meanwhile: its claim stays as it is, and the advert is paid.
        if (const eClaim state = claim->State();
            state == eClaim::Locked || state == eClaim::Ready) {
            ShowRewards(Grant(offer, claim->AdvertName()), claim->ShownSeconds());
            return KxUserData::SaveData();
        }
        const Token watched = claim->PayWithAdvert();
        take();
    };
    KxAds::ShowRewardedAd(takeAfterAdvert, claim->AdvertName());
}

}  // namespace game
