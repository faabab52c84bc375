#include "playerdata/KeyValueUserData.h"

#include "engine/data/Json.h"

namespace game {

RECORD(KeyValueUserData);
RECORD(KeyValueUserDatas);

static int FirstValue(int defaultValueInt) { return defaultValueInt == -1 ? 0 : defaultValueInt; }

KeyValueUserData& KeyValueUserDatas::GetKeyValueUserData(std::string_view key, int defaultValueInt) {
    if (KeyValueUserData* entry = _list.Find(key)) return *entry;
    KeyValueUserData& added = _list.Get(key);
    added.valueInt = FirstValue(defaultValueInt);
    return added;
}

const KeyValueUserData& UserDataEntity::GetKeyValue(std::string_view key, int defaultValueInt) const {
    if (IsMine()) return KeyValues().GetKeyValueUserData(key, defaultValueInt);
    if (const KeyValueUserData* entry = KeyValues()._list.Find(key)) return *entry;
    static KeyValueUserData absent;
    absent.valueInt = FirstValue(defaultValueInt);
    return absent;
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
