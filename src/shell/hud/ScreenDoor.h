#pragma once

#include "shell/ePopup.h"

namespace game {

// A second base for the buttons of the main screen that open a screen, by which they are found.
class ScreenDoor {
public:
    virtual ePopup LeadsTo() const = 0;

protected:
    ~ScreenDoor() = default;
};

}  // namespace game
