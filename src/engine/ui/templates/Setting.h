#pragma once

#include <optional>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/data/Cell.h"
#include "engine/object/Property.h"

namespace engine {

// Read what stands after "=" in a template into a field; false when it does not fit. A word that
// stands alone has the empty text. A type of the game joins in with a function of this name in its
// own namespace.
bool ReadSetting(std::string_view text, bool& value);                  // alone it is true
bool ReadSetting(std::string_view text, std::optional<float>& value);  // alone it is 0
bool ReadSetting(std::string_view text, Color& value);    // "ffc043", "ffc04380" or a name
bool ReadSetting(std::string_view text, Vector2& value);  // "x,y", or one number for both
bool ReadSetting(std::string_view text, Vector3& value);  // "x,y", "x,y,z", or one for all
bool ReadSetting(std::string_view text, Box& value);      // edges: "all", "x,y" or "l,t,r,b"

std::vector<std::string_view> SplitSetting(std::string_view text, char separator);

template <class T>
bool ReadSetting(std::string_view text, T& value) {
    const bool needsText = std::is_arithmetic_v<T> || std::is_enum_v<T>;
    return !(needsText && text.empty()) && ReadCell(text, eRule::Strict, value);
}

// "a,b,c"; entries that have commas of their own stand between semicolons.
template <class T>
bool ReadSetting(std::string_view text, std::vector<T>& values) {
    constexpr bool HasCommas = std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3>;
    values.clear();
    for (const std::string_view entry : SplitSetting(text, HasCommas ? ';' : ',')) {
        T value{};
        if (!ReadSetting(entry, value)) return false;
        values.push_back(std::move(value));
    }
    return true;
}

template <class T>
bool ReadSetting(std::string_view text, Property<T>& property) {
    T value = *property;
    if (!ReadSetting(text, value)) return false;
    property = value;
    return true;
}

}  // namespace engine
