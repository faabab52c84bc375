#pragma once

#include "events/leaves/LeafRules.h"

namespace game {

// The bonus that is reached, and the way to the next.
class LeafBonusBar : public Component {
public:
    DESCRIBE(LeafBonusBar);

    void Show(const LeafBoard& board, double seconds = 0);
    void Fill(double share, double seconds);
    void Cheer();

private:
    FIELD(Ref<Text>, _txtCurPer);
    FIELD(Ref<Text>, _txtNextPer);
    FIELD(Ref<Text>, _txtOpenCnt);
    FIELD(Ref<Gauge>, _sldPer);

    double _share = 0;
};

// The end of a board: what it would pay, and the ways on. It covers the page but not the tabs.
class PopupMapleReward : public Component {
public:
    DESCRIBE(PopupMapleReward);

    void ShowPopup(const EventSpecData& event);
    void RefreshPrice(const EventSpecData& event);

private:
    FIELD(Ref<GameObject>, _goSheet);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtWords);
    FIELD(Ref<GameObject>, _goClock);
    FIELD(Ref<GameObject>, _goSun);
    FIELD(Ref<LeafBonusBar>, _bonus);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<GameObject>, _goCloseBtn);
    FIELD(Ref<GameObject>, _goCancel);
    FIELD(Ref<PriceButton>, _btnContinue);
    FIELD(Ref<Image>, _imgTake);
    FIELD(Ref<Text>, _txtTake);
};

}  // namespace game
