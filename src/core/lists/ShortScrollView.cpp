/*
 * Keeps a pool of row cells inside a scroll area and scrolls the area to a wanted row. A refresh
 * runs BeginRefresh, then Show for each item, then EndRefresh; the pool grows but never shrinks,
 * and rows past the count are hidden. Cells point back to their list, so the destructor clears
 * those pointers.
 */
#include "core/lists/ShortScrollView.h"

#include <utility>

#include "engine/ui/widgets/ScrollArea.h"

namespace game {

constexpr TweenId ScrollTween("ScrollToRow");

void ListCell::Focusing() {
    if (_view) _view->MoveY(_idx, true);
}

ScrollRows::ScrollRows(Component& parent, ScrollArea& area, std::string cellTemplate, int preSize)
    : _parent(parent), _area(&area), _cellTemplate(std::move(cellTemplate)) {
    SetCellLength(preSize);
}

ScrollRows::~ScrollRows() {
    for (const Ref<ListCell>& cell : _cells) {
        if (cell) cell->_view = nullptr;
    }
}

void ScrollRows::DoMoveY(int idx, bool isRefreshLate, float duration) {
    const int last = static_cast<int>(_cells.size()) - 1;
    // With fewer than two cells there is nowhere to scroll, and the division below would be by
    // zero.
    if (idx > last || last < 1) return;
    // 1 is the top and 0 the bottom: with 5 cells, row 1 gives 1 - 1/4 = 0.75. A negative row is
    // held at the top.
    const float position = std::min(1 - static_cast<float>(idx) / static_cast<float>(last), 1.0F);
    if (isRefreshLate) {
        _reservedPosition = position;
    } else {
        ScrollTo(position, duration);
    }
}

void ScrollRows::SetCellLength(int length) {
    while (std::ssize(_cells) < length) {
        GameObject& copy = Templates::Create(_cellTemplate, &_area->Content(), false);
        RegisterCell(*Ref<ListCell>(copy.GetComponent<ListCell>()));
    }
}

void ScrollRows::RegisterCell(ListCell& cell) {
    cell.SetParent(_parent);
    cell._idx = static_cast<int>(_cells.size());
    cell._view = this;
    GameObject& object = cell.GetGameObject();
    object.SetActive(false);
    object.SetParent(&_area->Content());
    object.Scale = Vector3{1, 1, 1};
    _cells.emplace_back(&cell);
}

void ScrollRows::BeginRefresh(int count) {
    SetCellLength(count);
    for (std::size_t i = count; i < _cells.size(); ++i) {
        _cells[i]->_isUsed = false;
        _cells[i]->GetGameObject().SetActive(false);
    }
}

ListCell& ScrollRows::Show(int idx) {
    ListCell& cell = *_cells[idx];
    cell._isUsed = true;
    cell.GetGameObject().SetActive(true);
    return cell;
}

void ScrollRows::EndRefresh() {
    // The exchange empties the reservation, so later refreshes do not scroll again.
    if (const auto position = std::exchange(_reservedPosition, {})) ScrollTo(*position, 0);
}

// The area keeps a position until it has been laid out, so new and hidden lists arrive there, too.
void ScrollRows::ScrollTo(float position, float duration) {
    ScrollArea* area = &*_area;
    const auto moveTo = [area](double y) {
        area->SetPosition({area->Position().X, static_cast<float>(y)});
    };
    // A tween still running would go on overwriting the new position.
    Tween::Kill(ScrollTween, area);
    if (duration > 0) {
        Tween::Start(area).Animate(area->Position().Y, position, duration, moveTo).Id(ScrollTween);
    } else {
        moveTo(position);
    }
}

}  // namespace game
