#pragma once

#include "engine/data/RecordList.h"

namespace game {

// A saved list of what the player owns. Looking at something else makes a record as well, but that
// stays out of the list, and so out of the save, until it is enlisted. Records keep their address.
template <class Record, auto KeyField>
class OwnedList : public engine::RecordList<Record, KeyField> {
    using List = engine::RecordList<Record, KeyField>;

public:
    // `seed` fills a record that is new.
    template <class Seed>
    Record& Get(int key, Seed seed) {
        if (Record* record = this->Find(key)) return *record;
        if (Record* record = _unlisted.Find(key)) return *record;
        Record& added = _unlisted.Get(key);
        seed(added);
        return added;
    }

    Record& Get(int key) {
        return Get(key, [](Record&) {});
    }

    Record& GetEnlisted(int key) {
        Record& record = Get(key);
        Enlist(key);
        return record;
    }

    // Does nothing to a record that is in the list already.
    void Enlist(int key) { _unlisted.MoveTo(key, *this); }

    void Unlist(int key) { this->MoveTo(key, _unlisted); }

private:
    List _unlisted;
};

}  // namespace game
