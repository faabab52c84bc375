#include "pets/list/PopupPet.h"

#include <ranges>

#include "engine/ui/input/Touches.h"
#include "pets/details/RootPetInfo.h"
#include "pets/list/PetInfoUI.h"
#include "shell/CvsSafeMode.h"
#include "stats/HeroView.h"

namespace game {

COMPONENT(PopupPet);

void PopupPet::ClosePopup() {
    const auto top =
        std::find_if(_pages.rbegin(), _pages.rend(), [](auto& page) { return page->IsShown(); });
    if (top != _pages.rend() && Touches::IsBackPressed()) return (*top)->OnclickClose();
    Popup::ClosePopup();
}

void PopupPet::OnEnablePopup() {
    Popup::OnEnablePopup();
    if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(false);
}

void PopupPet::OnHidden() {
    for (PetPage* page : _pages) page->OnclickClose();
    if (CvsSafeMode::ins) CvsSafeMode::ins->SetActiveCam(true);
    KxNoti::ClearAll("btn_pet/cell_pet_new_");
    HeroView::RefreshPet();
}

// Of several pages only the uppermost shows, or their heads would stand one behind the other.
void PopupPet::OnLateUpdate() {
    bool isCovered = false;
    for (PetPage* page : std::views::reverse(_pages)) {
        page->SetCovered(isCovered);
        isCovered = isCovered || page->IsShown();
    }
}

void PopupPet::PutOnTop(PetPage& page) {
    const bool isNew = std::erase(_pages, &page) == 0;
    if (isNew) page.Change.Add(this, &PopupPet::OnPageChanged);
    _pages.push_back(&page);
    page.GetGameObject().SetSiblingIndex(-1);
}

void PopupPet::OnPageChanged() {
    if (!IsActive() || !_petInfoUI->GetGameObject().IsActiveSelf()) return;
    _petInfoUI->RefreshUI();
    if (auto* info = FindPage<RootPetInfo>(); info && info->IsShown()) info->RefreshUI();
}

}  // namespace game
