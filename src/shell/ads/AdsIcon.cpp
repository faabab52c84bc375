#include "playerdata/ProfileUserData.h"
#include "playerdata/UserDataEntity.h"
#include "shell/Alerts.h"

namespace game {

// Marks what costs an advert, for all who have not bought their removal.
class AdsIcon : public Component {
public:
    DESCRIBE(AdsIcon);

private:
    void OnEnable() override {
        shellState.RefreshRemoveAdsButton.Add(this, &AdsIcon::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() {
        if (KxUserData::Mine().IsAdsRemove()) GetGameObject().SetActive(false);
    }
};
COMPONENT(AdsIcon);

}  // namespace game
