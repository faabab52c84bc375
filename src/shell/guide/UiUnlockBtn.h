#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

// Hides or locks a control until its row of "ContentsUnlock" lets the player use it.
//
//   button UiUnlockBtn _btnType=btn_pet _btn=@ click=...
//     lock
class UiUnlockBtn : public Component {
public:
    DESCRIBE(UiUnlockBtn);

    void RefreshUI();
    bool IsLocked() const { return _isLocked; }

    static std::string ReasonOf(eButtonUnlockType type);  // "Opens at hero level 15."

private:
    FIELD(eButtonUnlockType, _btnType) = eButtonUnlockType::None;
    FIELD(bool, _isTab) = false;                   // it never hides
    FIELD(Ref<GameObject>, _go, eRule::Optional);  // what is hidden, if not its own object
    FIELD(Ref<Text>, _txtDesc, eRule::Optional);
    FIELD(Ref<GameObject>, _goLock, eRule::Optional);
    FIELD(Ref<GameObject>, _goUnlock, eRule::Optional);
    FIELD(std::vector<Ref<GameObject>>, _goLocks, eRule::Optional);  // shown while unlocked
    FIELD(Ref<Button>, _btn, eRule::Optional);

    HANDLER(OnClickLock);

    void OnCreate() override;
    void ApplyRow();
    std::string GetReason() const;
    void ShowLock(bool isLocked);
    void RunExtras();
    void RefreshDayPack();

    const ContentsUnlockSpecData* _specData = nullptr;
    bool _isLocked = false;
};

}  // namespace game
