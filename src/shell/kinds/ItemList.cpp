/*
 * Fills the cells of a list from a type-erased set of items, through the ListView if its object
 * has one and otherwise by making every cell itself. New items are drawn at once by Take and Fill,
 * while Redraw only sets a flag that OnLateUpdate turns into a single Fill. Both ways end in
 * SetData, which ties a cell to its list on first use and then gives it index, item and mark, in
 * that order.
 */
#include "shell/kinds/ItemList.h"

#include "engine/ui/Widgets.h"

namespace game {

COMPONENT(ItemList);

void AnyListCell::TellOfChange() {
    if (!_list) return;
    _list->Redraw();
    _list->Change();
}

void ItemList::Take(std::shared_ptr<const AnyItems> items) {
    _items = std::move(items);
    // A shorter set may not reach the old choice: index 4 among three items becomes None.
    if (_chosen >= Count()) _chosen = None;
    if (_goEmpty) _goEmpty->SetActive(Count() == 0);
    _view = GetGameObject().GetComponent<ListView>();
    Fill();
}

void ItemList::Fill() {
    _isStale = false;
    _view ? _view->Reload(*this) : FillAll();
    // OnLateUpdate counts this down, and a Fill made there loses one in the same call, so 2 leaves
    // at least one more frame before texts are measured.
    if (!Even.empty()) _framesToEven = 2;
}

void ItemList::MakeEven() {
    std::vector<Text*> texts;
    for (const AnyListCell* cell : ShownCells()) {
        for (Text* text : cell->GetGameObject().GetComponentsInChildren<Text>()) {
            if (text->GetGameObject().Name == Even) texts.push_back(text);
        }
    }
    if (texts.empty()) return;
    // Remembered from the first pass, because the sizes are overwritten below. Measuring from a
    // shrunken size would keep texts small after the long one is gone.
    if (_evenSize == 0) _evenSize = texts.front()->Size;
    float least = _evenSize;
    for (Text* text : texts) least = std::min(least, text->SizeInBox(_evenSize));
    for (Text* text : texts) text->Size = least;
}

void ItemList::FillAll() {
    for (int index = 0; index < Count(); ++index) {
        if (index == std::ssize(_made)) _made.emplace_back();
        // A new entry has an empty template name and so gets its object here. Later fills reuse
        // that object until the item at this index asks for another template.
        if (const std::string name = GetCellTemplateFor(index); _made[index].Template != name) {
            GameObject& object = Templates::Create(name, &GetGameObject(), false);
            object.Prepare();
            // The new cell takes the old one's place among its siblings, which keeps the row in
            // item order.
            if (const Ref<GameObject> other = _made[index].Object) {
                object.SetSiblingIndex(other->SiblingIndex());
                other->Destroy();
            }
            _made[index] = {&object, name};
        }
        GameObject& object = *_made[index].Object;
        if (CellSize > 0) {
            Rect& box = object.GetOrAddComponent<Rect>();
            box.W = CellSize;
            box.H = CellSize;
        }
        object.SetActive(true);
        SetData(object, index);
    }
    // Surplus cells are hidden and kept for a longer set; ShownCells passes over them by stopping
    // at Count.
    for (std::size_t rest = Count(); rest < _made.size(); ++rest) {
        _made[rest].Object->SetActive(false);
    }
}

std::string ItemList::GetCellTemplateFor(int index) const {
    std::string own = _items->TemplateOf(index);
    return own.empty() ? Cell.Name : own;
}

void ItemList::SetData(GameObject& row, int index) {
    const std::shared_ptr<const AnyItems> items = _items;  // a cell may have others shown
    AnyListCell* cell = row.GetComponent<AnyListCell>();
    // Only a cell without a list is adopted, or a reused one would collect a second tap handler.
    // The index is set before ShowIn, so that Show can already read it.
    if (cell && !cell->_list) Adopt(*cell);
    if (cell) cell->_index = index;
    if (!cell || !items->ShowIn(*cell, index)) {
        throw DataError(row.Name + " is no ListCell of the items that its list shows");
    }
    cell->SetSelected(index == _chosen);
}

// The handler reads the index when the tap comes, since a reused cell may show another item by
// then. A list with nobody listening to Choose leaves its cells without a button.
void ItemList::Adopt(AnyListCell& cell) {
    cell._list = this;
    if (Choose.IsEmpty()) return;
    Button& button = cell.GetGameObject().GetOrAddComponent<Button>();
    button.Sound = "click";
    button.Click.Add(this, [this, &cell] {
        const int index = cell._index;
        Select(index);
        Choose(index);
    });
}

std::vector<AnyListCell*> ItemList::ShownCells() const {
    std::vector<AnyListCell*> cells;
    const auto add = [&](GameObject& row, int) {
        cells.push_back(row.GetComponent<AnyListCell>());
    };
    if (_view) _view->ForEachRow(add);
    for (int i = 0; i < std::min<int>(Count(), std::ssize(_made)); ++i) add(*_made[i].Object, i);
    std::ranges::sort(cells, {}, &AnyListCell::Index);
    return cells;
}

void ItemList::Select(int index) {
    _chosen = index >= 0 && index < Count() ? index : None;
    for (AnyListCell* cell : ShownCells()) cell->SetSelected(cell->_index == _chosen);
}

void ItemList::ScrollTo(int index) {
    if (_view) _view->ScrollTo(index);
}

void ItemList::OnLateUpdate() {
    if (_isStale && _items) Fill();
    if (_framesToEven > 0 && --_framesToEven == 0) MakeEven();
    if (!_view) return;
    const bool isAtEnd = !_view->HasMoreBelow();
    // None is stored while the end is out of sight, otherwise the count. With 20 items, reaching
    // the end goes from None to 20 and calls More; the next frame compares 20 with 20 and stays
    // quiet until the count changes or the end is reached anew.
    const bool hasGrown = std::exchange(_countAtEnd, isAtEnd ? Count() : None) != Count();
    if (isAtEnd && hasGrown && _items) More();
}

}  // namespace game
