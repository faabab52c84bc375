#pragma once

#include "shell/Popup.h"

namespace engine {
class Text;
}

namespace game {

class CellReward;

// For a minute, offers the gems of a stage milestone for an advert.
class PopupStageClearAds : public Popup {
public:
    DESCRIBE(PopupStageClearAds, Popup);

    static constexpr ePopup OwnKind = ePopup::PopupStageClearAD;

    void Init(int step);

private:
    FIELD(Ref<CellReward>, _reward);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtRemainTime);

    HANDLER(OnclickReceive);

    void OnDisablePopup() override;
    Routine CountDown();

    int _step = 0;
};

}  // namespace game
