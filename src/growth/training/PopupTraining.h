#pragma once

#include "shell/Screen.h"

namespace game {

// Where the hero grows. Each page is a template of its own, and brings its frame, title and money.
class PopupTraining : public Popup {
public:
    DESCRIBE(PopupTraining, Popup);
    enum ePage { Training, Awakening, Mastery, Wing, Costume };

    void OnClickTab(int page) { _commonTab->Select(page); }

    void AgainEnable(ePopup closedAbove) override;

private:
    FIELD(Ref<CommonTab>, _commonTab);
};

}  // namespace game
