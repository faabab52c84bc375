#pragma once

#include <string>
#include <string_view>

#include "shell/ePopup.h"

// What mailbox and notices share.
namespace game::Letters {

// On one line, and no wider than so many Latin letters; all others count as two.
std::string Shortened(std::string_view text, int width);

// After a failed request: offers to go on, which closes the popup.
void GiveUp(ePopup popup);

}  // namespace game::Letters
