#pragma once

#include <string>

namespace game {

// For tabs that come from a table: the item of an `item-row cell=ListTab choose=Handler`.
struct TabItem {
    std::string Label;
    std::string DotPath{};
};

}  // namespace game
