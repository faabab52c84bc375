/*
 * Works out the progress towards titles from the player's other records and writes it into the
 * list that TitleUserData keeps by condition. There are three ways of writing: Set replaces the
 * value, so it can also fall; Raise keeps the highest value seen; AddValueProgress adds up events
 * as they happen. Each write announces the progress, even if Set stores the same number again.
 * AutoRegisterAllProgressData runs a large part of the Register methods in one go, none of them
 * one that adds up.
 */
#include "playerdata/progress/TitleUserData.h"

#include <limits>
#include "core/Constants.h"
#include "core/clock/KxTimer.h"
#include "core/enums/Grade.h"
#include "core/enums/StageType.h"
#include "core/enums/SummonType.h"
#include "core/online/MyGuildData.h"
#include "core/rules/DungeonRules.h"
#include "engine/base/Text.h"
#include "playerdata/GuildUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "tables/collection/CardTables.h"
#include "tables/collection/CollectionTables.h"
#include "tables/collection/PetTables.h"
#include "tables/collection/RuneBuffTable.h"
#include "tables/collection/TitleTable.h"
#include "tables/hero/EquipmentTables.h"

namespace game {

namespace {

using enum eTitleCondiType;
using KxUserData::Mine;

// The same 45 is in the name of HaveSkillLevel45Upper, so the two change together.
constexpr int HighSkillLevel = 45;

// Ties each altar key to its condition. Both the full run and RegisterAltarLevel walk this table,
// so an altar added here reaches both.
constexpr std::pair<std::string_view, eTitleCondiType> Altars[] = {
    {Utils::ALTAR_KEY_DAGGER, AltarLevel_Dagger},
    {Utils::ALTAR_KEY_BOW, AltarLevel_Bow},
    {Utils::ALTAR_KEY_ARMOR, AltarLevel_Armor},
    {Utils::ALTAR_KEY_BOOTS, AltarLevel_Shoes}};

// Dungeons whose record feeds a title. Guild dungeons are not in it; RegisterDungeonLevel handles
// those by their stars.
constexpr std::pair<eStageType, eTitleCondiType> Dungeons[] = {
    {eStageType::DungeonCrystal, DungeonRecordNum_Awaken},
    {eStageType::DungeonGold, DungeonRecordNum_Gold},
    {eStageType::DungeonTower, DungeonRecordNum_Tower},
    {eStageType::DungeonEq, DungeonRecordNum_Equipment},
    {eStageType::DungeonCard, DungeonRecordNum_Card}};

// A pet counts when its grade is exactly Grade and its level is at least Level.
struct PetGoal {
    eGrade Grade;
    int Level;
    eTitleCondiType Condition;
};
constexpr PetGoal PetGoals[] = {{eGrade::s, 170, HavePetLevel170Upper_S},
                                {eGrade::ss, 200, HavePetLevel200Upper_SS},
                                {eGrade::sss, 600, HavePetLevel600Upper_SSS}};

// Conditions that differ only in a grade or a number follow each other.
eTitleCondiType Nth(eTitleCondiType first, int offset) {
    // Relies on the order of the enumerators: offset 2 from HaveCardCount_C has to be the
    // condition for grade a. A new one put in between would shift those that follow.
    return static_cast<eTitleCondiType>(static_cast<int>(first) + offset);
}

void Set(eTitleCondiType condition, double value) {
    TitleUserData::SetValueProgress(condition, value);
}

void Raise(eTitleCondiType condition, double value) {
    // An equal or lower value is dropped without an announcement, so a best once reached stays.
    if (value > KxUserData::GetTitleProgressData(condition)._value) Set(condition, value);
}

template <class List, class Predicate>
void SetToCount(eTitleCondiType condition, List& list, Predicate counts) {
    Set(condition, static_cast<double>(std::count_if(list.begin(), list.end(), counts)));
}

void RaiseToContribution(eTitleCondiType condition, GuildGoods GuildGoodsData::*goods) {
    // Everything is captured by value, so the callback also works after this function has
    // returned. Null goods leave the progress as it is.
    MyGuildData::Get().GetGoodsData(false, [=](const GuildGoodsData* all) {
        if (all) Raise(condition, (all->*goods).GetMyAmount());
    });
}

void SetToSummonLevel(eTitleCondiType condition, eSummonType type) {
    Set(condition, Mine().Profile().GetSummonLevel(type));
}

// Adds up the levels of all collections of the type: 3, 0 and 5 give 8.
void SetToCollectionLevels(eTitleCondiType condition, eCollectionType type) {
    double levels = 0;
    for (const CollectionSpecData* collection : KxSpecData::GetCollection(ToName(type))) {
        levels += KxUserData::GetCollectionLevel(collection->rNo);
    }
    Set(condition, levels);
}

}  // namespace

// Brings titles in line with the records. Methods that add up, such as RegisterAllMonsterKill, are
// left out: they take an amount per event, which a repeated run would count again.
void TitleUserData::AutoRegisterAllProgressData() {
    RegisterBestStage();
    RegisterCostumeData();
    RegisterWingData();
    RegisterAwakeningGrade();
    RegisterSummonLevelEquipment();
    RegisterSummonLevelSkill();
    RegisterSummonLevelCard();
    for (const auto& [dungeon, condition] : Dungeons) RegisterDungeonLevel(dungeon);
    RegisterDailyCount();
    RegisterVIPHighGrade();
    RegisterCompleteMissionMarathon();
    RegisterCardHaveGradeCount();
    for (auto grade : {"d", "c", "b", "a", "s", "ss", "sss"}) RegisterHaveEquipmentCount(grade);
    for (const auto& [key, condition] : Altars) RegisterAltarLevel(key);
    RegisterEquipmentCollectionLevel();
    RegisterSkillCollectionLevel();
    RegisterCardCollectionLevel();
    for (int rune = 1; rune <= static_cast<int>(eRuneBuffType::core); ++rune) {
        RegisterGuildRuneLevel(static_cast<eRuneBuffType>(rune));
    }
    RegisterHaveSkillLevel45Upper();
    // Of the guild dungeons, just the one of the current week is brought up to date.
    RegisterDungeonLevel(Utils::GetGuildDungeonWeekType(KxTimer::GetNowWeekNumber()));
    RegisterSelfGoodsExp();
    RegisterHavePetLevelUpper();
    RegisterPvpPetHighTier();
    RegisterHaveTitleCount();
}

void TitleUserData::RegisterAllMonsterKill(double count) { AddValueProgress(MonsterKill, count); }

void TitleUserData::RegisterWingEssenceHaveGradeCount(eGrade grade, int count) {
    // The grade's own number is the offset from GetWingEssenceCount_D, so a grade outside d to sss
    // would land on another condition.
    if (grade < eGrade::d || grade > eGrade::sss) return;
    AddValueProgress(Nth(GetWingEssenceCount_D, static_cast<int>(grade)), count);
}

void TitleUserData::RegisterAddEventFreeRewardsBuyCount(int count) {
    AddValueProgress(EventFreeRewardsBuyCount, count);
}

void TitleUserData::RegisterAdsViewCount(int count) { AddValueProgress(AdsViewCount, count); }

void TitleUserData::RegisterVIPHighGrade() { Raise(VIPLevel, KxUserData::GetVipLevel()); }

void TitleUserData::RegisterPvpHighTier() {
    Raise(PVPTier, static_cast<int>(Mine().Arena()._pvp._lastRewardTier));
}

void TitleUserData::RegisterPvpPetHighTier() {
    Raise(PVPTier_Pet, static_cast<int>(Mine().Arena()._pvpPet._lastRewardTier));
}

void TitleUserData::RegisterSelfGoodsExp() {
    if (!MyGuildData::Get().HaveGuild()) return;
    RaiseToContribution(SelfGoodsExp, &GuildGoodsData::Experience);
}

// The three guild dungeon conditions read the same star contribution; RegisterDungeonLevel picks
// the one that belongs to the dungeon.
void TitleUserData::RegisterGuildDungeonBuffLevel() {
    RaiseToContribution(GuildDungeonBuffLevel, &GuildGoodsData::Stars);
}

void TitleUserData::RegisterGuildDungeonActiveLevel() {
    RaiseToContribution(GuildDungeonActiveLevel, &GuildGoodsData::Stars);
}

void TitleUserData::RegisterGuildDungeonEnhanceLevel() {
    RaiseToContribution(GuildDungeonEnhanceLevel, &GuildGoodsData::Stars);
}

void TitleUserData::RegisterBestStage() { Set(MaxStageNum, KxUserData::GetBestStage()); }

void TitleUserData::RegisterCostumeData() {
    SetToCount(TotalCostumeCount, Mine().Costume()._costumeList,
               [](const CostumeUserData& costume) { return costume._isHave; });
}

void TitleUserData::RegisterWingData() { Set(TotalWingCount, Mine().Wing().GetHaveCount()); }

void TitleUserData::RegisterAwakeningGrade() {
    Set(AwakeningCrystalCount, Mine().GetAwakeningGradeId());
}

void TitleUserData::RegisterSummonLevelEquipment() {
    SetToSummonLevel(SummonLevel_Equipment, eSummonType::equipment);
}

void TitleUserData::RegisterSummonLevelSkill() {
    SetToSummonLevel(SummonLevel_Skill, eSummonType::skill);
}

void TitleUserData::RegisterSummonLevelCard() {
    SetToSummonLevel(SummonLevel_Card, eSummonType::card);
}

void TitleUserData::RegisterDungeonLevel(eStageType dungeon) {
    if (dungeon == eStageType::GuildDungeonEnhance) RegisterGuildDungeonEnhanceLevel();
    if (dungeon == eStageType::GuildDungeonActive) RegisterGuildDungeonActiveLevel();
    if (dungeon == eStageType::GuildDungeonBuff) RegisterGuildDungeonBuffLevel();
    for (const auto& [type, condition] : Dungeons) {
        if (type != dungeon) continue;
        const double record = KxUserData::GetDungeonRecordData(type).GetRecordValue1().ToDouble();
        // An infinite record is stored as the largest finite double.
        Set(condition, std::min(record, std::numeric_limits<double>::max()));
    }
}

void TitleUserData::RegisterDailyCount() { Set(DailyCount, Mine().Profile()._dailyCount); }

void TitleUserData::RegisterCompleteMissionMarathon() {
    if (KxUserData::IsNewUserMissionAllRewarded()) Set(CompleteMissionMarathon, 1);
}

void TitleUserData::RegisterCardHaveGradeCount() {
    int offset = 0;
    // The grades stand in the order of the conditions from HaveCardCount_C on, so s is offset 3.
    // Cards start at c, unlike equipment, which starts at d.
    for (auto grade : {"c", "b", "a", "s", "ss", "sss"}) {
        SetToCount(Nth(HaveCardCount_C, offset++), Mine().Card()._list, [&](CardUserData& card) {
            const CardSpecData* row = card.GetCardSpecData();
            return row && EqualsIgnoreCase(row->grade, grade);
        });
    }
}

// Stores the highest star of the grade, not a number of items. Items at level 0 are passed over:
// star 2 at level 3, star 4 at level 0 and star 3 at level 1 give 3. If nothing fits, the value
// becomes 0.
void TitleUserData::RegisterHaveEquipmentCount(std::string_view grade) {
    const std::optional<int> gradeIdx = NamesOf<eGrade>().Find(grade);
    if (!gradeIdx || *gradeIdx > static_cast<int>(eGrade::sss)) return;
    int bestStar = 0;
    for (const EquipmentUserData& item : Mine().Equipments()._list) {
        const EquipmentSpecData* row = item.GetEquipmentSpecData();
        if (item._level > 0 && row && EqualsIgnoreCase(row->grade, grade)) {
            bestStar = std::max(bestStar, row->star);
        }
    }
    Set(Nth(HaveEquipmentStar_D, *gradeIdx), bestStar);
}

void TitleUserData::RegisterAltarLevel(std::string_view altarKey) {
    // The level is written for the matching key; an unknown key changes nothing.
    for (const auto& [key, condition] : Altars) {
        if (key == altarKey) Set(condition, KxUserData::GetAltarLevel(key));
    }
}

void TitleUserData::RegisterEquipmentCollectionLevel() {
    SetToCollectionLevels(CollectLevel_Equipment, eCollectionType::equipment);
}

void TitleUserData::RegisterSkillCollectionLevel() {
    SetToCollectionLevels(CollectLevel_Skill, eCollectionType::skill);
}

void TitleUserData::RegisterCardCollectionLevel() {
    SetToCollectionLevels(CollectLevel_Card, eCollectionType::card);
}

void TitleUserData::RegisterGuildRuneLevel(eRuneBuffType rune) {
    if (rune < eRuneBuffType::rune1 || rune > eRuneBuffType::core) return;
    // Runes are numbered from 1 but offsets from 0, so rune 3 goes to GuildRuneLevel_Rune1 plus 2.
    Set(Nth(GuildRuneLevel_Rune1, static_cast<int>(rune) - 1),
        Mine().Guild().GetRuneUserData(rune)._runeLevel);
}

// Has to run after a title is added to the list, as in AcquisitionTitle, or the count lags by one.
void TitleUserData::RegisterHaveTitleCount() {
    Set(HaveTitleCount, static_cast<double>(Mine().Title()._haveTitleList.size()));
}

void TitleUserData::RegisterHaveSkillLevel45Upper() {
    SetToCount(HaveSkillLevel45Upper, Mine().Skills()._list,
               [](const SkillUserData& skill) { return skill._level >= HighSkillLevel; });
}

void TitleUserData::RegisterHavePetLevelUpper() {
    // Each goal is counted on its own: an ss pet at level 250 counts for the ss goal of 200 but
    // not for the s goal of 170.
    for (const PetGoal& goal : PetGoals) {
        SetToCount(goal.Condition, Mine().Pets()._inventory, [&](const PetInfo& pet) {
            const PetSpecData* row = pet.GetSpecData();
            return pet._isHave && row && row->grade == goal.Grade && pet._level >= goal.Level;
        });
    }
}

}  // namespace game
