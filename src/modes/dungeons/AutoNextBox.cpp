#include "game/KxGame.h"
#include "shell/widgets/CheckBox.h"

namespace game {

// Whether a win leads on to the next level. All such boxes stand for one flag of the driver.
class AutoNextBox : public Component {
public:
    DESCRIBE(AutoNextBox);

private:
    FIELD(Ref<CheckBox>, _box);

    void OnEnable() override {
        if (!KxGame::ins) return;
        _box->SetListener([](bool isOn) { KxGame::ins->_autoChallengerNextLevel = isOn; });
        _box->SetCheckBox(KxGame::ins->_autoChallengerNextLevel, false);
    }
};
COMPONENT(AutoNextBox);

}  // namespace game
