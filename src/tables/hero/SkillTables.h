#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "core/enums/GearEnums.h"
#include "core/enums/Grade.h"
#include "core/enums/ItemType.h"
#include "engine/data/RowList.h"
#include "tables/OptionLists.h"

namespace game {

struct UserData;

// A row of the table "Skill". Row N is skill N.
struct SkillSpecData {
    DESCRIBE(SkillSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, weapon_type);  // the tab: "dagger", "bow" or "passive"
    FIELD(std::string, skill_type);   // "active", "buff" or "passive"
    FIELD(std::string, grade);
    FIELD(float, cooltime) = 0;
    FIELD(float, level_up_value) = 0;
    FIELD(float, value_0) = 0;
    FIELD(float, value_1) = 0;
    FIELD(float, value_2) = 0;
    FIELD(float, value_3) = 0;
    FIELD(std::vector<double>, all_ss_stats_value);  // with n runes of grade ss, entry n - 2 holds
    FIELD(int, need_skill_rno1) = 0;
    FIELD(int, need_skill_rno2) = 0;
    FIELD(int, need_skill_rno3) = 0;
    FIELD(int, need_skill_rno4) = 0;
    FIELD(std::optional<int>, need_skill_cnt1);
    FIELD(std::optional<int>, need_skill_cnt2);
    FIELD(std::optional<int>, need_skill_cnt3);
    FIELD(std::optional<int>, need_skill_cnt4);
    FIELD(eItemType, need_item_type){};
    FIELD(int, need_item_cnt) = 0;

    // What the merge consumes, from the numbered columns; skill 0 is an empty slot.
    std::array<int, 4> need_skill_rno{};
    std::array<int, 4> need_skill_cnt{};
    eGrade _grade{};

    double GetSkillDamage(int level) const;  // the main value
    std::string GetSkillDesc(int level) const;
    std::string GetSkillAddLevelDesc(int level,
                                     int addLevel) const;  // `addLevel` is the level after
};

// A row of the table "SkillLevelUp". The N-th row of a grade is level N.
struct SkillLevelUpSpecData {
    DESCRIBE(SkillLevelUpSpecData);
    FIELD(std::string, grade);
    FIELD(int, need_count) = 0;  // copies for the next level; 0 at the last
};

// A row of the table "SkillRune": an option that a skill can roll. Row N is rune N.
struct SkillRuneSpecData {
    DESCRIBE(SkillRuneSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, skill_id) = 0;
    FIELD(int, enchancement_type) = 0;
    FIELD(std::string, stat_name);
    FIELD(float, grade_c) = 0;
    FIELD(float, grade_b) = 0;
    FIELD(float, grade_a) = 0;
    FIELD(float, grade_s) = 0;
    FIELD(float, grade_ss) = 0;

    float GetGradeValue(eGrade grade) const;  // 0 outside c to ss
    float GetGradeValue(int grade) const { return GetGradeValue(static_cast<eGrade>(grade)); }
};

// A row of the table "EnhanceSkill": an enhanced attack that a weapon grants.
struct EnhanceSkillSpecData {
    DESCRIBE(EnhanceSkillSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, group_id) = 0;
    FIELD(int, ability_type) = 0;
    FIELD(std::string, equipment_type);
    FIELD(int, attack_cnt) = 0;
    FIELD(float, value_0) = 0;
    FIELD(float, value_1) = 0;
    FIELD(float, value_2) = 0;
    FIELD(float, value_3) = 0;

    std::string StatToString() const;
};

namespace KxSpecData {

const SkillSpecData* GetSkill(int skillId);
const RowList<SkillSpecData>& GetSkills(std::string_view grade);  // in any letter case
const RowList<SkillSpecData>& GetSkills(eSkillType skillType);    // by grade
const std::vector<SkillSpecData>& GetSkills();
const SkillLevelUpSpecData* GetSkillLevelUp(std::string_view grade, int level);

const RowList<SkillRuneSpecData>& GetSkillRunes(int skillId);
const SkillRuneSpecData* GetSkillRune(int runeId);  // an unknown rune is logged

const RowList<EnhanceSkillSpecData>& GetEnhanceSkills(int groupId);
const EnhanceSkillSpecData* GetEnhanceSkill(int id);

MasterInfo GetSkillMasterSSSInfo(const UserData& userData);

}  // namespace KxSpecData
}  // namespace game
