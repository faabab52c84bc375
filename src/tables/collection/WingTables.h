#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "engine/base/DateTime.h"
#include "engine/data/RowList.h"

namespace game {

struct WingUserData;

// A row of the table "Wing".
struct WingSpecData {
    DESCRIBE(WingSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, wing_id) = 0;
    FIELD(int, option_type) = 0;  // the kind of stat that its levels give
    FIELD(std::string, equip_essence_type);
    FIELD(int, essence_slot_count) = 0;
    FIELD(std::string, purchase_item_type);
    FIELD(int, need_item_amount) = 0;
    FIELD(int, unlock_stage_num) = 0;
    FIELD(int, event_id) = 0;
    FIELD(std::string, event_guide_key);
    FIELD(int, order) = 0;
    FIELD(DateTime, open_date, eRule::Lenient){};

    bool IsShow() const;                    // it has been released
    WingUserData& GetWingUserData() const;  // of whoever is signed in now
};

// A row of the table "WingLevel". A wing rises with the levels of the essences that are set in it.
struct WingLevelSpecData {
    DESCRIBE(WingLevelSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, wing_id) = 0;
    FIELD(int, level) = 0;
    FIELD(int, need_essence_level) = 0;
    FIELD(double, value1) = 0;
    FIELD(double, value2) = 0;

    std::string OptionToString() const;
};

namespace KxSpecData {

const WingSpecData* GetWing(int wingId);
const std::vector<WingSpecData>& GetWings();
std::vector<int> GetWingIdList();  // those released by now, in the order of display

const RowList<WingLevelSpecData>& GetWingLevelList(int wingId);

// The level reached with a sum of essence levels, at least the first; null without rows.
const WingLevelSpecData* GetWingLevelSpec(int wingId, int totalEssenceLevel);
const WingLevelSpecData* GetWingLevel(int wingId);  // of the player's own wing

std::string GetWingNameToString(int wingId);

}  // namespace KxSpecData
}  // namespace game
