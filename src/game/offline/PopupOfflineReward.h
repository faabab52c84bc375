#pragma once

#include <memory>
#include <vector>

#include "core/rewards/RewardData.h"
#include "engine/base/Token.h"
#include "shell/Popup.h"

namespace engine {
class Figure;
class Gauge;
class Text;
}  // namespace engine

namespace game {

class ItemList;
struct OfflineReward;

// One time away. Whoever may still pay its bonus shares it, so that it is paid once.
struct OfflineClaim {
    std::vector<RewardData> Paid;
    std::vector<RewardData> Bonus;
    bool IsBonusPaid = false;
};

// Shows what was paid for the time away, and offers the advert's bonus.
class PopupOfflineReward : public Popup {
public:
    DESCRIBE(PopupOfflineReward, Popup);

    // The token keeps what was paid out of the counters until the popup closes. The gifts of the
    // levels that it has brought wait as long.
    void Init(const OfflineReward& earned, Token counters);

    // Gives way to the list of all that this claim has brought.
    void Finish(const OfflineClaim& claim);

private:
    FIELD(Ref<Figure>, _sleeper);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtTotalKillCnt);
    FIELD(Ref<Text>, _txtKillTimeInfo);
    FIELD(Ref<Text>, _txtMaxTime);
    FIELD(Ref<Text>, _txtBonus);
    FIELD(Ref<Gauge>, _rtGauge);
    FIELD(Ref<GameObject>, _goAdvertOffer);

    HANDLER(OnClickReward);
    HANDLER(OnCliclAdsReward);

    void OnClosed() override;

    Token _counters;
    Token _levelGifts;
    std::shared_ptr<OfflineClaim> _claim = std::make_shared<OfflineClaim>();
};

}  // namespace game
