#pragma once

#include "engine/base/Token.h"
#include "shell/Popup.h"

namespace engine {
class Figure;
class Gauge;
class Text;
}  // namespace engine

namespace game {

class ItemList;

// Shows the time away that has no answer yet, and offers the advert's bonus. "Claim" and the back
// key end the offer; a sleeping device, the end of the game and whatever else closes it do not.
class PopupOfflineReward : public Popup {
public:
    DESCRIBE(PopupOfflineReward, Popup);

    // The gifts of the levels that it has brought wait until it closes.
    void Init();
    static void ShowLater();

    void ClosePopup() override;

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

    Token _levelGifts;
};

}  // namespace game
