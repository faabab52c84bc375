#pragma once

#include <optional>
#include <utility>

namespace game {

class UserDataEntity;

// What the costumes of legendary grade and more strengthen: in percent, unless the name is that of
// a factor or of things that are counted. Of a price it is what is left.
enum class eCostumeBonus : int {
    // clang-format off
    AdventureTime, AdventureTreats, AltarSummonDiscount, Altars, AttendanceFactor, BossSkipSeconds,
    CardCollection, CardDust, CardLeaders, CardOptionFactor, CardVoucherChance, CoreMergeChance,
    CoreMergeDiscount, CoreMergePieces, CoreRune, CostumeDiscount, CrystalDungeonFactor, DropFactor,
    DungeonEndBuff, DungeonStartBuff, EquipmentCollection, EssenceDiscount, EssencePieces,
    EssenceSlots, Exp, FreeWheelFactor, Gold, LeaderPetSkill, PetAttack, PetLevelPrice, PetSkills,
    PetSummonPrice, PetTraits, RuneDiscount, RuneUpgradeChance, SkillCollection,
    SkillDungeonEntries, SkillMergeStoneFactor, SunMaterialChance, TicketWheelFactor, Titles,
    TrainingDiscount
    // clang-format on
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
