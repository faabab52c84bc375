#include "growth/skills/SkillActions.h"

#include "core/KxEventHandler.h"
#include "core/enums/ShopEnums.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/SkillUserData.h"
#include "playerdata/progress/MissionUserData.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/guide/GuideTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

int GetSkillLevel(const SkillSpecData& row) {
    const SkillUserData* owned = KxUserData::Mine().Skills()._list.Find(row.rNo);
    return owned ? owned->_level : 0;
}

bool IsSkillEquipped(const SkillSpecData& row) {
    return std::ranges::count(KxUserData::Mine().GetEquipSkills(row.weapon_type), row.rNo) > 0;
}

const SkillSpecData* GetSkillInSlot(std::string_view skillType, int slotIdx) {
    const std::vector<int>& slots = KxUserData::Mine().GetEquipSkills(skillType);
    return slotIdx < std::ssize(slots) ? KxSpecData::GetSkill(slots[slotIdx]) : nullptr;
}

// 0 when there is no next level.
static int CopiesForLevelAfter(const SkillSpecData& row, int level) {
    if (level == 0 || level >= KxSpecData::GetOptionValue("skill_max_level_grade_" + row.grade))
        return 0;
    const SkillLevelUpSpecData* step = KxSpecData::GetSkillLevelUp(row.grade, level);
    return step ? step->need_count : 0;
}

static int CopiesForNextLevel(const SkillSpecData& row) {
    return CopiesForLevelAfter(row, GetSkillLevel(row));
}

SkillForecast ForeseeSkillLevels(const SkillSpecData& row, int addedCopies) {
    int start = GetSkillLevel(row);
    int copies = addedCopies + static_cast<int>(Wallet::Count(eItemType::skill, row.rNo));
    if (start == 0) {
        start = KxSpecData::GetOptionInt("skill_start_level_grade_" + row.grade, 1);
        --copies;
    }
    for (int level = start;; ++level) {
        const int need = CopiesForLevelAfter(row, level);
        if (need == 0 || copies < need) return {start, level, copies, need};
        copies -= need;
    }
}

std::string_view LevelUpSkill::Obstacle() const {
    if (GetSkillLevel(_row) == 0) return "skill_not_owned_desc";
    return CopiesForNextLevel(_row) > 0 ? "" : "max_level";
}

std::vector<Price> LevelUpSkill::Prices() const {
    return {{eItemType::skill, static_cast<double>(CopiesForNextLevel(_row)), _row.rNo}};
}

void LevelUpSkill::Do() {
    ++KxUserData::Mine().GetSkill(_row.rNo)._level;
    KxUserData::AddQuestValue(eQuestCondiType::LevelUpSkill, 1);
}

EquipSkill::EquipSkill(const SkillSpecData& row, int slot) : _row(row), _slot(slot) {
    if (slot != -1) return;
    for (_slot = 1; GetSkillInSlot(row.weapon_type, _slot - 1);) ++_slot;
}

std::string_view EquipSkill::Obstacle() const {
    if (GetSkillLevel(_row) == 0) return "skill_not_owned_desc";
    return _slot > Utils::GetMaxSkillSlot() ? NoFreeSlot : "";
}

static void TellOfSlots() {
    KxEventHandler::CallEquipSkillRefresh();
    KxEventHandler::CallSkillStatsRefresh();
}

void EquipSkill::Do() {
    KxUserData::SetEquipSkills(_row.weapon_type, _slot, _row.rNo);
    KxUserData::AddMission(eMissionCondition::skill_equip, 1);
    TellOfSlots();
}

void UnEquipSkill(const SkillSpecData& row) {
    KxUserData::SetSkillUnEquip(row.weapon_type, row.rNo);
    KxUserData::SaveData();
    TellOfSlots();
}

static std::string DotPath(const SkillSpecData& row, std::string_view name) {
    return Format("tab_skill/subtab_{0}/cell_{1}{2}", row.weapon_type, name, row.rNo);
}

static void CheckLevelUpDots(int) {
    for (const SkillSpecData& row : KxSpecData::GetSkills())
        KxNoti::Set(DotPath(row, "level_up"), LevelUpSkill(row).IsAllowed());
}

static void LightNewDot(int skillId) {
    if (const SkillSpecData* row = KxSpecData::GetSkill(skillId))
        KxNoti::SetNoti(DotPath(*row, "new"));
}

static const bool haveRules =
    KxNoti::AddRule(eNoti::SkillAddNoti, &CheckLevelUpDots, {.Currencies = {eItemType::skill}}) &&
    KxNoti::AddRule(eNoti::SkillNewNoti, &LightNewDot, {.TellsNew = true});

}  // namespace game
