/*
 * Keeps a box whose state is simply whether its "on" object is active, so no flag can disagree
 * with the picture.
 */
#pragma once

#include "Prelude.h"

namespace game {

// A box with two states.
class CheckBox : public Component {
public:
    DESCRIBE(CheckBox);

    bool IsCheck() const { return _goOn->IsActiveSelf(); }
    // A new listener replaces the one before.
    void SetListener(std::function<void(bool)> callback) { _callback = std::move(callback); }
    void SetCheckBox(bool isCheck, bool isCallCallback);

private:
    FIELD(Ref<GameObject>, _goOn);
    FIELD(Ref<GameObject>, _goOff);
    HANDLER(OnClickCheckBox) { SetCheckBox(!IsCheck(), true); }

    std::function<void(bool)> _callback;
};

}  // namespace game
