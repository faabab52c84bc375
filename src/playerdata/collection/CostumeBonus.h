#pragma once

#include <optional>
#include <utility>

namespace game {

struct UserDataEntity;

// What the costumes of legendary grade and more strengthen: in percent, unless it says otherwise.
enum class eCostumeBonus {
    AdventureTime,  // the share of an adventure that its pets save
    AdventureTreats,
    AltarSummonDiscount,
    Altars,
    AttendanceFactor,
    BossSkipSeconds,  // a victory with so many left leads straight to the next boss
    CardCollection,
    CardDust,
    CardLeaders,
    CardOptionFactor,
    CardVoucherChance,
    CoreMergeChance,
    CoreMergeDiscount,
    CoreMergePieces,  // so many more for a great success
    CoreRune,
    CostumeDiscount,
    CrystalDungeonFactor,
    DropFactor,
    DungeonEndBuff,
    DungeonStartBuff,
    EquipmentCollection,
    EssenceDiscount,
    EssencePieces,
    EssenceSlots,  // so many more
    Exp,
    FreeWheelFactor,
    Gold,
    LeaderPetSkill,
    PetAttack,
    PetLevelPrice,  // what is left of it
    PetSkills,
    PetSummonPrice,  // what is left of it
    PetTraits,
    RuneDiscount,
    RuneUpgradeChance,
    SkillCollection,
    SkillDungeonEntries,  // so many more
    SkillMergeStoneFactor,
    SunMaterialChance,
    TicketWheelFactor,
    Titles,
    TrainingDiscount
};

// The sum of what all costumes of the player give to it, 0 for none. It is added to `start` one by
// one, for those whose last bit depends on the order.
double CostumeBonus(const UserDataEntity& player, eCostumeBonus bonus, double start = 0);
double CostumeFactor(const UserDataEntity& player, eCostumeBonus bonus);  // 1 for none

// Seconds and strength of a buff, zeros for none.
std::pair<double, double> CostumeBuff(const UserDataEntity& player, eCostumeBonus buff);

// What a costume's special stat strengthens; nothing if nobody reads it.
std::optional<eCostumeBonus> BonusOfSpecialStat(int specialStat);

}  // namespace game
