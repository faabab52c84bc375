#pragma once

#include <map>

#include "Prelude.h"
#include "engine/data/RecordList.h"
#include "playerdata/common/PresetList.h"

namespace game {

enum class eWeaponType : int;
struct CostumeLevelSpecData;
struct CostumeSpecData;
struct CostumeTranscendPrice;

struct CostumeUserData {
    // The outfits that every hero starts with.
    static constexpr int DefaultDaggerId = 0, DefaultBowId = 1000;

    SAVED(CostumeUserData);
    FIELD(int, _costumeId) = 0;
    FIELD(bool, _isHave) = false;
    FIELD(int, _level) = 0;
    FIELD(int, _transcendGrade) = 0;  // none, normal, legendary, mythical

    const CostumeSpecData* GetSpecData() const;
    const CostumeLevelSpecData* GetLevelInfo() const;
    int GetMaxLevel() const;
    int GetNextMaxLevel() const;
    bool IsMaxLevel() const { return _level >= GetMaxLevel(); }
    bool IsCanTranscend() const;
    void Transcend();  // the caller pays
    CostumeTranscendPrice GetTranscendPriceInfo() const;
    std::string GetGradeText(bool isColored) const;
    std::string GetNextGradeText(bool isColored) const;
};

struct CostumePresetData {
    SAVED(CostumePresetData);
    FIELD(int, _presetIdx) = 0;
    FIELD(int, _equipId) = 0;
};

struct CostumeUserDatas {
    using List = RecordList<CostumeUserData, &CostumeUserData::_costumeId>;
    using SpecialStat = std::pair<double, double>;

    SAVED(CostumeUserDatas);
    FIELD(List, _costumeList);
    FIELD(PresetList<CostumePresetData>, _daggerPreset);
    FIELD(PresetList<CostumePresetData>, _bowPreset);

    void Init() { RefreshNewStatDic(); }  // needs the tables
    void RefreshNewStatDic();
    SpecialStat GetNewspecialStat(int type) const;  // zeros when no costume gives it

    // Null for a costume that the tables do not know.
    CostumeUserData* GetCostumeUserData(int costumeId);

    // The active preset is that of our own player, also in an opponent's record.
    CostumePresetData& GetEquipCostumeId(eWeaponType type, int presetIdx = ActivePreset);

    // What the owned costumes of legendary grade or more give; of each type the first counts.
    std::map<int, SpecialStat> _newStatDic;
};

namespace KxUserData {

void AddCostume(int costumeId);
void EquipCostume(eWeaponType type, int costumeId);  // does not check that it is owned

}  // namespace KxUserData
}  // namespace game
