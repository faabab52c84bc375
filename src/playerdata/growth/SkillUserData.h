#pragma once

#include "Prelude.h"
#include "engine/data/RecordList.h"
#include "playerdata/common/PresetList.h"

namespace game {

enum class eSkillType : int;
struct Price;
struct SkillRuneSpecData;
struct SkillSpecData;

struct SkillRuneUserData {
    SAVED(SkillRuneUserData);
    FIELD(int, _runeId) = 0;
    FIELD(int, _grade) = 0;  // 1 (c) to 5 (ss)
    FIELD(int, _isLock) = 0;

    const SkillRuneSpecData* GetSkillRuneSpecData() const;
    float GetRuneValue(int grade = -1) const;  // -1: of its own grade
};

struct SkillRunePreset {
    SAVED(SkillRunePreset);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _skillRuneSlotIdx) = 0;
};

// One skill. For its runes the active preset is that of our own player, also when the skill is an
// opponent's.
struct SkillUserData {
    using RuneSet = std::vector<SkillRuneUserData>;

    SAVED(SkillUserData);
    FIELD(int, _skillId) = 0;
    FIELD(int, _level) = 0;         // 0: not owned
    FIELD(int, _cnt) = 0;           // spare copies
    FIELD(int, _skillRuneIdx) = 0;  // of saves without presets
    FIELD(PresetList<SkillRunePreset>, _skillRunePreset);
    FIELD(RuneSet, _skillRune);
    FIELD(RuneSet, _skillRune2);
    FIELD(RuneSet, _skillRune3);
    FIELD(RuneSet, _skillRune4);

    SkillRunePreset& GetSkillRunePreset(int presetIdx = ActivePreset);
    int GetSkillRuneIdx(int presetIdx = ActivePreset);
    RuneSet& GetSkillRuneList();
    SkillRuneUserData* GetSkillRuneUserData(int runeId);
};

// The skill in each slot of one type; 0 is an empty slot.
struct SkillEquipList {
    SAVED(SkillEquipList);
    FIELD(std::vector<int>, _slot);
};

struct SkillPresetList {
    SAVED(SkillPresetList);
    FIELD(int, _presetIdx) = 0;
    FIELD(std::vector<SkillEquipList>, _equipSkills);  // by `eSkillType`
};

struct SkillUserDatas {
    using List = RecordList<SkillUserData, &SkillUserData::_skillId>;

    SAVED(SkillUserDatas);
    FIELD(List, _list);
    FIELD(PresetList<SkillPresetList>, _equipPresets);
    // Of saves without presets.
    FIELD(int, _curSlotId) = 0;
    FIELD(std::vector<SkillEquipList>, _equip);
    FIELD(std::vector<SkillEquipList>, _equip2);
    FIELD(std::vector<SkillEquipList>, _equip3);

    void Init(const UserDataEntity& owner) { _userDataEntity = &owner; }
    SkillUserData& GetSkill(int skillId) { return _list.Get(skillId); }
    int GetSSSTotalLevel() const;

    // Always holds a list for each of the three types.
    std::vector<SkillEquipList>& GetSkillEquipLists(int presetIdx = ActivePreset);
    bool IsEmptyPreset(int preset) const;

    const UserDataEntity* _userDataEntity = nullptr;
};

namespace KxUserData {

void AddSkill(int skillId, int count);  // a negative count spends spare copies

// In the active preset. Slots count from 1, and -1 is the first free one.
bool SetEquipSkills(std::string_view skillType, int slot, int skillId);
void SetSkillUnEquip(std::string_view skillType, int skillId);

std::vector<int> GetEquipSkills(int presetIdx = ActivePreset);  // all types, one after the other
std::vector<int>& GetEquipSkills(eSkillType type, int presetIdx = ActivePreset);

bool HaveSssSkillLevel(int level);  // a skill of any grade counts

// What making copies of an SSS skill takes. Of the skills it takes spare copies, and they must have
// reached `SssMergeLevel`.
constexpr int SssMergeLevel = 50;
std::vector<Price> GetsssSkillRecipe(const SkillSpecData& skill, int mergeCount);
bool CanServeInMerge(const Price& ingredient);
bool CansssSkillMerge(const SkillSpecData& skill, int mergeCount);
int GetsssSkillMaxMergeCount(const SkillSpecData& skill);

}  // namespace KxUserData
}  // namespace game
