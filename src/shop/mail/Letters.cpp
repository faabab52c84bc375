/*
 * Cuts text to one line by counting letters in UTF-8 bytes, and answers a failed request with a
 * way out of the popup.
 */
#include "shop/mail/Letters.h"

#include "core/online/Replies.h"
#include "shell/Screen.h"

namespace game {

std::string Letters::Shortened(std::string_view text, int width) {
    constexpr int MostBytesOfLetter = 4;
    std::string line;
    int bytes = 0;
    for (const unsigned char byte : text) {
        // Continuation bytes add no width, up to three per letter; a fourth counts as a new
        // letter.
        const bool goesOn = (byte & 0xC0) == 0x80 && ++bytes < MostBytesOfLetter;
        if (!goesOn) {
            bytes = 0;
            width -= byte < 0x80 ? 1 : 2;
        }
        // Tested before the letter is added, so none is cut in half.
        if (width < 0) return line + "...";
        line += byte < ' ' ? ' ' : static_cast<char>(byte);
    }
    return line;
}

void Letters::GiveUp(ePopup popup) {
    if (CvsLoading::IsForceError()) return;
    Utils::ProtocolFail(false, true, [popup] {
        shellState.ClosePopup(popup);
        KxUi::ShowAlert(ToLocalizedString("network_error_2"));
    });
}

}  // namespace game
