#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "shell/ePopup.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

// Hides or locks a control until its row of "ContentsUnlock" lets the player use it. A control
// that leads to something that the game lacks stays locked, and says so.
//
//   button UiUnlockBtn _btnType=btn_pet _screen=PopupPet _btn=@ click=...
//     lock
class UiUnlockBtn : public Component {
public:
    DESCRIBE(UiUnlockBtn);

    void RefreshUI();
    bool IsLocked() const { return _isLocked; }

private:
    FIELD(eButtonUnlockType, _btnType) = eButtonUnlockType::None;
    FIELD(ePopup, _screen) = ePopup::None;         // that the control opens
    FIELD(std::string, _page);                     // the template that it shows
    FIELD(bool, _isTab) = false;                   // it never hides
    FIELD(Ref<GameObject>, _go, eRule::Optional);  // what is hidden, if not its own object
    FIELD(Ref<Text>, _txtDesc, eRule::Optional);
    FIELD(Ref<GameObject>, _goLock, eRule::Optional);
    FIELD(Ref<GameObject>, _goUnlock, eRule::Optional);
    FIELD(std::vector<Ref<GameObject>>, _goLocks, eRule::Optional);  // shown while unlocked
    FIELD(Ref<Button>, _btn, eRule::Optional);

    HANDLER(OnClickLock);

    void OnCreate() override;
    bool IsToCome() const;
    std::string GetReason() const;
    void ShowLock(bool isLocked);
    void RunExtras();
    void RefreshDayPack();

    const ContentsUnlockSpecData* _specData = nullptr;
    bool _isLocked = false;
};

}  // namespace game
