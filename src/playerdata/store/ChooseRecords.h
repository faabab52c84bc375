#pragma once

#include <memory>

#include "engine/data/JsonValue.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/store/StoreSession.h"

namespace game {

// The player's rows as the service holds them; null where there is none.
struct CloudRows {
    JsonValue Public;
    JsonValue Save;
    JsonValue Arena;
};

// A column's text, also from a cell that names its type; "" for one that is missing.
std::string CellText(const JsonValue& cell);

struct ChosenRecords {
    std::unique_ptr<PlayerRecords> Records;  // null: there is a save, but no copy can be read
    Corrections Taken;
    bool IsNewUser = false;
    std::string UploadedGuild;  // as JSON
};

// Decides between the copies of the service and of the device. An operator's correction beats both;
// otherwise the device wins only with a later time. What loses or is damaged is kept aside.
ChosenRecords ChooseRecords(const CloudRows& rows);

}  // namespace game
