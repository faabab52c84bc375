#include "shell/flows/TryClaim.h"

#include "shell/ads/KxAds.h"

namespace game {

void KxUi::TryClaim(std::shared_ptr<Claim> claim, const Object* asker,
                    std::function<void()> onTaken) {
    const auto take = [claim, onTaken, until = Lifetime(asker, eSpan::Existence)] {
        if (Try(*claim) && onTaken && !until.IsOver()) onTaken();
    };
    if (claim->State() != eClaim::Advert) return take();
    const auto takeAfterAdvert = [claim, take] {
        const Token watched = claim->PayWithAdvert();
        take();
    };
    KxAds::ShowRewardedAd(takeAfterAdvert, claim->AdvertName());
}

}  // namespace game
