#pragma once

#include "collection/summon/Summon.h"
#include "shell/Screen.h"

namespace game {

class GuidContent;
class UIRedDot;

// The panel of one kind of summon: its level and its buttons, which pay, draw and open the results.
// As a row of a shelf: `summon-row type=altar sprite=draws/altar tint=ffb84a`.
class CellSummon : public Component {
public:
    DESCRIBE(CellSummon);

    eSummonType Type() const { return _summonType; }
    void SetType(eSummonType type);
    void RefreshUI();
    void SummonAgain();  // repeats the paid button that was pressed last
    void ForgetLast() { _autoSummonType = Summon::Advert; }

    bool IsTouchLocked = false;

private:
    FIELD(eSummonType, _summonType) = eSummonType::equipment;
    FIELD(Ref<Text>, _txtTitle, eRule::Optional);
    FIELD(Ref<Text>, _txtLevel, eRule::Optional);
    FIELD(Ref<GameObject>, _goLevel);
    FIELD(Ref<ProgressBar>, _gauge);
    FIELD(Ref<GameObject>, _goRewardRoot);
    FIELD(Ref<CellReward>, _cellReward);
    FIELD(Ref<Text>, _goFreeBtn);
    FIELD(Ref<GameObject>, _goAdsBtn);
    FIELD(Ref<Button>, _btnAds);
    FIELD(Ref<Text>, _txtCntAds);
    FIELD(Ref<Text>, _txtRewardAdsCnt);
    FIELD(std::vector<Ref<UIRedDot>>, _adsRedDots);  // the free summon shares it
    FIELD(std::vector<Ref<PriceButton>>, _btnsPaid);
    FIELD(std::vector<Ref<GameObject>>, _goFreeLocks);
    FIELD(std::vector<Ref<UIRedDot>>, _paidDots);
    FIELD(std::vector<Ref<GuidContent>>, _guides);  // the free button, button 1

    HANDLER(OnClickBtn1) { Press(Summon::Button1); }
    HANDLER(OnClickBtn2) { Press(Summon::Button2); }
    HANDLER(OnClickBtnAds);
    HANDLER(OnClickReward);
    HANDLER(OnClickSummonPercent);

    void OnEnable() override;
    void Press(Summon::eWay way);
    void RefreshCurrencyText();
    void RefreshReward();

    Summon::eWay _autoSummonType = Summon::Advert;
    int _shownLevel = 0;
};

// What a summon has brought, and its buttons again.
class PopupSummonReward : public Popup {
public:
    DESCRIBE(PopupSummonReward, Popup);

    void Init(std::vector<RevealGrid::Find> finds, eSummonType type);
    void OnClosed() override;

private:
    FIELD(Ref<RevealGrid>, _grid);
    FIELD(Ref<CellSummon>, _cellSummon);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<CurrencyItem>, _summonTicketUI);
    FIELD(Ref<CheckBox>, _auto);
    FIELD(Ref<CheckBox>, _skip);
    HANDLER(OnClickAuto, bool isOn);

    void OnLastCellShown();
};

namespace KxUi {
void ShowSummonOdds(eSummonType type, int level);
}

std::string SummonTitle(eSummonType type);  // "Pet Summon"

}  // namespace game
