/*
 * Translates between the bonuses that game code asks for and the numbered special stats that
 * costumes carry. One table serves both directions: the sums look up a bonus and add the player's
 * value for each of its stats, while BonusOfSpecialStat searches for the row that holds a stat.
 */
#include "playerdata/collection/CostumeBonus.h"

#include <algorithm>
#include <array>

#include "playerdata/UserDataEntity.h"

namespace game {

struct CostumeBonusRow {
    eCostumeBonus Bonus;
    std::array<int, 3> SpecialStats;  // in the order in which they are added; 0 for none
};

// clang-format off
static constexpr auto CostumeBonuses = [] {
    using enum eCostumeBonus;
    // Every enumerator needs a row here. Shorter rows are filled up with 0, and the order within a
    // row is the order of addition.
    return std::to_array<CostumeBonusRow>({
        {AdventureTime, {28, 1018, 33}}, {AdventureTreats, {103, 29}},
        {AltarSummonDiscount, {1016, 1031}}, {Altars, {119, 1015, 31}}, {AttendanceFactor, {113}},
        {BossSkipSeconds, {1}}, {CardCollection, {112, 1003, 1014}}, {CardDust, {118}},
        {CardLeaders, {1009, 32}}, {CardOptionFactor, {120}}, {CardVoucherChance, {109}},
        {CoreMergeChance, {11}}, {CoreMergeDiscount, {1004, 107}}, {CoreMergePieces, {106}},
        {CoreRune, {104, 1005}}, {CostumeDiscount, {101, 1019}}, {CrystalDungeonFactor, {4}},
        {DropFactor, {5}}, {DungeonEndBuff, {116}}, {DungeonStartBuff, {10}},
        {EquipmentCollection, {110, 1001, 1012}}, {EssenceDiscount, {1011, 34}},
        {EssencePieces, {2}}, {EssenceSlots, {1010, 1030}}, {Exp, {1028}},
        {FreeWheelFactor, {1020}}, {Gold, {13}}, {LeaderPetSkill, {1029}}, {PetAttack, {114, 1006}},
        {PetLevelPrice, {3}}, {PetSkills, {115, 1007}}, {PetSummonPrice, {6}}, {PetTraits, {12}},
        {RuneDiscount, {1017, 1032}}, {RuneUpgradeChance, {105}},
        {SkillCollection, {111, 1002, 1013}}, {SkillDungeonEntries, {7}},
        {SkillMergeStoneFactor, {102}}, {SunMaterialChance, {108, 1034}}, {TicketWheelFactor, {8}},
        {Titles, {117, 1008, 1033}}, {TrainingDiscount, {30}}});
}();
// clang-format on

static const std::array<int, 3>& SpecialStatsOf(eCostumeBonus bonus) {
    // The result of find is used without a check for the end, which holds only while the table
    // covers the whole enum.
    return std::ranges::find(CostumeBonuses, bonus, &CostumeBonusRow::Bonus)->SpecialStats;
}

double CostumeBonus(const UserDataEntity& player, eCostumeBonus bonus, double start) {
    for (const int stat : SpecialStatsOf(bonus))
        start += player.GetCostumeNewSpecialStat(stat).first;
    return start;
}

double CostumeFactor(const UserDataEntity& player, eCostumeBonus bonus) {
    const double factor = CostumeBonus(player, bonus);
    // A sum of 0 means that no costume contributes, and multiplying by it would wipe out the
    // caller's value.
    return factor == 0 ? 1 : factor;
}

std::pair<double, double> CostumeBuff(const UserDataEntity& player, eCostumeBonus buff) {
    // Only the first stat of the row is read, since a duration and a strength cannot be summed
    // like percentages.
    return player.GetCostumeNewSpecialStat(SpecialStatsOf(buff).front());
}

std::optional<eCostumeBonus> BonusOfSpecialStat(int specialStat) {
    for (const auto& [bonus, stats] : CostumeBonuses) {
        // Without the test for 0, a costume that has no special stat would match the padding of
        // the AdventureTreats row.
        if (specialStat != 0 && std::ranges::count(stats, specialStat) != 0) return bonus;
    }
    return std::nullopt;
}

}  // namespace game
