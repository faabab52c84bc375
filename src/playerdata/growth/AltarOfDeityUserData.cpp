/*
 * Keeps a level for each altar key and answers whether the player can afford the next one. A key
 * without a record reads as level 0, and only AddLevel creates records. CanAltarLevelUp looks at a
 * cost row without taking anything, and AltarLevelUp raises the level without looking at the
 * costs. A caller therefore has to check, pay and raise, in that order.
 */
#include "playerdata/growth/AltarOfDeityUserData.h"

#include "engine/data/Json.h"
#include "playerdata/KxUserData.h"
#include "playerdata/Wallet.h"
#include "playerdata/common/Counters.h"
#include "playerdata/common/Search.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/progress/TitleUserData.h"
#include "tables/hero/AwakeningTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

RECORD(AltarOfDeityUserData);
RECORD(AltarOfDeityUserDatas);

const AltarOfDeitySpecData* AltarOfDeityUserData::GetCurSpecData() const {
    return KxSpecData::GetAltar(_key, _level);
}

const AltarOfDeitySpecData* AltarOfDeityUserData::GetNextSpecData() const {
    return KxSpecData::GetAltar(_key, _level + 1);
}

void AltarOfDeityUserDatas::AddLevel(std::string_view key, int levels) {
    AddTo(FindOrAdd(_list, &AltarOfDeityUserData::_key, key)._level, levels);
}

int AltarOfDeityUserDatas::GetLevel(std::string_view key) const {
    const AltarOfDeityUserData* altar = FindBy(_list, &AltarOfDeityUserData::_key, key);
    return altar ? altar->_level : 0;
}

// The result is a copy, so changing it leaves the save alone. For a key without a record it has
// level 0, and its GetNextSpecData then looks up level 1.
AltarOfDeityUserData AltarOfDeityUserDatas::GetAltar(std::string_view key) const {
    return {._key = std::string(key), ._level = GetLevel(key)};
}

void KxUserData::AltarLevelUp(std::string_view key, int levels) {
    Mine().Altars().AddLevel(key, levels);
    // Comes after the raise, because the call passes only the key and no level.
    TitleUserData::RegisterAltarLevel(key);
}

int KxUserData::GetAltarLevel(std::string_view key) { return Mine().Altars().GetLevel(key); }

AltarOfDeityUserData KxUserData::GetAltar(std::string_view key) {
    return Mine().Altars().GetAltar(key);
}

bool KxUserData::CanAltarLevelUp(const AltarOfDeitySpecData& next) {
    return CheckEquipmentSSS(next.need_equipment_rno_01, next.need_equipment_amount_01) &&
           CheckEquipmentSSS(next.need_equipment_rno_02, next.need_equipment_amount_02) &&
           CheckEquipmentSSS(next.need_equipment_rno_03, next.need_equipment_amount_03) &&
           CheckMaterial(next.need_item_type_01, next.need_item_amount_01) &&
           CheckMaterial(next.need_item_type_02, next.need_item_amount_02) &&
           CheckMaterial(next.need_item_type_03, next.need_item_amount_03) &&
           CheckMaterial(next.need_item_type_04, next.need_item_amount_04);
}

bool KxUserData::CheckEquipmentSSS(int equipId, double need) {
    if (equipId == 0) return true;
    const EquipmentSpecData* row = KxSpecData::GetEquipment(equipId);
    const EquipmentUserData* item = GetEquipmentUserDatas().Find(equipId);
    // The item itself must have a level, but its copies are counted on the record of the first
    // star. For an item with the id 103 and 3 stars, the level is read from 103 and the copies
    // from 103 - 3 + 1 = 101.
    return row && row->grade == "sss" && item && item->_level != 0 &&
           GetEquipmentSssCnt(equipId) >= need;
}

bool KxUserData::CheckMaterial(eItemType type, double need) { return Wallet::Has({type, need}); }

}  // namespace game
