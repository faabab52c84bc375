/*
 * Looks up equipment, its stats, its upgrade costs and its special options, and works out the
 * values and texts shown for them. Grades arrive as text and pass through one strict name search
 * wherever they choose a group of items or a cost column, so both treat unknown names alike. Stats
 * grow in a straight line from level or star 1, and bonuses from wings or hero stats are put on
 * top. The option table is checked as a whole, because its lookup relies on ranges of ids that do
 * not overlap.
 */
#include "tables/hero/EquipmentTables.h"

#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/data/Table.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/RowText.h"
#include "tables/UniqueRows.h"
#include "tables/collection/WingTables.h"

namespace game {

// The stars of an item have consecutive ids, and an option row names only the first of them.
constexpr int StarsOfAnItem = 4;

static void DemandOneOptionAnItem(std::vector<EquipmentUniqueOptionSpecData>& rows) {
    for (auto row = rows.begin(); row != rows.end(); ++row) {
        const auto overlaps = [&](const EquipmentUniqueOptionSpecData& earlier) {
            // Two starting ids must lie at least four apart: 101 and 103 clash, 101 and 105 do
            // not. The subtraction is done in 64 bits so that ids far apart cannot overflow.
            return std::abs(std::int64_t{earlier.equipment_id} - row->equipment_id) < StarsOfAnItem;
        };
        if (std::any_of(rows.begin(), row, overlaps))
            RefuseFrom(rows, row, "column equipment_id overlaps an earlier row");
    }
}

// Letter case counts, and there is no equipment beyond sss.
static std::optional<eGrade> FindGrade(std::string_view name) {
    const std::optional<int> grade = NamesOf<eGrade>().Find(name, false);
    // The comparison relies on the order of eGrade. It also keeps the result within the seven
    // stone columns that GetNeedEquipStone indexes.
    if (!grade || static_cast<eGrade>(*grade) > eGrade::sss) return std::nullopt;
    return static_cast<eGrade>(*grade);
}

static const Table<EquipmentSpecData> equipments("Equipment");
static const RowsBy kinds(equipments, &EquipmentSpecData::equipment_type);
static const RowsBy gradesAndStars(equipments, [](const EquipmentSpecData& row) {
    // A row with an unknown grade is filed under an empty grade, where a search by a real grade
    // does not find it.
    return std::pair(FindGrade(row.grade), row.star);
});

static const Table<EquipmentStatSpecData> stats("EquipmentStat");

static const Table<EquipmentLevelUpSpecData> levelUps("EquipmentLevelUp");
static const RowsBy levelUpsOfStar(levelUps, &EquipmentLevelUpSpecData::star);

static const Table<EquipmentOverLevelSpecData> overLevels("EquipmentOverLevel");
static const RowsBy overLevelsOfGrade(overLevels, &EquipmentOverLevelSpecData::grade);

static const Table<EquipmentMaterialSSSSpecData> materials("EquipmentMaterialSSS");
static const RowsBy materialsOfItem(materials, &EquipmentMaterialSSSSpecData::equipment_id);

static const Table<EquipmentUniqueOptionSpecData> uniqueOptions("EquipmentUniqueOption",
                                                                &DemandOneOptionAnItem);

static const Table<DiceOptionSpecData> diceOptions("DiceOption");
static const RowsBy diceGroups(diceOptions, &DiceOptionSpecData::dice_option_id);

eEquipmentType EquipmentSpecData::GetEquipmentType() const {
    const std::optional<int> kind = NamesOf<eEquipmentType>().Find(equipment_type, false);
    // An unknown name gives the kind with the value 0, so the result alone does not show that the
    // search failed.
    return static_cast<eEquipmentType>(kind.value_or(0));
}

double EquipmentStatSpecData::GetStatValue(int level) const {
    // Level 1 gives the bare value: with 100 and a rise of 10, level 5 gives 140.
    return equip_stat_value_01 + equip_stat_up_value_01 * (level - 1);
}

Stat EquipmentStatSpecData::GetEquipStats(int level, double multiply) const {
    Stat stat;
    // The test is on the base value, so a row with a base of 0 gives an empty Stat even if it has
    // a rise per level.
    if (equip_stat_value_01 != 0) {
        stat.SetAddValueByKey(equip_stat_type_01,
                              GetStatValue(level) * (multiply != 0 ? multiply : 1));
    }
    return stat;
}

// The percentage by which the hero's wings raise this stat of this kind of item.
static double WingBonus(std::string_view stat, std::string_view equipType) {
    // Each entry ties a stat and a kind of item to the option type of the wing that raises it; a
    // dagger's attack damage, for example, looks for a wing of type 8. Pairs not listed here get
    // no bonus.
    static constexpr struct {
        std::string_view StatKey, Kind;
        int OptionType;
    } Options[] = {{"hp", "ring", 7},
                   {"attack_damage", "dagger", 8},
                   {"attack_damage", "bow", 9},
                   {"hp", "necklace", 10}};
    for (const auto& option : Options) {
        if (option.StatKey != stat || option.Kind != equipType) continue;
        // Without such a wing the search runs on and ends in a bonus of 0.
        if (const auto* wing = HeroView::GetWingLevelSpecData(option.OptionType))
            return wing->value1;
    }
    return 0;
}

std::string EquipmentStatSpecData::ToStringEquipStats(int level, std::string_view equipType) const {
    const double value = GetStatValue(level);
    const double bonus = WingBonus(equip_stat_type_01, equipType);
    if (bonus == 0) return Stat::GetStatName(equip_stat_type_01, value);
    const Utils::EffectText text = Utils::GetAddPerEffectValueToString(value, bonus, true);
    return Stat::GetStatName(equip_stat_type_01, text.Total, true) + text.Breakdown;
}

double EquipmentLevelUpSpecData::GetNeedEquipStone(std::string_view grade) const {
    // Must stay in the order of eGrade from D to SSS, since the grade's number is the index.
    const double stones[] = {need_eq_stone_D, need_eq_stone_C,  need_eq_stone_B,  need_eq_stone_A,
                             need_eq_stone_S, need_eq_stone_SS, need_eq_stone_SSS};
    const std::optional<eGrade> column = FindGrade(grade);
    // An unknown grade costs 0, which differs from the -1 that GetEquipmentLevelUpNeedCnt returns
    // for a level without a step.
    return column ? stones[static_cast<int>(*column)] : 0;
}

double EquipmentUniqueOptionSpecData::GetStatValue(int star, const Stat& heroStats,
                                                   bool isBasicValue) const {
    // Star 1 gives the bare value. With 10 and a rise of 5, star 3 gives 20, and a hero bonus of
    // 50 percent makes that 30.
    const double basic = unique_option_vlaue + unique_option_vlaue_up * (star - 1);
    return isBasicValue ? basic : basic * (heroStats.add_equipment_unique_option_per * 0.01 + 1);
}

std::string EquipmentUniqueOptionSpecData::ToStringInfo(int star, const Stat& heroStats) const {
    const double bonus = heroStats.add_equipment_unique_option_per;
    const Utils::EffectText text =
        Utils::GetAddPerEffectValueToString(GetStatValue(star, heroStats, true), bonus, true);
    return ToLocalizedStringFormat("EquipmentUniqueOption_" + ToText(rNo), text.Total) +
           (bonus > 0 ? text.Breakdown : "");
}

namespace KxSpecData {

const EquipmentSpecData* GetEquipment(int id) { return equipments.At(id); }

const std::vector<EquipmentSpecData>& GetEquipments() { return equipments.All(); }

const RowList<EquipmentSpecData>& GetEquipments(eEquipmentType equipmentType) {
    return kinds.All(ToName(equipmentType));
}

const RowList<EquipmentSpecData>& GetEquipments(eGrade grade, int star) {
    return gradesAndStars.All({grade, star});
}

const RowList<EquipmentSpecData>& GetEquipments(std::string_view grade, int star) {
    // An unknown name is replaced by a grade beyond sss, under which no row is filed, so the
    // result is empty. Searching with the empty grade instead would return the rows whose own
    // grade is unknown.
    return GetEquipments(FindGrade(grade).value_or(eGrade::sss_1), star);
}

const EquipmentStatSpecData* GetEquipmentStat(int id) { return stats.At(id); }

const EquipmentUniqueOptionSpecData* GetEquipmentUniqueOption(int id) {
    for (const EquipmentUniqueOptionSpecData& row : uniqueOptions.All()) {
        // Turns the id into a star: for a row starting at 101, id 103 is star 3, while 105 would
        // be star 5 and belongs to another row. As the ranges do not overlap, the first match is
        // the only one.
        const std::int64_t star = std::int64_t{id} - row.equipment_id + 1;
        if (star >= 1 && star <= StarsOfAnItem) return &row;
    }
    return nullptr;
}

const EquipmentMaterialSSSSpecData* GetEquipmentMaterialSSS(int equipId) {
    return materialsOfItem.First(equipId);
}

// The last row of a star is its highest level, and no step.
double GetEquipmentLevelUpNeedCnt(int star, int level, std::string_view grade) {
    const auto& steps = levelUpsOfStar.All(star);
    // With 10 rows, levels 1 to 9 have a price and level 10 gives -1, as does a star without rows.
    if (level < 1 || level >= std::ssize(steps)) return -1;
    return NthRow(steps, level)->GetNeedEquipStone(grade);
}

const EquipmentOverLevelSpecData* GetEquipmentOverLevel(std::string_view grade, int level,
                                                        int star) {
    return FirstRow(overLevelsOfGrade.All(grade), [&](const auto& row) {
        // The level must match exactly, but the star is a minimum: an item of star 3 may also use
        // a row that needs star 2.
        return row.equip_current_level == level && row.need_star <= star;
    });
}

const EquipmentOverLevelSpecData* GetEquipmentOverLevelNextLevel(std::string_view grade, int level,
                                                                 int star) {
    return FirstRow(overLevelsOfGrade.All(grade), [&](const auto& row) {
        // Takes the first fitting row, which is the nearest higher level only while the rows of a
        // grade are listed by rising level.
        return row.equip_current_level > level && row.need_star <= star;
    });
}

// Takes the number of a single row, unlike the overload below, whose id names a group of rows.
const DiceOptionSpecData* GetDiceOption(int diceId) { return diceOptions.At(diceId); }

const DiceOptionSpecData* GetDiceOption(int diceOptionId, std::string_view grade,
                                        std::string_view statKey) {
    // The group, the grade and the stat together pick the row. Grade and stat are compared as
    // exact text here, without FindGrade.
    return FirstRow(diceGroups.All(diceOptionId),
                    [&](const auto& row) { return row.grade == grade && row.stat == statKey; });
}

const RowList<DiceOptionSpecData>& GetDiceOptions(int diceOptionId) {
    return diceGroups.All(diceOptionId);
}

}  // namespace KxSpecData
}  // namespace game
