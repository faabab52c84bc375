#include "tables/collection/CollectionTables.h"

#include "engine/data/Table.h"

namespace game {

static void ListNeeds(std::vector<CollectionSpecData>& rows) {
    for (CollectionSpecData& row : rows) {
        row._needList = {row.need_01, row.need_02, row.need_03, row.need_04};
        std::erase(row._needList, 0);
    }
}

static const Table<CollectionSpecData> collections("Collection", &ListNeeds);
static const RowsBy families(collections, &CollectionSpecData::collection_type);
static const RowsBy everyFamily(collections, [](const CollectionSpecData&) { return true; });

static const Table<CollectionStatsSpecData> stats("CollectionStat");
static const RowsBy statsOfCollection(stats, &CollectionStatsSpecData::collection_id);

namespace KxSpecData {

const RowList<CollectionSpecData>& GetCollection(std::string_view type) {
    return type == "all" ? everyFamily.All(true) : families.All(type);
}

const CollectionSpecData* GetCollection(int rno) { return collections.At(rno); }

const RowList<CollectionStatsSpecData>& GetCollectionStats(int id) {
    return statsOfCollection.All(id);
}

}  // namespace KxSpecData
}  // namespace game
