#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <vector>

#include "Prelude.h"

namespace engine {
class ScrollArea;
}

namespace game {

class ScrollRows;

// What a list knows of each of its cells.
class ListCell : public Component {
public:
    int Index() const { return _idx; }
    bool IsUsed() const { return _isUsed; }  // the last refresh gave it an item

    // Has this row scrolled into view when the running or the next refresh ends.
    void Focusing();

    // Tells the cell of its screen, once and before anything else.
    virtual void SetParent(Component&) {}

private:
    friend class ScrollRows;

    ScrollRows* _view = nullptr;
    int _idx = 0;
    bool _isUsed = false;
};

// A cell that shows one item of a `ShortScrollView`.
template <class Data>
class CellBase : public ListCell {
public:
    using Item = Data;

    virtual void Refresh(const Data& item) = 0;
};

// The part of `ShortScrollView` that is the same for all kinds of cells.
class ScrollRows {
public:
    ScrollRows(const ScrollRows&) = delete;

    // Row 0 is the top and the last cell that was made the bottom; a row beyond it is ignored. A
    // late move waits for the next refresh and is never animated.
    void MoveY(int idx, bool isRefreshLate = false) { DoMoveY(idx, isRefreshLate, 0); }
    void DoMoveY(int idx, bool isRefreshLate, float duration);

    void SetCellLength(int length);  // makes hidden cells until there are so many

protected:
    ScrollRows(Component& parent, ScrollArea& area, std::string cellTemplate, int preSize);
    ~ScrollRows();

    void RegisterCell(ListCell& cell);
    void BeginRefresh(int count);
    ListCell& Show(int idx);
    void EndRefresh();

    std::vector<Ref<ListCell>> _cells;

private:
    void ScrollTo(float position, float duration);

    Component& _parent;
    Ref<ScrollArea> _area;
    std::string _cellTemplate;
    std::optional<float> _reservedPosition;
};

// A list with a cell for each item, for lists short enough to have them all at once. Cells are kept
// and hidden when they are not needed. It is a member of its screen, made when the parts are bound:
//   _wings.emplace(*this, *_scroll, 8);  // std::optional<ShortScrollView<CellWing>>
template <class Cell>
class ShortScrollView : public ScrollRows {
public:
    // Cells are copies of the template that has the name of their class, or of the one named.
    ShortScrollView(Component& parent, ScrollArea& area, int preSize = 0,
                    std::string cellTemplate = std::string(Cell::TypeName))
        : ScrollRows(parent, area, std::move(cellTemplate), preSize) {}

    // Takes over cells that stand in the screen already, after the present ones.
    void AddPreloadCells(const std::vector<Ref<Cell>>& cells) {
        for (const Ref<Cell>& cell : cells) RegisterCell(*cell);
    }

    void Refresh(const std::vector<typename Cell::Item>& items) {
        const int count = static_cast<int>(items.size());
        BeginRefresh(count);
        for (int i = 0; i < count; ++i)
            dynamic_cast<CellBase<typename Cell::Item>&>(Show(i)).Refresh(items[i]);
        EndRefresh();
    }

    // All that were made, in the order of the rows.
    std::vector<Cell*> GetCells() const {
        std::vector<Cell*> cells;
        for (const Ref<ListCell>& cell : _cells) cells.push_back(&dynamic_cast<Cell&>(*cell));
        return cells;
    }
};

}  // namespace game
