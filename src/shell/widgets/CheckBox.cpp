/*
 * Shows one of two objects for the state and calls the listener on request.
 */
#include "shell/widgets/CheckBox.h"

namespace game {

COMPONENT(CheckBox);

void CheckBox::SetCheckBox(bool isCheck, bool isCallCallback) {
    _goOn->SetActive(isCheck);
    _goOff->SetActive(!isCheck);
    if (isCallCallback && _callback) _callback(isCheck);
}

}  // namespace game
