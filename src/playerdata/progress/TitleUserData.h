#pragma once

#include "Prelude.h"
#include "engine/data/RecordList.h"

namespace game {

enum class eGrade : int;
enum class eRuneBuffType : int;
enum class eStageType : int;
enum class eTitleCondiType : int;
class UserDataEntity;
struct Stat;

struct TitleProgressData {
    SAVED(TitleProgressData);
    FIELD(eTitleCondiType, _condition) = {};
    FIELD(double, _value) = 0;
};

// The titles that a player owns, and how near he is to the others. The static members feed the
// record of our own player, whichever record they are called on.
struct TitleUserData {
    using ProgressData = TitleProgressData;
    using List = RecordList<ProgressData, &ProgressData::_condition>;

    SAVED(TitleUserData);
    FIELD(int, _equipTitleRno) = 0;
    FIELD(std::vector<int>, _haveTitleList);
    FIELD(List, _progressList);

    ProgressData& GetProgressData(eTitleCondiType condition);

    // What all owned titles give to the hero of `owner`, whose record this is.
    Stat GetAllStats(const UserDataEntity& owner, const Stat& heroStats) const;

    static void SetValueProgress(eTitleCondiType condition, double value);
    static void AddValueProgress(eTitleCondiType condition, double value);

    // Counts anew whatever can be read from the record.
    static void AutoRegisterAllProgressData();

    // These add up.
    static void RegisterAllMonsterKill(double count);
    static void RegisterWingEssenceHaveGradeCount(eGrade grade, int count);
    static void RegisterAddEventFreeRewardsBuyCount(int count);
    static void RegisterAdsViewCount(int count);

    // These never go down. Those of the guild end when its service has answered.
    static void RegisterVIPHighGrade();
    static void RegisterPvpHighTier();
    static void RegisterPvpPetHighTier();
    static void RegisterSelfGoodsExp();
    static void RegisterGuildDungeonBuffLevel();
    static void RegisterGuildDungeonActiveLevel();
    static void RegisterGuildDungeonEnhanceLevel();

    // These follow the record, also downwards.
    static void RegisterBestStage();
    static void RegisterCostumeData();
    static void RegisterWingData();
    static void RegisterAwakeningGrade();
    static void RegisterSummonLevelEquipment();
    static void RegisterSummonLevelSkill();
    static void RegisterSummonLevelCard();
    static void RegisterDungeonLevel(eStageType dungeon);
    static void RegisterDailyCount();
    static void RegisterCompleteMissionMarathon();
    static void RegisterCardHaveGradeCount();
    static void RegisterHaveEquipmentCount(std::string_view grade);
    static void RegisterAltarLevel(std::string_view altarKey);
    static void RegisterEquipmentCollectionLevel();
    static void RegisterSkillCollectionLevel();
    static void RegisterCardCollectionLevel();
    static void RegisterGuildRuneLevel(eRuneBuffType rune);
    static void RegisterHaveTitleCount();
    static void RegisterHaveSkillLevel45Upper();
    static void RegisterHavePetLevelUpper();
};

namespace KxUserData {

bool HaveTitle(int rNo);
bool IsEquipTitle(int rNo);
void EquipTitle(int rNo);  // only one that is owned
void UnequipTitle();
TitleProgressData& GetTitleProgressData(eTitleCondiType condition);

// False for a title that is unknown, owned or not earned yet.
bool AcquisitionTitle(int rNo);

}  // namespace KxUserData
}  // namespace game
