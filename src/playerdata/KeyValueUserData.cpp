#include "playerdata/KeyValueUserData.h"

#include "engine/data/Json.h"

namespace game {

RECORD(KeyValueUserData);
RECORD(KeyValueUserDatas);

KeyValueUserData& KeyValueUserDatas::GetKeyValueUserData(std::string_view key,
                                                         int defaultValueInt) {
    if (KeyValueUserData* entry = _list.Find(key)) return *entry;
    KeyValueUserData& added = _list.Get(key);
    added.valueInt = defaultValueInt == -1 ? 0 : defaultValueInt;
    return added;
}

const KeyValueUserData& UserDataEntity::GetKeyValue(std::string_view key,
                                                    int defaultValueInt) const {
    return KeyValues().GetKeyValueUserData(key, defaultValueInt);
}

KeyValueUserData& KxUserData::GetKeyValue(std::string_view key, int defaultValueInt) {
    return Mine().KeyValues().GetKeyValueUserData(key, defaultValueInt);
}

void KxUserData::SetKeyValue(std::string_view key, int valueInt) {
    GetKeyValue(key).valueInt = valueInt;
}

void KxUserData::SetKeyValue(std::string_view key, std::string valueStr) {
    GetKeyValue(key).valueStr = std::move(valueStr);
}

}  // namespace game
