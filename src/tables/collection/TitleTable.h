/*
 * Describes titles: the conditions that earn them, the table row that holds one, and the lookups
 * that find them. A row carries only fixed data; its functions read the current player's state on
 * each call, so their answers can change while the row stays the same. Find a row by its number or
 * walk the whole list, then ask the row for its texts and state.
 */
#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "core/enums/Grade.h"
#include "engine/data/Enum.h"

namespace game {

// The names are also the keys of the conditions' texts.
ENUM(eTitleCondiType, None, MonsterKill, MaxStageNum, TotalCostumeCount, TotalWingCount,
     AwakeningCrystalCount, SummonLevel_Equipment, SummonLevel_Skill, SummonLevel_Card,
     DungeonRecordNum_Gold, DungeonRecordNum_Awaken, DungeonRecordNum_Equipment,
     DungeonRecordNum_Card, DungeonRecordNum_Tower, DailyCount, SelfGoodsExp, GuildDungeonBuffLevel,
     GuildDungeonActiveLevel, GuildDungeonEnhanceLevel, PVPTier, VIPLevel, CompleteMissionMarathon,
     HaveCardCount_C, HaveCardCount_B, HaveCardCount_A, HaveCardCount_S, HaveCardCount_SS,
     HaveCardCount_SSS, GetWingEssenceCount_D, GetWingEssenceCount_C, GetWingEssenceCount_B,
     GetWingEssenceCount_A, GetWingEssenceCount_S, GetWingEssenceCount_SS, GetWingEssenceCount_SSS,
     EventFreeRewardsBuyCount, HaveEquipmentStar_D, HaveEquipmentStar_C, HaveEquipmentStar_B,
     HaveEquipmentStar_A, HaveEquipmentStar_S, HaveEquipmentStar_SS, HaveEquipmentStar_SSS,
     AltarLevel_Dagger, AltarLevel_Bow, AltarLevel_Armor, AltarLevel_Shoes, CollectLevel_Equipment,
     CollectLevel_Skill, CollectLevel_Card, GuildRuneLevel_Rune1, GuildRuneLevel_Rune2,
     GuildRuneLevel_Rune3, GuildRuneLevel_Rune4, GuildRuneLevel_Rune5, GuildRuneLevel_Core,
     AdsViewCount, HaveTitleCount, PVPTier_Pet, HaveSkillLevel45Upper, SkillMaster_SSS,
     HavePetLevel170Upper_S, HavePetLevel200Upper_SS, HavePetLevel600Upper_SSS,
     PetAdventureComplete_Fire, PetAdventureComplete_Water, PetAdventureComplete_Grass);

// A row of the table "Title". Its functions speak of our own player.
struct TitleSpecData {
    DESCRIBE(TitleSpecData);
    FIELD(int, rNo) = 0;
    FIELD(std::string, title_key);
    FIELD(eGrade, grade){};
    FIELD(int, sorting_idx, eRule::Lenient) = 0;
    // Divided by the option "total_user_count" to show the share of players who own the title.
    FIELD(int, have_user_cnt, eRule::Lenient) = 0;
    FIELD(eTitleCondiType, title_condition_type){};
    // For rank conditions this is the rank to reach, not an amount. At 0 or less the title cannot
    // be obtained and its rate stays 0.
    FIELD(double, title_condition_cnt, eRule::Lenient) = 0;
    FIELD(std::string, stat_type);  // empty for a title without an effect
    // The value before the percentage bonuses that GetOptionToString adds for display.
    FIELD(double, stat_value, eRule::Lenient) = 0;

    std::string GetOptionToString() const;
    std::string GetConditionToString() const;
    std::string GetConditionValueToString() const;  // "3/10"
    std::string GetHaveUserRateToString() const;
    float GetConditionValueToRate() const;  // 0 to 1
    // Tells only whether the condition is met; a title that is already owned can still answer
    // true.
    bool IsObtainable() const;
    bool IsHaveTitle() const;
    bool IsEquiped() const;
};

namespace KxSpecData {

// Null if no row has this number.
const TitleSpecData* GetTitle(int rNo);
const std::vector<TitleSpecData>& GetTitleAll();

}  // namespace KxSpecData
}  // namespace game
