/*
 * Searches lists from front to back, by a predicate or by the value of one member, and adds or
 * removes a record by the same member. The pointers and references it returns point into the list,
 * so with a vector they hold only until it grows or erases.
 */
#pragma once

#include <algorithm>

namespace game {

// The first record of a short list that matches, or null.
template <class List, class Predicate>
auto* FindIf(List& list, Predicate matches) {
    const auto found = std::find_if(list.begin(), list.end(), matches);
    return found == list.end() ? nullptr : &*found;
}

template <class List, class Field, class Value>
auto* FindBy(List& list, Field field, const Value& value) {
    return FindIf(list, [&](const auto& record) { return record.*field == value; });
}

// Appends the record when there is none.
template <class List, class Field, class Value>
auto& FindOrAdd(List& list, Field field, const Value& value) {
    if (auto* record = FindBy(list, field, value)) return *record;
    auto& added = list.emplace_back();
    added.*field = value;
    return added;
}

template <class List, class Field, class Value>
void RemoveFirst(List& list, Field field, const Value& value) {
    // Only the first match goes; later duplicates stay.
    const auto found = std::ranges::find(list, value, field);
    if (found != list.end()) list.erase(found);
}

template <class List, class Value>
bool Holds(const List& list, const Value& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace game
