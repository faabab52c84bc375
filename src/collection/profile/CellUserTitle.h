/*
 * Declares the list row that shows one title, with handlers to claim it, wear it and take it off,
 * and the shared test for a title that can be claimed now. The row keeps a plain pointer to the
 * title's table entry and does not own it.
 */
#pragma once

#include "shell/Screen.h"
#include "tables/collection/TitleTable.h"

namespace game {

class TextGrade;

using Title = const TitleSpecData*;

// Both parts must hold, so a title leaves the Obtainable tab once it is owned.
inline bool IsReadyToAcquire(const TitleSpecData& title) {
    return title.IsObtainable() && !title.IsHaveTitle();
}

// A title with the way to it. While it is chosen and owned it can be put on or taken off.
class CellUserTitle : public ListCell<Title> {
public:
    DESCRIBE(CellUserTitle);

    void Show(const Title& title) override;
    void SetSelected(bool isSelected) override;
    // The pointer itself tells titles apart: AcquireTitles finds its row by comparing it.
    Title Row() const { return _data; }

private:
    FIELD(Ref<Image>, _imgFrame);
    FIELD(Ref<Image>, _imgGradeBG);
    FIELD(Ref<Image>, _imgPicture);
    FIELD(Ref<Image>, _imgWash);
    FIELD(Ref<TextGrade>, _txtGrade);
    FIELD(Ref<Text>, _txtTitleName);
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<Text>, _txtCondition);
    FIELD(Ref<Text>, _txtUserHaveRate);
    FIELD(Ref<ProgressBar>, _gaugeUI);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<GameObject>, _goIsLock);
    FIELD(Ref<GameObject>, _goEquiped);
    FIELD(Ref<GameObject>, _btnAcquisition);
    FIELD(Ref<GameObject>, _btnEquip);
    FIELD(Ref<GameObject>, _btnUnEquip);
    HANDLER(OnClickEquip);
    HANDLER(OnClickUnequip);
    HANDLER(OnClickAcquisition);

    void OnCreate() override;
    void RefreshProgressValue();

    Title _data = nullptr;
    float _shownRate = -1;
};

}  // namespace game
