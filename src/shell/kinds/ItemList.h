#pragma once

#include "Prelude.h"
#include "engine/ui/widgets/ListView.h"

namespace game {

class ItemList;

// What a list knows of each of its cells.
class AnyListCell : public Component {
public:
    int Index() const { return _index; }  // of its item; -1 outside a list
    virtual void SetSelected(bool /*isSelected*/) {}

protected:
    // Calls the `change=` of the list, if it stands in one: the cell has changed the record.
    void TellOfChange();

private:
    friend class ItemList;

    Ref<ItemList> _list;
    int _index = -1;
};

// A cell of a list of such items. Cells are used again, so `Show` sets all that it ever sets.
template <class Item>
class ListCell : public AnyListCell {
public:
    virtual void Show(const Item& item) = 0;
};

// Every list, grid and row of cells. On a `ListView` it makes only the cells in sight; on a row,
// column or grid all of them. An item that has a `CellTemplate()` chooses its own kind of cell.
class ItemList : public Component, private ListSource {
public:
    DESCRIBE(ItemList);
    static constexpr int None = -1;

    // Fills the cells at once. The list stays where it is, and the chosen item chosen.
    template <class Item>
    void Show(std::vector<Item> items) {
        auto source = std::make_shared<ItemsOf<Item>>(std::move(items));
        if (const auto* old = dynamic_cast<const ItemsOf<Item>*>(_items.get());
            old && _chosen != None) {
            if constexpr (std::equality_comparable<Item>) _chosen = source->Find(old->All[_chosen]);
        }
        Take(std::move(source));
    }
    void Redraw() { _isStale = true; }  // the same items, once, when this frame ends

    int Count() const { return _items ? _items->Count() : 0; }
    template <class Item>
    const std::vector<Item>& Items() const {
        static const std::vector<Item> none;
        return _items ? dynamic_cast<const ItemsOf<Item>&>(*_items).All : none;
    }
    template <class Item>
    int IndexOf(const Item& item) const {
        return _items ? dynamic_cast<const ItemsOf<Item>&>(*_items).Find(item) : None;
    }

    // Only marks it; a tap also calls `choose=` with the index.
    void Select(int index);
    int SelectedIndex() const { return _chosen; }

    void ScrollTo(int index);  // as near to the top as that goes; 0 is the beginning

    // Those that show an item now, in the order of the items.
    template <class Cell>
    std::vector<Cell*> Cells() const {
        std::vector<Cell*> cells;
        for (AnyListCell* cell : ShownCells()) cells.push_back(&dynamic_cast<Cell&>(*cell));
        return cells;
    }

    FIELD(float, CellSize) = 0;  // makes square cells of this size, in a row or grid
    FIELD(std::string, Even);    // a text of its cells: all get the size of the smallest
    FIELD(Event<int>, Choose);
    FIELD(Event<>, Change);
    FIELD(Event<>, More);  // the last item has come into sight

private:
    struct AnyItems {
        virtual ~AnyItems() = default;
        virtual int Count() const = 0;
        virtual bool ShowIn(AnyListCell& cell, int index) const = 0;
        virtual std::string TemplateOf(int index) const = 0;
    };

    template <class Item>
    struct ItemsOf final : AnyItems {
        explicit ItemsOf(std::vector<Item> items) : All(std::move(items)) {}

        int Count() const override { return static_cast<int>(All.size()); }
        bool ShowIn(AnyListCell& cell, int index) const override {
            auto* fitting = dynamic_cast<ListCell<Item>*>(&cell);
            if (fitting) fitting->Show(All[index]);
            return fitting != nullptr;
        }
        std::string TemplateOf([[maybe_unused]] int index) const override {
            if constexpr (requires { All[index].CellTemplate(); }) return All[index].CellTemplate();
            return "";
        }
        int Find(const Item& item) const {
            const auto found = std::find(All.begin(), All.end(), item);
            return found == All.end() ? None : static_cast<int>(found - All.begin());
        }

        std::vector<Item> All;
    };

    struct Made {
        Ref<GameObject> Object;
        std::string Template;
    };

    FIELD(TemplateName, Cell);
    FIELD(Ref<GameObject>, _goEmpty, eRule::Optional);

    int GetDataCount() const override { return Count(); }
    void SetData(GameObject& row, int index) override;
    std::string GetCellTemplateFor(int index) const override;

    void OnLateUpdate() override;
    void Take(std::shared_ptr<const AnyItems> items);
    void Fill();
    void FillAll();
    void MakeEven();
    void Adopt(AnyListCell& cell);
    std::vector<AnyListCell*> ShownCells() const;

    std::shared_ptr<const AnyItems> _items;
    Ref<ListView> _view;
    std::vector<Made> _made;  // without a view
    int _chosen = None;
    bool _isStale = false;
    int _framesToEven = 0;   // until the boxes have their sizes
    float _evenSize = 0;     // that the template gives
    int _countAtEnd = None;  // while the last item is in sight
};

}  // namespace game
