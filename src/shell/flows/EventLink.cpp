/*
 * Tells whether an event is running and leads the player from the training popup to the event's
 * shop or exchange tab.
 */
#include "shell/flows/EventLink.h"

#include "engine/ui/widgets/ScrollArea.h"
#include "shell/Screen.h"
#include "tables/live/EventTables.h"

namespace game {

bool IsRunningEvent(int eventId) {
    const EventSpecData* event = KxSpecData::GetEvent();
    // An id of 0 never matches, and without a current event nothing does.
    return eventId != 0 && event && event->rNo == eventId;
}

bool IsRunningEvent(std::string_view type) {
    return KxSpecData::GetEvent() && type == KxSpecData::GetEventTypeToString();
}

bool FollowEventLink(int eventId, std::string_view guideKey) {
    constexpr int ShopTab = 0;
    constexpr int ExchangeTab = 4;
    if (!IsRunningEvent(eventId)) {
        KxUi::ShowAlert(ToLocalizedString("impossible_purchase_item"));
        return false;
    }
    Popup* training = KxUi::GetOpenPopup(ePopup::PopupTraining);
    // True means that the event runs, not that a page was opened: outside the training popup
    // nothing moves.
    if (!training) return true;
    training->ClosePopup();

    const bool isShop = guideKey == "event_popup_shop";
    if (!isShop && guideKey != "event_popup_exchange") return true;
    const Popup* event = KxUi::OpenFromHud(ePopup::PopupEvent);
    if (!event) return true;
    // The strip that changes the pages is the outermost.
    const auto depthOf = [](const CommonTab* strip) {
        // Counts the objects from the strip up to the root, so a strip nested inside a page gets a
        // larger number than the one around it.
        int depth = 0;
        for (const GameObject* it = &strip->GetGameObject(); it; it = it->Parent()) ++depth;
        return depth;
    };
    const auto strips = event->GetGameObject().GetComponentsInChildren<CommonTab>();
    // std::ranges::min needs at least one element.
    if (strips.empty()) return true;
    std::ranges::min(strips, {}, depthOf)->Select(isShop ? ShopTab : ExchangeTab);
    if (!isShop) return true;
    // Wings and costumes stand at the end of the shop.
    for (ScrollArea* list : event->GetGameObject().GetComponentsInChildren<ScrollArea>()) {
        // Only the list on the chosen page is moved; those on hidden pages keep their position.
        if (list->IsActiveAndEnabled()) list->SetPosition({0, 0});
    }
    return true;
}

}  // namespace game
