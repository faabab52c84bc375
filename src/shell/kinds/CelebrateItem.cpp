/*
 * Scrolls a list to an item if its cell is missing or partly out of sight, then plays the
 * celebration on the cell after a short delay in real time.
 */
#include "shell/kinds/CelebrateItem.h"

#include "engine/ui/Widgets.h"
#include "shell/frames/Felt.h"

namespace game {

static GameObject* CellOf(const ItemList& list, int index) {
    for (const AnyListCell* cell : list.Cells<AnyListCell>()) {
        if (cell->Index() == index) return &cell->GetGameObject();
    }
    return nullptr;
}

static bool IsWholeInSight(const GameObject& cell, const GameObject& list) {
    const float middle = cell.WorldPosition().Y - list.WorldPosition().Y;
    // In a list 600 high, a cell of 100 may lie up to 250 from the list's position.
    const float room = list.GetComponent<Rect>()->Size().Y - cell.GetComponent<Rect>()->Size().Y;
    return std::abs(middle) <= room / 2;
}

void CelebrateItem(ItemList& list, int index) {
    constexpr double UntilPopupHasGone = 0.14;
    const GameObject* cell = CellOf(list, index);
    if (!cell || !IsWholeInSight(*cell, list.GetGameObject())) list.ScrollTo(index);
    Tween::After(UntilPopupHasGone, &list, [&list, index] {
        // Looked up again, as scrolling may have given the item another cell.
        GameObject* shown = CellOf(list, index);
        Celebrate({.Sparks = shown, .Flash = shown, .Pop = shown, .Sound = ""});
    }).RealTime();
}

}  // namespace game
