#pragma once

#include "engine/data/RecordList.h"
#include "playerdata/common/PresetList.h"
#include "playerdata/growth/EssenceUserData.h"

namespace game {

struct WingSpecData;

struct WingUserData {
    SAVED(WingUserData);
    FIELD(int, _wingId) = 0;
    FIELD(int, _have) = 0;
    FIELD(EssenceList, _essenceList);  // shares its records with the inventory

    const WingSpecData* GetWingSpec() const;
    bool IsEquiped() const;  // by our own player
    int GetTotalEssenceLevel() const;
    const EssenceUserData* GetEssence(int slot) const;  // null for a free slot
};

struct WingPresetData {
    SAVED(WingPresetData);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _equipWingId) = 0;
};

struct WingUserDatas {
    using List = RecordList<WingUserData, &WingUserData::_wingId>;

    SAVED(WingUserDatas);
    FIELD(List, _wingList);
    FIELD(EssenceList, _essenceInvenList);
    FIELD(int, _equipWingId) = 0;  // of saves without presets
    FIELD(double, _essenceDice) = 0;
    FIELD(double, _essencePiece) = 0;
    FIELD(int, _getEssenceCnt) = 0;
    FIELD(PresetList<WingPresetData>, _equipWingPreset);

    // A save holds an essence that is in use twice; this makes one record of the two.
    void Init(const UserDataEntity& owner);
    WingUserData& GetWingUserData(int wingId) { return _wingList.Get(wingId); }
    WingPresetData& GetEquipWingId(int presetIdx = ActivePreset);
    int GetHaveCount() const;
    std::shared_ptr<EssenceUserData> FindEssence(int rNo) const;

    const UserDataEntity* _userDataEntity = nullptr;
};

namespace KxUserData {

void AddWing(int wingId);
WingUserData& GetWing(int wingId);
bool IsWingEquiped(int wingId);
void SetWingEquip(int wingId, int presetIdx = ActivePreset);  // 0 takes it off

// Slots count from 1, and -1 is the first free one. The essence leaves the place where it was.
bool EquipEssence(int wingId, int essenceRno, int slot = -1);
void UnequipEssence(int essenceRno);

}  // namespace KxUserData
}  // namespace game
