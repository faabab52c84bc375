#include "playerdata/growth/WingUserData.h"

#include "core/Constants.h"
#include "core/KxEventHandler.h"
#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/common/Counters.h"
#include "playerdata/progress/TitleUserData.h"
#include "stats/HeroView.h"
#include "tables/collection/WingTables.h"

namespace game {

RECORD(WingUserData);
RECORD(WingPresetData);
RECORD(WingUserDatas);

namespace {

constexpr int NoSlot = -1;

int FirstFreeSlot(const WingUserData& wing) {
    for (int slot = 1; slot <= Utils::WING_ESSENCE_MAX_SLOT_CNT; ++slot) {
        if (!wing.GetEssence(slot)) return slot;
    }
    return NoSlot;
}

}  // namespace

const WingSpecData* WingUserData::GetWingSpec() const { return KxSpecData::GetWing(_wingId); }

bool WingUserData::IsEquiped() const { return KxUserData::IsWingEquiped(_wingId); }

int WingUserData::GetTotalEssenceLevel() const {
    int total = 0;
    for (const EssenceUserData& essence : _essenceList) AddTo(total, essence._essenceLv);
    return total;
}

const EssenceUserData* WingUserData::GetEssence(int slot) const {
    for (const EssenceUserData& essence : _essenceList) {
        if (essence._slotIdx == slot) return &essence;
    }
    return nullptr;
}

void WingUserDatas::Init(const UserDataEntity& owner) {
    _userDataEntity = &owner;
    for (WingUserData& wing : _wingList) {
        for (auto& essence : wing._essenceList.Entries) {
            if (auto kept = FindEssence(essence->_rNo)) essence = std::move(kept);
        }
    }
}

WingPresetData& WingUserDatas::GetEquipWingId(int presetIdx) {
    const int preset = ResolvePreset(presetIdx, _userDataEntity);
    return _equipWingPreset.Get(preset, [&](WingPresetData& added) {
        if (preset == 0) added._equipWingId = _equipWingId;
    });
}

int WingUserDatas::GetHaveCount() const {
    return static_cast<int>(std::ranges::count(_wingList, 1, &WingUserData::_have));
}

std::shared_ptr<EssenceUserData> WingUserDatas::FindEssence(int rNo) const {
    const auto* found = FindIf(_essenceInvenList.Entries,
                               [&](const auto& essence) { return essence->_rNo == rNo; });
    return found ? *found : nullptr;
}

void KxUserData::AddWing(int wingId) {
    GetWing(wingId)._have = 1;
    KxEventHandler::CallWingStatsRefresh(true);
    TitleUserData::RegisterWingData();
}

WingUserData& KxUserData::GetWing(int wingId) { return Mine().Wing().GetWingUserData(wingId); }

bool KxUserData::IsWingEquiped(int wingId) { return wingId == Mine().GetWingEquipId(); }

void KxUserData::SetWingEquip(int wingId, int presetIdx) {
    Mine().Wing().GetEquipWingId(presetIdx)._equipWingId = wingId;
    HeroView::RefreshWing();
}

bool KxUserData::EquipEssence(int wingId, int essenceRno, int slot) {
    WingUserData& wing = GetWing(wingId);
    const std::shared_ptr<EssenceUserData> essence = Mine().Wing().FindEssence(essenceRno);
    if (!essence || wing._have == 0) return false;
    if (slot == NoSlot) slot = FirstFreeSlot(wing);
    if (slot == NoSlot) return false;

    if (const EssenceUserData* occupant = wing.GetEssence(slot)) UnequipEssence(occupant->_rNo);
    UnequipEssence(essenceRno);
    essence->_slotIdx = slot;
    essence->_equipWingId = wingId;
    wing._essenceList.Entries.push_back(essence);
    KxEventHandler::CallWingStatsRefresh(true);
    return true;
}

// Asks the wings, not the essence, so that one which the inventory has lost comes out as well.
void KxUserData::UnequipEssence(int essenceRno) {
    std::size_t removed = 0;
    for (WingUserData& wing : Mine().Wing()._wingList) {
        removed += wing._essenceList.RemoveIf(
            [&](const EssenceUserData& set) { return set._rNo == essenceRno; });
    }
    if (EssenceUserData* essence = GetInvenEssence(essenceRno))
        essence->_slotIdx = essence->_equipWingId = 0;
    if (removed > 0) KxEventHandler::CallWingStatsRefresh(true);
}

}  // namespace game
