#pragma once

#include "Prelude.h"
#include "playerdata/common/OwnedList.h"
#include "playerdata/common/PresetList.h"

namespace game {

enum class eMasteryType : int;
struct MasterySpecData;

// One node of the mastery tree.
struct MasteryUserData {
    SAVED(MasteryUserData);
    FIELD(int, _id) = 0;
    FIELD(int, _level) = 0;

    const MasterySpecData* GetMasterySpecData() const;
    bool IsMaxLevel() const;
    float GetStatValue(int level = -1) const;  // -1: at its own level
};

using MasteryList = OwnedList<MasteryUserData, &MasteryUserData::_id>;

// The tree of one preset, with the points that are still free in it.
struct MasteryPresetData {
    SAVED(MasteryPresetData);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _point) = 0;
    FIELD(MasteryList, _list);

    MasteryUserData& GetMasteryUserData(int id) { return _list.Get(id); }
};

struct MasteryRefund {
    int Points = 0;
    int Levels = 0;
};

// Points are earned for all presets at once, and spent in each on its own.
struct MasteryUserDatas {
    SAVED(MasteryUserDatas);
    FIELD(int, _allPoint) = 0;
    FIELD(int, _point) = 0;  // of saves without presets
    FIELD(int, _useCnt) = 0;
    FIELD(MasteryList, _list);  // of saves without presets
    FIELD(PresetList<MasteryPresetData>, _masteryPresets);

    void Init(const UserDataEntity& owner) { _userData = &owner; }
    MasteryPresetData& GetMasteryPresetData(int presetIdx = ActivePreset);
    MasteryUserData& GetMasteryUserData(int id, int presetIdx = ActivePreset);
    void AddPoint(int points, int presetIdx = ActivePreset);
    int GetMasteryPoint(int presetIdx = ActivePreset);
    MasteryRefund ClearMasteryCategory(eMasteryType type, int presetIdx = ActivePreset);

    const UserDataEntity* _userData = nullptr;
};

namespace KxUserData {

void AddMasteryPoint(int points, bool isRefresh = true);
int GetMasteryPoint();

// Buys one level and returns the new one. The caller has checked points, locks and the maximum.
int AddMastery(int id, int cost);
void UseMastery();
void AddMasteryUseCnt(int count);
MasteryRefund ClearMasteryCategory(eMasteryType type, int presetIdx = ActivePreset);
MasteryList& GetMasterys(int presetIdx = ActivePreset);
// What was learned and is in no tree any more, or costs less than it did
void RefundRetiredMasteries();

}  // namespace KxUserData
}  // namespace game
