#pragma once

#include "core/PlayerAction.h"
#include "playerdata/collection/CollectionUserData.h"
#include "tables/collection/CollectionTables.h"

namespace game {

// One of the things that a collection lists.
struct CollectedItem {
    eCollectionType Type;
    int Id;     // for SSS equipment that of the best star
    int Level;  // 0 when it is not owned; a card has 1
    int Need;   // 0 when the collection is complete

    std::string CellTemplate() const {
        return Type == eCollectionType::card ? "CollectedCard" : "";
    }
};

// It is free, once all that the collection lists is owned and has the level that is asked for.
class LevelUpCollection : public PlayerAction {
public:
    explicit LevelUpCollection(const CollectionSpecData& row);

    int Level() const { return KxUserData::GetCollectionLevel(_row.rNo); }
    int TopLevel() const;
    bool IsAtTop() const { return Level() >= TopLevel(); }
    std::vector<CollectedItem> Items() const;  // without those that the tables lack
    std::string_view StatKey() const;
    double StatAt(int level) const;

    std::string_view Obstacle() const override;

private:
    void Do() override;

    const CollectionSpecData& _row;
    eCollectionType _type;
    const RowList<CollectionStatsSpecData>& _steps;
};

std::string DotPathOf(const CollectionSpecData& row);

// Those that have stats, the ready ones first.
std::vector<const CollectionSpecData*> GetCollections(eCollectionType type);

}  // namespace game
