#pragma once

#include <initializer_list>
#include <list>
#include <utility>

#include "playerdata/common/Search.h"

namespace game {

class UserDataEntity;

// In place of a preset's index: the one that the running mode uses.
constexpr int ActivePreset = -1;

// The index itself, or for `ActivePreset` the active one of that player (null: of our own).
int ResolvePreset(int presetIdx, const UserDataEntity* player = nullptr);

// Of the sets of dice or runes, the one that a preset has chosen; the first for a number beyond
// them.
template <class Set>
Set& ChosenSet(int setIdx, std::initializer_list<Set*> sets) {
    return *sets.begin()[setIdx >= 0 && setIdx < static_cast<int>(sets.size()) ? setIdx : 0];
}

// A saved list with one entry for each preset that was ever asked for. Entries keep their address.
template <class Entry>
class PresetList : public std::list<Entry> {
public:
    Entry* Find(int presetIdx) { return FindBy(*this, &Entry::_presetIdx, presetIdx); }

    // `seed` fills an entry that is new, before it joins the list.
    template <class Seed>
    Entry& Get(int presetIdx, Seed seed) {
        if (Entry* entry = Find(presetIdx)) return *entry;
        if (Entry* entry = FindBy(_standIns, &Entry::_presetIdx, presetIdx)) return *entry;
        Entry added;
        seed(added);
        added._presetIdx = presetIdx;
        return (_isSealed ? _standIns : *this).emplace_back(std::move(added));
    }

    Entry& Get(int presetIdx) {
        return Get(presetIdx, [](Entry&) {});
    }

    // From now on the list does not grow: `Get` answers a missing preset with an entry outside it.
    void Seal() { _isSealed = true; }

private:
    std::list<Entry> _standIns;
    bool _isSealed = false;
};

}  // namespace game
