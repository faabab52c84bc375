#pragma once

#include <array>

#include "Prelude.h"
#include "playerdata/common/OwnedList.h"
#include "playerdata/common/PresetList.h"

namespace game {

enum class eEquipmentType : int;
struct EnhanceSkillSpecData;
struct EquipmentSpecData;

// One rolled option in one dice slot.
struct DiceStatsUserData {
    SAVED(DiceStatsUserData);
    FIELD(int, _id) = 0;
    FIELD(float, _value) = 0;
    FIELD(int, _isLock) = 0;
    FIELD(std::string, _stat);
};

struct EquipmentDicePreset {
    SAVED(EquipmentDicePreset);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _diceSlotIdx) = 0;
};

struct EquipEnhancePreset {
    SAVED(EquipEnhancePreset);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _enhanceSkillId) = 0;
};

// One kind of item. For its dice and enhance skills the active preset is that of our own player,
// also when the item is an opponent's.
struct EquipmentUserData {
    using DiceSet = std::vector<DiceStatsUserData>;

    SAVED(EquipmentUserData);
    FIELD(int, _equipId) = 0;
    FIELD(int, _level) = 0;  // 0: not owned
    FIELD(int, _cnt) = 0;    // spare copies
    FIELD(int, _overLevelUp) = 0;
    FIELD(DiceSet, _diceStats);
    FIELD(DiceSet, _diceStats2);
    FIELD(DiceSet, _diceStats3);
    FIELD(DiceSet, _diceStats4);
    FIELD(int, _diceSlot) = 0;  // of saves without presets
    FIELD(PresetList<EquipmentDicePreset>, _dicePresetList);
    FIELD(int, _enhanceSkillId) = 0;  // the last one rolled; a new preset starts with it
    FIELD(PresetList<EquipEnhancePreset>, _presetEnhanceSkillId);
    FIELD(std::vector<int>, _enhanceSkills);  // those unlocked

    EquipEnhancePreset& GetEquipEnhancePreset(int presetIdx = ActivePreset);
    EquipmentDicePreset& GetDicePreset(int presetIdx = ActivePreset);
    DiceSet& GetDiceStat(int presetIdx = ActivePreset);
    const EnhanceSkillSpecData* GetEnhanceSkillSpecData();
    const EquipmentSpecData* GetEquipmentSpecData() const;
};

// What is worn in one preset; 0 is an empty slot.
struct EquipmentEquipData {
    SAVED(EquipmentEquipData);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _eqDaggerId) = 0;
    FIELD(int, _eqBowId) = 0;
    FIELD(int, _eqRingId) = 0;
    FIELD(int, _eqNeckId) = 0;

    int* Slot(eEquipmentType type);  // null for a type that is not worn
    std::array<int, 4> GetEquipIdList() const {
        return {_eqDaggerId, _eqBowId, _eqRingId, _eqNeckId};
    }
};

struct EquipmentUserDatas {
    using List = OwnedList<EquipmentUserData, &EquipmentUserData::_equipId>;

    SAVED(EquipmentUserDatas);
    FIELD(List, _list);
    FIELD(PresetList<EquipmentEquipData>, _equipList);
    // Of saves without presets.
    FIELD(int, _eqDaggerId) = 0;
    FIELD(int, _eqBowId) = 0;
    FIELD(int, _eqRingId) = 0;
    FIELD(int, _eqNeckId) = 0;

    void Init(const UserDataEntity& owner);
    EquipmentUserData& GetEquipmentUserData(int equipId);

    // A new preset starts as a copy of the one that was asked for last.
    EquipmentEquipData& GetEquipPresetData(int presetIdx = ActivePreset);

    int _beforePresetIdx = 0;
    const UserDataEntity* _userDataEntity = nullptr;
};

namespace KxUserData {

// A negative count spends spare copies. Without an enhance skill, a new item rolls one.
void AddEquipment(int equipId, int count, bool isNoti = true, int enhanceSkillId = 0);

// Rolls an enhance skill for each preset of an owned item that has none.
void AddEnhanceBugEquip(int equipId);

void AddEquipList(const EquipmentUserData& equipment);
EquipmentUserDatas::List& GetEquipmentUserDatas();
EquipmentEquipData& GetEquipPresetData(int presetIdx = ActivePreset);

// Checks neither that the item is owned nor that it fits the slot.
void SetEquipmentUserData(eEquipmentType type, int equipId, int presetIdx = ActivePreset);
void SetPresetIdx(int presetIdx);

// The four stars of an SSS item keep their spare copies on the record of the first.
EquipmentUserData& GetEquipmentSssStar1(int equipId);
int GetEquipmentSssCnt(int equipId);

bool HaveEquipmentSSSStar(int star);
bool HaveEquipmentSS4Star();

}  // namespace KxUserData
}  // namespace game
