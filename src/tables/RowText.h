#pragma once

#include <string>

#include "engine/base/Text.h"

// What the descriptions of rows have in common.
namespace game::RowText {

// A value as it stands out in a description.
template <class Value>
std::string Green(const Value& value) {
    return "<color=green>" + engine::ToText(value) + "</color>";
}

// The value raised by a percentage, followed by how it is made up.
std::string WithBonus(double value, double addPer);

}  // namespace game::RowText
