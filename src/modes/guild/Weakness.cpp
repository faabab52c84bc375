#include "modes/guild/Weakness.h"

#include <algorithm>

#include "core/rules/DungeonRules.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Numbers.h"
#include "tables/modes/DungeonTables.h"

namespace game {

double GetWeaknessPercent(const DungeonRewardSpecData& level) {
    const double factor = std::max(1.0, Utils::GetGuildDungeonTotalWeakDamageBonusMul());
    return Truncate<int>(factor * (level.weakness_value + 100)) - 100;
}

std::string GetWeaknessText(const DungeonRewardSpecData& level) {
    const double added = GetWeaknessPercent(level) - level.weakness_value;
    const Utils::EffectText text =
        Utils::GetAddPlusEffectValueToString(level.weakness_value, added, true);
    return Format(
        ToLocalizedString("weakness_type_" + std::string(ToName(level.weakness_type))),
        added > 0 ? text.Total + '%' + text.Breakdown : ToText(level.weakness_value) + '%');
}

}  // namespace game
