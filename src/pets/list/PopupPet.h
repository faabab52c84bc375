#pragma once

#include "pets/common/PetPage.h"

namespace game {

class PetInfoUI;

// The list of the pets and their adventures, and above them the pages that these open.
class PopupPet : public Popup {
public:
    DESCRIBE(PopupPet, Popup);

    // The page of that class, for any part of this screen to show. It is made at the first call,
    // and lies above the others.
    template <class Page>
    static Page& PageOf(const Component& part) {
        PopupPet& popup = *part.GetGameObject().GetComponentInParent<PopupPet>();
        Page* page = popup.FindPage<Page>();
        if (!page) page = &Instantiate<Page>(popup._pageRoot.Get());
        popup.PutOnTop(*page);
        return *page;
    }

    void ClosePopup() override;
    void OnEnablePopup() override;
    void OnHidden() override;

private:
    FIELD(Ref<PetInfoUI>, _petInfoUI);
    FIELD(Ref<GameObject>, _pageRoot);

    template <class Page>
    Page* FindPage() const {
        for (PetPage* page : _pages) {
            if (auto* wanted = dynamic_cast<Page*>(page)) return wanted;
        }
        return nullptr;
    }
    PetPage* UppermostPage() const;  // null if none is open
    void PutOnTop(PetPage& page);
    void CoverOthers();
    void OnPageChanged();

    std::vector<PetPage*> _pages;  // the lowest first
};

}  // namespace game
