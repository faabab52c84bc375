/*
 * Stores the levels of completed collections and works out how far costumes strengthen their
 * stats. Reading a level makes no record, so an unknown id is level 0; raising it creates the
 * record when needed.
 */
#include "playerdata/collection/CollectionUserData.h"

#include "engine/data/Json.h"
#include "engine/sound/Sound.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/common/Counters.h"
#include "tables/collection/CollectionTables.h"

namespace game {

RECORD(CollectionUserData);
RECORD(CollectionUserDatas);

int KxUserData::GetCollectionLevel(int id) {
    const CollectionUserData* collection = Mine().Collection()._list.Find(id);
    return collection ? collection->_level : 0;
}

CollectionUserData& KxUserData::AddCollectionLevel(int id) {
    Sound::Play("collect_levelup");
    CollectionUserData& collection = Mine().Collection()._list.Get(id);
    AddTo(collection._level, 1);
    return collection;
}

double KxUserData::GetCollectionFactor(const CollectionStatsSpecData& step) {
    static constexpr std::pair<std::string_view, eCostumeBonus> Bonuses[] = {
        {"equipment", eCostumeBonus::EquipmentCollection},
        {"skill", eCostumeBonus::SkillCollection},
        {"card", eCostumeBonus::CardCollection}};
    const CollectionSpecData* row = KxSpecData::GetCollection(step.collection_id);
    for (const auto& [type, bonus] : Bonuses) {
        // The bonus is a percentage: 12 gives 1 + 12 * 0.01 = 1.12. A collection without a row or
        // with another type keeps the factor 1.
        if (row && row->collection_type == type) return 1 + CostumeBonus(Mine(), bonus) * 0.01;
    }
    return 1;
}

}  // namespace game
