#pragma once

#include "growth/training/CellTraining.h"
#include "shell/Popup.h"

namespace game {

class CommonTab;

// Where the hero grows: a strip of pages, the first of which lists the trainings.
class PopupTraining : public Popup {
public:
    DESCRIBE(PopupTraining, Popup);

    HANDLER(OnClickTab, int page);
    void Opened() override;
    void RefreshUI();

    // The list stands still while a cell is held.
    void CellTouchDown();
    void CellTouchOut();

    CellTraining* FindCell(const TrainingSpecData* row) const;

private:
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(std::vector<Ref<GameObject>>, _goMainUiList);  // the pages that there are
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<CommonTab>, _commonTab);

    void OnCreate() override;
    void RefreshPrices();

    std::optional<ShortScrollView<CellTraining>> _cells;
};

}  // namespace game
