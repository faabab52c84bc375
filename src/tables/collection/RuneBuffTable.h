#pragma once

#include <cstdint>
#include <string>

#include "Prelude.h"
#include "core/enums/ItemType.h"
#include "engine/data/Enum.h"
#include "engine/data/RowList.h"
#include "tables/OptionLists.h"

namespace game {

ENUM(eRuneBuffType, none, rune1, rune2, rune3, rune4, rune5, core);

// A row of the table "RuneBuff": a level of a guild rune, and the upgrade that leads to it.
struct RuneBuffSpecData {
    DESCRIBE(RuneBuffSpecData);
    FIELD(eRuneBuffType, rune_type, eRule::Exact){};
    FIELD(int, rune_level, eRule::Lenient) = 0;
    FIELD(std::string, stat_type);
    FIELD(double, stat_value, eRule::Lenient) = 0;
    FIELD(eItemType, need_item_type, eRule::Exact){};
    FIELD(double, need_item_count, eRule::Lenient) = 0;
    FIELD(std::uint8_t, upgrade_prob, eRule::Lenient) = 0;  // in percent

    std::string GetName() const;
};

namespace KxSpecData {

const RowList<RuneBuffSpecData>& GetRuneBuffList(eRuneBuffType runeType);  // by level
const RuneBuffSpecData* GetRuneBuff(eRuneBuffType runeType, int level);

// For the core rune at this level, less the discount of our player's costumes; both -1 at the end.
CoreRuneMergeInfo GetNextCoreRuneMergeInfo(int level);

}  // namespace KxSpecData
}  // namespace game
