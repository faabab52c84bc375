/*
 * Keeps the pages above the pet list in one stack, the topmost last, and covers all but the
 * uppermost shown one. A page enters through PutOnTop, and its Shown and Change events lead back
 * here, to cover the others and to refresh the list and the open details. The camera of the field
 * is off while the popup is open.
 */
#include "pets/list/PopupPet.h"

#include <functional>

#include "pets/details/RootPetInfo.h"
#include "pets/list/PetInfoUI.h"
#include "shell/CvsSafeMode.h"
#include "stats/HeroView.h"

namespace game {

COMPONENT(PopupPet);

PetPage* PopupPet::UppermostPage() const {
    const auto top = std::find_if(_pages.rbegin(), _pages.rend(), std::mem_fn(&PetPage::IsShown));
    return top == _pages.rend() ? nullptr : *top;
}

void PopupPet::ClosePopup() {
    Popup::ClosePopup();
    if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(true);  // the field shows while it fades
}

void PopupPet::OnEnablePopup() {
    Popup::OnEnablePopup();
    if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(false);
}

void PopupPet::OnHidden() {
    for (PetPage* page : _pages) page->OnclickClose();
    KxNoti::ClearAll("btn_pet/cell_pet_new_");
    HeroView::RefreshPet();
}

void PopupPet::PutOnTop(PetPage& page) {
    // Nothing erased means a first visit, so the handlers are added once however often the page
    // returns to the top.
    const bool isNew = std::erase(_pages, &page) == 0;
    if (isNew) {
        page.Shown.Add(this, &PopupPet::CoverOthers);
        page.Change.Add(this, &PopupPet::OnPageChanged);
    }
    _pages.push_back(&page);
    page.GetGameObject().SetSiblingIndex(-1);
}

// Or their heads would stand one behind the other.
void PopupPet::CoverOthers() {
    const PetPage* top = UppermostPage();
    for (PetPage* page : _pages) page->SetCovered(page != top);
}

void PopupPet::OnPageChanged() {
    CoverOthers();
    if (!IsActive() || !_petInfoUI->GetGameObject().IsActiveSelf()) return;
    _petInfoUI->RefreshUI();
    if (auto* info = FindPage<RootPetInfo>(); info && info->IsShown()) info->RefreshUI();
}

}  // namespace game
