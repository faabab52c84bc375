#include "game/KxGame.h"
#include "shell/kinds/Controls.h"

namespace game {

// Whether a win leads on to the next level. All such boxes stand for one flag of the driver.
class AutoNextBox : public Component {
public:
    DESCRIBE(AutoNextBox);

private:
    FIELD(Ref<CheckBox>, _box);
    HANDLER(OnCheck, bool isOn) { KxGame::ins->_autoChallengerNextLevel = isOn; }

    void OnEnable() override {
        if (KxGame::ins) _box->SetCheckBox(KxGame::ins->_autoChallengerNextLevel);
    }
};
COMPONENT(AutoNextBox);

}  // namespace game
