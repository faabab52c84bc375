/*
 * Finds wings and their levels, and works out which level a wing has reached. The essence levels
 * set in a wing are summed in the player's data, and that sum is compared with the needs of the
 * wing's level rows. Release dates are checked against the game clock at each call, so the list of
 * wing ids can grow during a session.
 */
#include "tables/collection/WingTables.h"

#include "core/clock/KxTimer.h"
#include "core/enums/ItemType.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "playerdata/growth/WingUserData.h"

namespace game {

static const Table<WingSpecData> wings("Wing");
static const RowsBy wingIds(wings, &WingSpecData::wing_id);

static const Table<WingLevelSpecData> levels("WingLevel");
static const RowsBy wingLevels(levels, &WingLevelSpecData::wing_id, &WingLevelSpecData::level);

bool WingSpecData::IsShow() const { return open_date <= KxTimer::GetTime(); }

WingUserData& WingSpecData::GetWingUserData() const { return KxUserData::GetWing(wing_id); }

std::string WingLevelSpecData::OptionToString() const {
    const WingSpecData* wing = KxSpecData::GetWing(wing_id);
    if (!wing) return "";
    const auto orange = [](const std::string& text) {
        return "<color=orange>" + text + "</color>";
    };
    // The wing's option type picks the sentence, so type 7 uses the text "wing_stat_7", and both
    // values are passed to it.
    return ToLocalizedStringFormat(Format("wing_stat_{0}", wing->option_type),
                                   orange(Utils::GetNumberByKMBT(value1)), orange(ToText(value2)));
}

const WingSpecData* KxSpecData::GetWing(int wingId) { return wingIds.First(wingId); }

const std::vector<WingSpecData>& KxSpecData::GetWings() { return wings.All(); }

std::vector<int> KxSpecData::GetWingIdList() {
    RowList<WingSpecData> released;
    for (const WingSpecData& wing : wings.All()) {
        if (wing.IsShow()) released.push_back(&wing);
    }
    // Stable, so wings with the same order value keep their order in the table.
    std::ranges::stable_sort(released, {}, &WingSpecData::order);
    std::vector<int> ids;
    for (const WingSpecData* wing : released) ids.push_back(wing->wing_id);
    return ids;
}

const RowList<WingLevelSpecData>& KxSpecData::GetWingLevelList(int wingId) {
    return wingLevels.All(wingId);
}

const WingLevelSpecData* KxSpecData::GetWingLevelSpec(int wingId, int totalEssenceLevel) {
    const WingLevelSpecData* reached = nullptr;
    for (const WingLevelSpecData* level : wingLevels.All(wingId)) {
        // Rows must rise by need, as the search stops at the first one out of reach. With needs of
        // 0, 10 and 30, a sum of 25 gives the second row. The first row is taken whatever its
        // need.
        if (reached && totalEssenceLevel < level->need_essence_level) break;
        reached = level;
    }
    return reached;
}

const WingLevelSpecData* KxSpecData::GetWingLevel(int wingId) {
    const WingUserData* wing = KxUserData::Mine().Wing()._wingList.Find(wingId);
    // A wing missing from the player's list counts with a sum of 0, and so normally shows its
    // first level.
    return GetWingLevelSpec(wingId, wing ? wing->GetTotalEssenceLevel() : 0);
}

std::string KxSpecData::GetWingNameToString(int wingId) {
    return ToLocalizedString(Format("wing_{0}", wingId));
}

}  // namespace game
