#pragma once

#include "pets/common/PetPage.h"

namespace game {

class PetInfoUI;

// The list of the pets and their adventures, and above them the pages that these open.
class PopupPet : public Popup {
public:
    DESCRIBE(PopupPet, Popup);

    // The page of that class, for any part of this screen.
    template <class Page>
    static Page& PageOf(const Component& part) {
        for (const Ref<PetPage>& page :
             part.GetGameObject().GetComponentInParent<PopupPet>()->_pages) {
            if (auto* wanted = dynamic_cast<Page*>(page.Get())) return *wanted;
        }
        throw DataError("PopupPet lacks a page");
    }

    void ClosePopup() override;  // the back key closes only the uppermost page
    void OnEnablePopup() override;
    void OnHidden() override;

private:
    FIELD(Ref<PetInfoUI>, _petInfoUI);
    FIELD(std::vector<Ref<PetPage>>, _pages);  // the lowest first
    HANDLER(OnPageChanged);
};

}  // namespace game
