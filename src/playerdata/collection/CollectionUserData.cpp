#include "playerdata/collection/CollectionUserData.h"

#include "engine/data/Json.h"
#include "engine/sound/Sound.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"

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

}  // namespace game
