/*
 * Holds the skill tables with their indexes, and turns rows into numbers and localized texts.
 * While the skills load, CompleteSkills folds the numbered merge columns into arrays and resolves
 * the grade, and TakeDaggerSummonChance copies one value into the shared constants. The
 * descriptions all start from GetSkillDamage, so the shown main value carries the same rounding as
 * the computed one.
 */
#include "tables/hero/SkillTables.h"

#include <cmath>

#include "core/Constants.h"
#include "core/online/GameLogs.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Errors.h"
#include "engine/data/Table.h"
#include "playerdata/UserData.h"
#include "tables/RowText.h"

namespace game {

using RowText::Green;

constexpr int DaggerSummonSkill = 5;
constexpr int UnknownRuneBug = 23;

// The count decides whether a slot is used. A slot with skill 7 but an empty count becomes skill 0
// with count 0, while a written count of 0 keeps its skill number.
static void ListMergeNeeds(SkillSpecData& skill) {
    const int ids[] = {skill.need_skill_rno1, skill.need_skill_rno2, skill.need_skill_rno3,
                       skill.need_skill_rno4};
    const std::optional<int> counts[] = {skill.need_skill_cnt1, skill.need_skill_cnt2,
                                         skill.need_skill_cnt3, skill.need_skill_cnt4};
    for (std::size_t slot = 0; slot < std::size(ids); ++slot) {
        skill.need_skill_rno[slot] = counts[slot] ? ids[slot] : 0;
        skill.need_skill_cnt[slot] = counts[slot].value_or(0);
    }
}

static void CompleteSkills(std::vector<SkillSpecData>& rows) {
    std::ranges::for_each(rows, &ListMergeNeeds);
    for (SkillSpecData& skill : rows) {
        // The text must name a grade, or loading fails with the row's position counted from 1.
        // `_grade` is set here because the index by tab uses it.
        const std::optional<int> grade = NamesOf<eGrade>().Find(skill.grade);
        if (!grade) {
            throw DataError(Format("row {0}, column grade cannot be '{1}'",
                                   &skill - rows.data() + 1, skill.grade));
        }
        skill._grade = static_cast<eGrade>(*grade);
    }
}

static void TakeDaggerSummonChance() {
    // Reads through the table's own accessor, so the rows must already be in place when this runs.
    // Without the dagger row the shared constant keeps its former value.
    for (const SkillSpecData& skill : KxSpecData::GetSkills()) {
        if (skill.rNo == DaggerSummonSkill) Utils::Shared().DAGGER_SUMMON_PER = skill.value_2;
    }
}

static const Table<SkillSpecData> skills("Skill", &CompleteSkills, &TakeDaggerSummonChance);
static const RowsBy skillsOfTab(skills, &SkillSpecData::weapon_type, &SkillSpecData::_grade);
// The key is the grade as written in the table, and GetSkills lowers its argument first, so the
// column has to be in lower case to be found.
static const RowsBy skillsOfGrade(skills, &SkillSpecData::grade);

static const Table<SkillLevelUpSpecData> levelUps("SkillLevelUp");
static const RowsBy levelUpsOfGrade(levelUps, &SkillLevelUpSpecData::grade);

static const Table<SkillRuneSpecData> runes("SkillRune");
static const RowsBy runesOfSkill(runes, &SkillRuneSpecData::skill_id);

static const Table<EnhanceSkillSpecData> enhanceSkills("EnhanceSkill");
static const RowsBy enhanceGroups(enhanceSkills, &EnhanceSkillSpecData::group_id);

// The balance rests on exactly these roundings, by which 0.57 becomes 0.5699.
double SkillSpecData::GetSkillDamage(int level) const {
    // Level 1 gives `value_0` itself; growth counts from the level after it.
    const float value = value_0 + level_up_value * static_cast<float>(level - 1);
    // Digits past the fourth are cut, not rounded: for 0.57 the product lands just under 5700, so
    // 5699 remains.
    return std::trunc(RoundAway(value, 3) * 10000) / 10000;
}

// The main value arrives already formatted and coloured, which lets one localized text serve both
// a single level and a step between two.
static std::string Describe(const SkillSpecData& skill, const std::string& mainValue) {
    return ToLocalizedStringFormat(
        "skill_desc_" + ToText(skill.rNo), mainValue, Green(RoundAway(skill.value_1, 3)),
        Green(RoundAway(skill.value_2, 3)), Green(Utils::GetNumberByKMBT(skill.value_3)));
}

constexpr std::string_view FractionPattern = "0.####";

std::string SkillSpecData::GetSkillDesc(int level) const {
    const double value = GetSkillDamage(level);
    // Values below 1 are written with up to four decimals, as many as GetSkillDamage leaves, so
    // 0.5699 appears in full.
    return Describe(*this, Green(value < 1 ? FormatNumber(value, FractionPattern)
                                           : Utils::GetNumberByKMBT(value)));
}

std::string SkillSpecData::GetSkillAddLevelDesc(int level, int addLevel) const {
    const double now = GetSkillDamage(level);
    const double then = GetSkillDamage(addLevel);
    const auto write = [](double value) {
        return FormatNumber(value, value < 1 ? FractionPattern : "#,###");
    };
    auto texts = std::pair(write(now), write(then));
    // Whole numbers can hide a small step: 1.2 and 1.4 both read as 1. Equal texts are therefore
    // replaced by a pair written for the step.
    if (texts.first == texts.second) texts = Utils::GetStepByKMBT(now, then);
    // Only the current value goes through Green; the new one takes its colour from the yellow tag
    // around it.
    return Describe(*this, Format("{0}<color=yellow>→<size=25>{1}</size></color>",
                                  Green(texts.first), texts.second));
}

float SkillRuneSpecData::GetGradeValue(eGrade grade) const {
    // The overload for int casts whatever number it is given, so this check also keeps the array
    // index in range.
    if (grade < eGrade::c || grade > eGrade::ss) return 0;
    // The order must follow the enum from c to ss without gaps, because the distance from c is the
    // index: b is 1, ss is 4.
    const float values[] = {grade_c, grade_b, grade_a, grade_s, grade_ss};
    return values[static_cast<int>(grade) - static_cast<int>(eGrade::c)];
}

std::string EnhanceSkillSpecData::StatToString() const {
    const std::string effect =
        ToLocalizedStringFormat("enhance_skill_" + ToText(ability_type), Green(value_0),
                                Green(value_1), Green(value_2), Green(value_3));
    return "*" +
           ToLocalizedStringFormat("label_value", ToLocalizedString("need_attack_cnt_desc"),
                                   Green(attack_cnt)) +
           "\n" + effect;
}

namespace KxSpecData {

const SkillSpecData* GetSkill(int skillId) { return skills.At(skillId); }

const std::vector<SkillSpecData>& GetSkills() { return skills.All(); }

const RowList<SkillSpecData>& GetSkills(std::string_view grade) {
    return skillsOfGrade.All(ToLower(grade));
}

const RowList<SkillSpecData>& GetSkills(eSkillType skillType) {
    // The name of the enum value is matched against the column `weapon_type`, not `skill_type`.
    return skillsOfTab.All(ToName(skillType));
}

const SkillLevelUpSpecData* GetSkillLevelUp(std::string_view grade, int level) {
    // The rows carry no level column; the level is the position within the grade, so reordering
    // the table changes the costs.
    return levelUpsOfGrade.At(ToLower(grade), level);
}

const RowList<SkillRuneSpecData>& GetSkillRunes(int skillId) { return runesOfSkill.All(skillId); }

const SkillRuneSpecData* GetSkillRune(int runeId) {
    const SkillRuneSpecData* rune = runes.At(runeId);
    // Logging does not replace the result: the caller still gets null for an unknown rune and has
    // to check for it.
    if (!rune) Utils::BugLog(Format("스킬 룬 id 오류: {0}", runeId), UnknownRuneBug);
    return rune;
}

const RowList<EnhanceSkillSpecData>& GetEnhanceSkills(int groupId) {
    return enhanceGroups.All(groupId);
}

const EnhanceSkillSpecData* GetEnhanceSkill(int id) { return enhanceSkills.At(id); }

MasterInfo GetSkillMasterSSSInfo(const UserData& userData) {
    return MasterInfo::Of(GetOptionLists()._skillMasterSSSList,
                          userData._skills.GetSSSTotalLevel());
}

}  // namespace KxSpecData
}  // namespace game
