#pragma once

#include "core/enums/StageType.h"
#include "engine/ui/Widgets.h"
#include "shell/Popup.h"

namespace game {

// Tells that a fight was lost, leads to where the hero grows, and closes by itself.
class PopupFail : public Popup {
public:
    DESCRIBE(PopupFail, Popup);

    void Init(eStageType failedMode);
    void ClosePopup() override;

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtExit);
    HANDLER(OnClickOpenPopup, ePopup screen);

    Routine CountDown();
};

}  // namespace game
