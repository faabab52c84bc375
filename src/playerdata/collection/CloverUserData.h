#pragma once

#include "Prelude.h"
#include "playerdata/common/OwnedList.h"

namespace game {

// A buff that gains experience while it runs.
struct CloverData {
    SAVED(CloverData);
    FIELD(int, _id) = 0;
    FIELD(int, _lv) = 1;
    FIELD(int, _exp) = 0;
    FIELD(int, _endTime) = 0;  // seconds left
};

struct CloverUserData {
    static constexpr int CloverCount = 5;  // their ids start at 1
    using List = OwnedList<CloverData, &CloverData::_id>;

    SAVED(CloverUserData);
    FIELD(List, _cloverList);

    CloverData& GetCloverData(int id) { return _cloverList.Get(id); }
    void AddExp(int exp, bool isAlwaysOn);
    void AddTimer(int seconds);
};

namespace KxUserData {

void AddCloverExp(int exp);
void AddCloverTimer(int seconds);  // not without adverts: then the clovers never end

}  // namespace KxUserData
}  // namespace game
