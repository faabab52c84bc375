/*
 * Keeps the costume rows and their level rows in static tables and answers lookups by id, weapon
 * type, arena skill and level through indexes over them. An index is built from its table, so the
 * table has to be declared first. The rows turn their own columns into localized texts. Release,
 * the text of the owning bonus and the sale price also depend on the clock, the hero's stats and
 * the player's discounts, so these results can change while the rows stay the same.
 */
#include "tables/collection/CostumeTables.h"

#include <cmath>

#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Text.h"
#include "engine/data/Table.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

static void DropUnnumbered(std::vector<CostumeSpecData>& rows) {
    std::erase_if(rows, [](const CostumeSpecData& row) { return row.rNo == 0; });
}

static const Table<CostumeSpecData> costumes("Costume", &DropUnnumbered);
static const RowsBy costumeIds(costumes, &CostumeSpecData::costume_id);
static const RowsBy weapons(costumes, &CostumeSpecData::weapon_type);

static const Table<CostumeLevelSpecData> levels("CostumeLevel");
// The second column puts the levels of a costume in order, which NearestLevel relies on when it
// takes a level for a position.
static const RowsBy costumeLevels(levels, &CostumeLevelSpecData::costume_id,
                                  &CostumeLevelSpecData::level);
static const RowsBy skillLevels(levels, &CostumeLevelSpecData::special_stat_type);

bool CostumeSpecData::IsShow() const { return open_date <= KxTimer::GetTime(); }

std::string CostumeSpecData::GetCostumeSkillName(bool isAddText) const {
    if (special_stat_type == 0) return ToLocalizedString("pvp_none_skill");
    const std::string name = ToLocalizedString(Format("costume_skill_name_{0}", special_stat_type));
    return isAddText ? ToLocalizedStringFormat("costume_pvp_skill_name", name) : name;
}

std::string CostumeSpecData::GetGradeText(bool isColor) const {
    // A grade of 0 or less is shown as grade 1, so the lowest key asked for is
    // costume_transcend_grade_1.
    const std::string key =
        Format("costume_transcend_grade_{0}", std::max(default_transcend_grade, 1));
    return ToLocalizedString(isColor ? key : key + "_none_color");
}

std::string CostumeSpecData::GetSpecialStatInfo() const {
    return ToLocalizedStringFormat(Format("new_special_stat_type_{0}", new_special_stat_type),
                                   new_special_stat_value, new_special_stat_value2);
}

std::string CostumeLevelSpecData::GetBasicOptionToString() const {
    if (basic_stat_type.empty()) return ToLocalizedString("no_effect");
    const Stat& hero = HeroView::GetStats();
    // The id alone decides which weapon's bonus applies: 999 takes the dagger bonus and 1000 the
    // bow bonus.
    const double bonus = costume_id < CostumeSpecData::FirstBowId
                             ? hero.add_dagger_costume_have_effect_per
                             : hero.add_bow_costume_have_effect_per;
    // Without a bonus the value is shown bare. With one, the total stands in the stat's text and
    // the breakdown follows it.
    if (bonus <= 0) return Stat::GetStatName(basic_stat_type, ToText(basic_stat_value), true);
    const Utils::EffectText text =
        Utils::GetAddPerEffectValueToString(basic_stat_value, bonus, true);
    return Stat::GetStatName(basic_stat_type, text.Total, true) + text.Breakdown;
}

// The kind of skill comes from the costume's row and the two values from this level, so a level
// whose costume_id has no costume gives an empty text.
std::string CostumeLevelSpecData::GetSkillOptionToString() const {
    const CostumeSpecData* costume = KxSpecData::GetCostume(costume_id);
    if (!costume || costume->special_stat_type == 0) return "";
    return ToLocalizedStringFormat(Format("costume_skill_desc_{0}", costume->special_stat_type),
                                   special_stat_value_01, special_stat_value_02);
}

double CostumeLevelSpecData::GetNeedMatCountForSale() const {
    const double discount = CostumeBonus(KxUserData::Mine(), eCostumeBonus::CostumeDiscount);
    // Without a discount the amount goes back as it stands, not rounded.
    if (discount == 0) return need_item_amount;
    // The discount is in percent and the result is rounded up: 15 on an amount of 250 gives 0.85 *
    // 250 = 212.5, so 213. Beyond 100 percent the factor stops at 0 and the price never turns
    // negative.
    return std::ceil(std::max(0.0, 1 + discount * -0.01) * need_item_amount);
}

const CostumeSpecData* KxSpecData::GetCostume(int costumeId) { return costumeIds.First(costumeId); }

const std::vector<CostumeSpecData>& KxSpecData::GetCostumeList() { return costumes.All(); }

RowList<CostumeSpecData> KxSpecData::GetCostumeList(eWeaponType type) {
    // This is a copy, so taking out the unreleased costumes leaves the index whole for later
    // calls, when more of them may be open.
    RowList<CostumeSpecData> released = weapons.All(type);
    std::erase_if(released, [](const CostumeSpecData* costume) { return !costume->IsShow(); });
    return released;
}

static const CostumeLevelSpecData* NearestLevel(const RowList<CostumeLevelSpecData>& rows,
                                                int level) {
    // Positions count from 1. With 5 rows, level 0 gives row 1 and level 9 gives row 5. Without
    // rows the position becomes 0, for which there is no row.
    return NthRow(rows, std::min(std::max(level, 1), static_cast<int>(rows.size())));
}

const CostumeLevelSpecData* KxSpecData::GetCostumeLevelInfo(int costumeId, int level) {
    return NearestLevel(costumeLevels.All(costumeId), level);
}

const CostumeLevelSpecData* KxSpecData::GetCostumeLevelInfoSpecialStat(int specialStatType,
                                                                       int level) {
    return NearestLevel(skillLevels.All(specialStatType), level);
}

int KxSpecData::GetCostumeLevelSpecCount(int costumeId) {
    return static_cast<int>(costumeLevels.All(costumeId).size());
}

CostumeTranscendPrice KxSpecData::GetNeedCostumeTranscendPriceInfo(int transcendGrade) {
    const std::vector<CostumeTranscendPrice>& prices =
        GetOptionLists()._transcendCostumePriceInfoList;
    // Grade 1 uses the first price, at index 0, so the last valid grade equals the size of the
    // list.
    if (transcendGrade < 1 || transcendGrade > std::ssize(prices)) return {};
    return prices[transcendGrade - 1];
}

}  // namespace game
