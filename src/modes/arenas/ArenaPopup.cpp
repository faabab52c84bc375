#include "modes/arenas/ArenaPopup.h"

#include "game/dev/Showcase.h"
#include "shop/store/StoreLink.h"

namespace game {

COMPONENT(ArenaPopup);

void ArenaPopup::OnHidden() {
    for (const Ref<PetPage>& page : _pages) page->OnclickClose();
}

void ArenaPopup::AddPages(const std::vector<Ref<PetPage>>& pages) {
    _pages.insert(_pages.end(), pages.begin(), pages.end());
}

class ArenaRewardPage : public PetPage {
public:
    DESCRIBE(ArenaRewardPage, PetPage);
};
COMPONENT(ArenaRewardPage);

// The choice between the two arenas.
class PopupPvpEnter : public Popup {
public:
    DESCRIBE(PopupPvpEnter, Popup);

    void Init() { StartRoutine(KxIap::WaitForCountry()); }
    void OnOpenedFromHud() override { Init(); }

private:
    HANDLER(OnclickEnterPvp) { GoTo(ePopup::PopupPVP); }
    HANDLER(OnclickEnterPvpPet) { GoTo(ePopup::PopupPvpPet); }

    void GoTo(ePopup lobby) {
        ClosePopup();
        KxUi::OpenFromHud(lobby);
    }
};
COMPONENT(PopupPvpEnter);

static const bool isChoiceOfArenasShown =
    Showcase::Add("PopupPvpEnter/locked") && Showcase::Add("PopupPvpEnter/open", {.Day = 120});

}  // namespace game
