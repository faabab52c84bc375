#pragma once

#include <string>
#include <string_view>

#include "Prelude.h"
#include "engine/data/RecordList.h"
#include "playerdata/KxUserData.h"

namespace game {

// A setting or flag that travels with the account.
struct KeyValueUserData {
    SAVED(KeyValueUserData);
    FIELD(std::string, key){};
    FIELD(int, valueInt) = 0;
    FIELD(std::string, valueStr){};
};

struct KeyValueUserDatas {
    using List = RecordList<KeyValueUserData, &KeyValueUserData::key>;

    SAVED(KeyValueUserDatas);
    FIELD(List, _list);

    // Adds the entry when there is none. The default -1 stands for 0.
    KeyValueUserData& GetKeyValueUserData(std::string_view key, int defaultValueInt = -1);
};

namespace KxUserData {

// Asking for a key creates it, with the default.
KeyValueUserData& GetKeyValue(std::string_view key, int defaultValueInt = -1);
void SetKeyValue(std::string_view key, int valueInt);
void SetKeyValue(std::string_view key, std::string valueStr);

}  // namespace KxUserData
}  // namespace game
