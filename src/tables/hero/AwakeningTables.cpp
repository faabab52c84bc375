/*
 * Gives access to the awakening steps, the crystals with their level prices, and the altars.
 * Steps, crystals and prices are fetched by row number, while altar rows are grouped by their key
 * and found by level within it. The stat values are worked out here from the rows, and the altar
 * text also takes in the player's costume bonus.
 */
#include "tables/hero/AwakeningTables.h"

#include "core/text/NumberText.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "stats/Stat.h"
#include "tables/RowText.h"

namespace game {

static const Table<AwakeningSpecData> awakenings("Awakening");
static const Table<AwakeningCrystalSpecData> crystals("AwakeningCrystal");
static const Table<AwakeningCrystalLevelSpecData> crystalLevels("AwakeningCrystalLevel");

static const Table<AltarOfDeitySpecData> altarLevels("AltarOfDeity");
static const RowsBy altars(altarLevels, &AltarOfDeitySpecData::altar_key,
                           &AltarOfDeitySpecData::level);

double AwakeningCrystalSpecData::GetStatValue(int level) const {
    // The base value belongs to level 1. With a value of 5 and a rise of 2, level 3 gives 9; level
    // 0 has to be set apart, or it would give 3 instead of nothing.
    return level == 0 ? 0 : crystal_stat_value + crystal_stat_up_value * (level - 1);
}

std::string AltarOfDeitySpecData::GetOptionToString() const {
    const double bonus = CostumeBonus(KxUserData::Mine(), eCostumeBonus::Altars);
    if (bonus <= 0) return Stat::GetStatName(stat_type_01, stat_value_01);
    // The total already includes the bonus, and the breakdown is appended after it.
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(stat_value_01, bonus, true);
    return Stat::GetStatName(stat_type_01, text.Total, true) + text.Breakdown;
}

namespace KxSpecData {

const AwakeningSpecData* GetAwakening(int id) { return awakenings.At(id); }

// Row numbers start at 1, so the count is also the number of the last row.
const AwakeningSpecData* GetLastAwakening() { return awakenings.At(awakenings.Count()); }

const AwakeningCrystalSpecData* GetAwakeningCrystal(int id) { return crystals.At(id); }

const std::vector<AwakeningCrystalSpecData>& GetAwakeningCrystals() { return crystals.All(); }

const AwakeningCrystalLevelSpecData* GetAwakeningCrystalLevel(int level) {
    return crystalLevels.At(level);
}

const AltarOfDeitySpecData* GetAltar(std::string_view key, int level) {
    return altars.At(key, level);
}

int GetAltarMaxLevel(std::string_view altarKey) {
    // Right as long as an altar has one row for each level from 1 up.
    return static_cast<int>(altars.All(altarKey).size());
}

const RowList<AltarOfDeitySpecData>& GetAltarList(std::string_view key) { return altars.All(key); }

std::vector<std::string> GetAltarKeyList(eAltarOfDeity type) {
    std::vector<std::string> keys;
    for (const AltarOfDeitySpecData& row : altarLevels.All()) {
        // An altar has a row for each level, so its key comes up repeatedly but is listed once.
        if (std::ranges::find(keys, row.altar_key) != keys.end()) continue;
        const AltarOfDeitySpecData* first = altars.First(row.altar_key);
        // The first row of a key decides the type for the whole altar.
        if (first && first->altar_type == type) keys.push_back(row.altar_key);
    }
    return keys;
}

}  // namespace KxSpecData
}  // namespace game
