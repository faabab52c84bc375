#pragma once

#include "core/lists/ShortScrollView.h"
#include "engine/ui/Widgets.h"

namespace game {

class GuidContent;
class PopupTraining;
struct TrainingSpecData;

// One stat that the player trains, and the button that buys levels of it while it is held.
class CellTraining : public CellBase<const TrainingSpecData*> {
public:
    DESCRIBE(CellTraining);

    void SetParent(Component& popup) override;
    void Refresh(const TrainingSpecData* const& row) override;
    void RefreshPriceColor();

    const TrainingSpecData* Row() const { return _trainingSpecData; }
    GameObject& LevelUpButton() const { return _goLevelUpBtn->GetGameObject(); }
    std::string GuidePath() const;

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtCurLevel);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<Text>, _txtNextGrade);
    FIELD(Ref<engine::Gauge>, _rtGauge);
    FIELD(Ref<Text>, _txtExp);
    FIELD(Ref<HoldButton>, _goLevelUpBtn);
    FIELD(Ref<GuidContent>, _guidContent);
    FIELD(Ref<Text>, _txtPrice);
    FIELD(Ref<GameObject>, _goMaxLevel);
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<Text>, _txtLock);
    HANDLER(OnTouchDown);
    HANDLER(OnHold);
    HANDLER(OnTouchOut);
    HANDLER(OnClickLevelUp);

    void RefreshChangeStats();
    bool Buy();

    Ref<PopupTraining> _popupTraining;
    const TrainingSpecData* _trainingSpecData = nullptr;
    std::optional<double> _shownPrice;
    bool _wasHeld = false;  // the present or last press went on to repeat
};

}  // namespace game
