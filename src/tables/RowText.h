#pragma once

#include <string>

#include "core/text/Extensions.h"
#include "engine/base/Text.h"

// What the descriptions of rows have in common.
namespace game::RowText {

// A value as it stands out in a description.
template <class Value>
std::string Green(const Value& value) {
    return "<color=green>" + engine::ToText(value) + "</color>";
}

// A number that stands out, or a range of them, in the pattern that its place in a text asks for.
template <class Number>
struct GreenNumber {
    Number Least;
    Number Most = Least;
    std::string_view RangeKey = "range_of_values";

    std::string In(std::string_view pattern) const {
        const std::string most = engine::FormatNumber(Most, pattern);
        if (Least == Most) return Green(most);
        std::string least = engine::FormatNumber(Least, pattern);
        if (least.ends_with('%')) least.pop_back();
        return Green(ToLocalizedStringFormat(RangeKey, least, most));
    }
};

}  // namespace game::RowText
