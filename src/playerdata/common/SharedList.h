#pragma once

#include <memory>
#include <vector>

namespace game {

// A saved list whose records may stand in another list as well. It is walked like a list of the
// records themselves.
template <class Record>
class SharedList {
public:
    using Shares = std::vector<std::shared_ptr<Record>>;

    struct Iterator {
        typename Shares::const_iterator Place;

        Record& operator*() const { return **Place; }
        Iterator& operator++() { return ++Place, *this; }
        bool operator==(const Iterator&) const = default;
    };

    Shares Entries;

    template <class Predicate>
    std::size_t RemoveIf(Predicate matches) {
        return std::erase_if(Entries, [&](const auto& entry) { return matches(*entry); });
    }

    bool empty() const { return Entries.empty(); }
    std::size_t size() const { return Entries.size(); }
    Record& operator[](std::size_t index) const { return *Entries[index]; }
    Iterator begin() const { return {Entries.begin()}; }
    Iterator end() const { return {Entries.end()}; }

    // For reading a save.
    void clear() { Entries.clear(); }
    Record& emplace_back() { return *Entries.emplace_back(std::make_shared<Record>()); }
};

}  // namespace game
