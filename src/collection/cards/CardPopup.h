#pragma once

#include "collection/cards/CardActions.h"
#include "shell/Screen.h"

namespace game {

// On the page below the popup that has improved the card.
void CelebrateInAlbum(CardUserData& card);

// Base of the popups that are about one card.
class CardPopup : public Popup {
public:
    DESCRIBE(CardPopup, Popup);

    static void Open(ePopup kind, CardUserData& card) {
        CardPopup* popup = KxUi::OpenPopup<CardPopup>(kind);
        if (!popup) return;
        popup->_card = &card;
        popup->Init();
    }

    void OnOpenedFromHud() override { ClosePopup(); }  // nobody has named a card

protected:
    virtual void Init() = 0;

    CardUserData* _card = nullptr;
};

}  // namespace game
