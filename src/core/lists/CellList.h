#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "Prelude.h"

namespace game {

// The cells of a row or a grid whose length changes. They are made when they are first needed, and
// from then on only hidden.
template <class Cell>
class CellList {
public:
    using Cells = std::span<const Ref<Cell>>;
    using Hook = std::function<void(Cell& cell, std::size_t index)>;

    explicit CellList(std::string cellTemplate, Hook onCreate = {})
        : _template(std::move(cellTemplate)), _onCreate(std::move(onCreate)) {}

    // So many cells show in the parent afterwards; the caller fills them.
    Cells Show(std::size_t count, GameObject& parent) {
        for (const Ref<Cell>& cell : _cells) {
            GameObject& object = cell->GetGameObject();
            if (object.Parent() != &parent) object.SetParent(&parent);
        }
        while (_cells.size() < count) {
            Cell* cell = Templates::Create(_template, &parent).template GetComponent<Cell>();
            if (_onCreate) _onCreate(*cell, _cells.size());
            _cells.emplace_back(cell);
        }
        _count = count;
        for (std::size_t i = 0; i < _cells.size(); ++i) {
            _cells[i]->GetGameObject().SetActive(i < count);
        }
        return Shown();
    }

    Cells Shown() const { return Cells(_cells).first(_count); }

private:
    std::string _template;
    Hook _onCreate;
    std::vector<Ref<Cell>> _cells;
    std::size_t _count = 0;
};

}  // namespace game
