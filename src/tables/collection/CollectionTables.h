#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "engine/data/RowList.h"

namespace game {

// A row of the table "Collection". Row N is collection N.
struct CollectionSpecData {
    DESCRIBE(CollectionSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, collection_type);  // "equipment", "skill" or "card"
    FIELD(int, need_01) = 0;
    FIELD(int, need_02) = 0;
    FIELD(int, need_03) = 0;
    FIELD(int, need_04) = 0;

    std::vector<int> _needList;

    const std::vector<int>& GetNeedIds() const { return _needList; }  // without the empty places
};

// A row of the table "CollectionStat". The rows of one collection are its levels.
struct CollectionStatsSpecData {
    DESCRIBE(CollectionStatsSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, collection_id) = 0;
    FIELD(int, level) = 0;
    FIELD(std::string, stat_type);
    FIELD(float, stat_value) = 0;
};

namespace KxSpecData {

const RowList<CollectionSpecData>& GetCollection(std::string_view type);  // a family, or "all"
const CollectionSpecData* GetCollection(int rno);
const RowList<CollectionStatsSpecData>& GetCollectionStats(int id);

}  // namespace KxSpecData
}  // namespace game
