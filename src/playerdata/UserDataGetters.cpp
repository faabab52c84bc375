#include "core/Constants.h"
#include "core/enums/GearEnums.h"
#include "core/enums/StageType.h"
#include "engine/base/Text.h"
#include "game/GameState.h"
#include "playerdata/UserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/Masteries.h"

namespace game {

int UserDataEntity::GetHeroLevel() const { return Profile()._level; }
int UserDataEntity::GetAwakeningGradeId() const { return Crystal()._awkGradeId; }
bool UserDataEntity::IsAutoSwap() const { return Data()._isAutoSwap == 0; }
bool UserDataEntity::IsAutoSkill() const { return Data()._isAutoSkill == 1; }
eWeaponType UserDataEntity::GetWeaponType() const { return Data()._weaponType; }
void UserDataEntity::SetWeaponType(eWeaponType type) { Data()._weaponType = type; }

int UserDataEntity::GetPresetIdx() const {
    switch (gameState.StageType) {
        case eStageType::Pvp:
            return GetPVPPresetIdx();
        case eStageType::GuildDungeonEnhance:
        case eStageType::GuildDungeonActive:
        case eStageType::GuildDungeonBuff:
            return GetGuildDungeonPresetIdx();
        default:
            return Data()._presetIdx;
    }
}

int UserDataEntity::GetPVPPresetIdx() const { return Data()._pvpPresetIdx; }
int UserDataEntity::GetGuildDungeonPresetIdx() const { return Data()._guildDungeonPresetIdx; }

int UserDataEntity::GetEquippedID(eEquipmentType type, int presetIdx) const {
    const int* slot = Equipments().GetEquipPresetData(presetIdx).Slot(type);
    return slot ? *slot : 0;
}

EquipmentUserData* UserDataEntity::GetEquipmentUserData(int equipId,
                                                        bool isSssBestStarCheck) const {
    if (equipId == 0) return nullptr;
    if (isSssBestStarCheck) {
        const EquipmentSpecData* row = KxSpecData::GetEquipment(equipId);
        if (row && row->grade == "sss") return &GetEquipmentSssBestStar(equipId);
    }
    return &Equipments().GetEquipmentUserData(equipId);
}

EquipmentUserData* UserDataEntity::GetEquippedWeapon(eWeaponType type, int presetIdx) const {
    if (type != eWeaponType::dagger && type != eWeaponType::bow) return nullptr;
    const auto slot = type == eWeaponType::bow ? eEquipmentType::bow : eEquipmentType::dagger;
    return GetEquipmentUserData(GetEquippedID(slot, presetIdx));
}

// The ids of an item's stars follow each other.
EquipmentUserData& UserDataEntity::GetEquipmentSssBestStar(int equipId) const {
    constexpr int HigherStars = 3;
    for (int star = HigherStars; star > 0; --star) {
        EquipmentUserData* item = Equipments()._list.Find(equipId + star);
        if (item && item->_level != 0) return *item;
    }
    return Equipments().GetEquipmentUserData(equipId);
}

SkillUserData& UserDataEntity::GetSkill(int skillId) const { return Skills().GetSkill(skillId); }

int UserDataEntity::GetSkillMaxLevel() const {
    int highest = 0;
    for (const SkillUserData& skill : Skills()._list) highest = std::max(highest, skill._level);
    return highest;
}

std::vector<int>& UserDataEntity::GetEquipSkills(eSkillType type, int presetIdx) const {
    return Skills().GetSkillEquipLists(presetIdx).at(static_cast<int>(type))._slot;
}

std::vector<int>& UserDataEntity::GetEquipSkills(std::string_view type, int presetIdx) const {
    return GetEquipSkills(static_cast<eSkillType>(NamesOf<eSkillType>().Find(type).value()),
                          presetIdx);
}

MasteryUserData& UserDataEntity::GetMastery(int id) const {
    return Mastery().GetMasteryUserData(id);
}

float UserDataEntity::GetBuffSkillAddDurationPer() const {
    float percent = 0;
    for (const int node : Masteries::LongerBuffSkills) percent += GetMastery(node).GetStatValue();
    return percent;
}

std::vector<CardUserData*> UserDataEntity::GetEquipCards(int presetIdx) const {
    return Card().GetEquipCards(presetIdx);
}

CloverData& UserDataEntity::GetCloverData(int id) const { return Clover().GetCloverData(id); }

int UserDataEntity::GetWingEquipId(int presetIdx) const {
    return Wing().GetEquipWingId(presetIdx)._equipWingId;
}

CostumeUserData* UserDataEntity::GetCostume(int costumeId) const {
    return Costume().GetCostumeUserData(costumeId);
}

int UserDataEntity::GetEquipCostumeId(eWeaponType type, int presetIdx) const {
    if (type != eWeaponType::dagger && type != eWeaponType::bow) return 0;
    const int id = Costume().GetEquipCostumeId(type, presetIdx)._equipId;
    return id == 0 && type == eWeaponType::bow ? CostumeUserData::DefaultBowId : id;
}

const CostumeSpecData* UserDataEntity::GetMyCostumeSpecData(eWeaponType type) const {
    return KxSpecData::GetCostume(
        GetEquipCostumeId(type == eWeaponType::bow ? type : eWeaponType::dagger));
}

std::pair<double, double> UserDataEntity::GetCostumeNewSpecialStat(int newStatId) const {
    return Costume().GetNewspecialStat(newStatId);
}

int UserDataEntity::GetMythCostumeCnt() const {
    return static_cast<int>(Costume()._newStatDic.size());
}

int UserDataEntity::GetProductBuyCnt(std::string_view productKey) const {
    return Data().GetProductBuyCnt(productKey);
}

bool UserDataEntity::IsAdsRemove() const {
    return GetProductBuyCnt(Utils::PRODUCT_KEY_ADS_REMOVE) > 0;
}

bool UserDataEntity::IsBuyTranscendDungeonPackage() const {
    return GetProductBuyCnt(Utils::PRODUCT_KEY_TRANSCEND_DUNGEON_PACKAGE) > 0;
}

bool UserDataEntity::IsPVPItemInfinity() const {
    return GetProductBuyCnt("pack_infinity_pvp_item") > 0;
}

bool UserDataEntity::IsOnPVPItem(int idx) const {
    return IsPVPItemInfinity() || GetKeyValue("is_use_pvp_item_" + ToText(idx)).valueInt == 1;
}

bool UserDataEntity::IsPvpPetItemInfinity() const {
    return GetProductBuyCnt("pack_infinity_pvp_pet_item") > 0;
}

bool UserDataEntity::IsOnPvpPetItem(int idx) const {
    return IsPvpPetItemInfinity() ||
           GetKeyValue("is_use_pvp_pet_item_" + ToText(idx)).valueInt == 1;
}

double UserDataEntity::GetPvpPetItemValue(int idx) const {
    return IsOnPvpPetItem(idx) ? KxSpecData::GetOptionValue("pvp_pet_item_effect_" + ToText(idx))
                               : 0;
}

PvpSkillPresetData& UserDataEntity::GetPvpSkillPresetData(int presetIdx) const {
    return Arena()._pvp.GetEquipPvpSkills(presetIdx == ActivePreset ? GetPVPPresetIdx()
                                                                    : presetIdx);
}

eWeaponType UserDataEntity::GetPvpWeaponType() const { return Arena()._pvp._lastWeaponType; }
void UserDataEntity::SetPvpWeaponType(eWeaponType type) { Arena()._pvp._lastWeaponType = type; }

}  // namespace game
