#pragma once

#include "Prelude.h"
#include "engine/data/Enum.h"
#include "engine/data/RecordList.h"

namespace game {

struct CollectionStatsSpecData;

ENUM(eCollectionType, equipment, skill, card);

struct CollectionUserData {
    SAVED(CollectionUserData);
    FIELD(int, _id) = 0;
    FIELD(int, _level) = 0;
};

// The sets of equipment, skills and cards that were completed at least once.
struct CollectionUserDatas {
    using List = RecordList<CollectionUserData, &CollectionUserData::_id>;

    SAVED(CollectionUserDatas);
    FIELD(List, _list);
};

namespace KxUserData {

int GetCollectionLevel(int id);
CollectionUserData& AddCollectionLevel(int id);  // by one

// What the costumes of our own player multiply the stat of a collection by, also for an opponent.
double GetCollectionFactor(const CollectionStatsSpecData& step);

}  // namespace KxUserData
}  // namespace game
