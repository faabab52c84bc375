// What the stat screens show.

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Accuracy.h"
#include "core/rules/PlayRules.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "tables/OptionSpecData.h"
#include "tables/live/VipTables.h"

namespace game {
namespace {

using enum eStat;

// In percent: a reduction of 95 is shown as 90.
constexpr double MostDamageReduction = 90;

// The stat is the starting value and the one percent stat is applied to it. Both are template
// arguments, so that each pair becomes a plain function that fits into the table below.
template <eStat Value, eStat Percent>
double Raised(const Stat& stats) {
    static constexpr eStat percents[] = {Percent};
    return stats.PercentProduct(percents, stats.Get(Value));
}

// In percent, or 0 while the costumes give less than one percent.
template <double (Stat::*Factor)() const>
double CostumePercent(const Stat& stats) {
    // The factor is shown whole and not as its gain: 1.25 gives 125. A factor of 1.005 gives
    // 100.5, which is under the limit and shows as 0.
    const double percent = (stats.*Factor)() * 100;
    return percent <= 100.999 ? 0 : percent;
}

// The totals are those of the hero's fight.
double TotalAttack(const Stat&) {
    // The stats passed in are ignored, since the attack also depends on the weapon in hand.
    // Without a hero entity the screen gets 0.
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    return hero ? hero->GetTotalAttack(hero->GetWeaponType()).ToDouble() : 0;
}

// Like the attack, it is asked of the hero entity and ignores the stats passed in.
double TotalHp(const Stat&) {
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    return hero ? hero->GetMaxHp().ToDouble() : 0;
}

double TotalItemDrop(const Stat& s) {
    // The three percents are added first and the costume factor multiplies their sum: 10, 20 and 5
    // with a factor of 1.2 give 42. The factor is that of our own player, whoever's stats are
    // passed in.
    return (KxSpecData::GetOptionValue("hero_item_drop_per") + s.item_drop_per +
            KxSpecData::GetVipBonus(eVipBuffType::add_item_per)) *
           CostumeFactor(KxUserData::Mine(), eCostumeBonus::DropFactor);
}

// A plain function pointer is enough because no entry captures anything, and it lets the whole
// table be constexpr.
struct ComputedKey {
    std::string_view Key;
    double (*Compute)(const Stat&);
};

// An entry here hides the plain stat of the same name: "attack_damage" shows the raised value and
// not the bare field. The pack entries turn fractions into percents, 0.15 into 15.
constexpr ComputedKey ComputedKeys[] = {
    {"attack_damage", Raised<attack_damage, pvp_attack_damage_multiply>},
    {"hp", Raised<hp, pvp_hp_multiply>},
    {"attack_speed", Raised<attack_speed, pvp_attack_speed_multiply>},
    {"damage_increase", Raised<damage_increase, pvp_damage_increase_multiply>},
    {"pvp_buff_skill_damage_per",
     Raised<pvp_buff_skill_damage_per, pvp_buff_skill_damage_multiply>},
    {"damage_reduction",
     [](const Stat& s) { return std::min(MostDamageReduction, s.damage_reduction); }},
    {"calculate_hit", [](const Stat& s) { return EffectiveHit(s, eAttackType::None); }},
    {"calculate_hp", TotalHp},
    {"calculate_attack_damage", TotalAttack},
    {"item_drop_per", TotalItemDrop},

    {"pack_training_discount_per_desc",
     [](const Stat&) { return Utils::GetTrainingDiscountPer() * 100; }},
    {"pack_item_drop_add_per_desc", [](const Stat&) { return Utils::GetItemDropPer() * 100; }},
    {"pack_crystal_dungeon_add_per_desc",
     [](const Stat&) { return Utils::GetCrystalDungeonRewardAddPer() * 100; }},
    {"pack_offline_reward_add_per_desc",
     [](const Stat&) { return Utils::GetOfflineRewardAddPer() * 100; }},

    {"costume_attack_damage_per", CostumePercent<&Stat::GetCostumeAttackDamagePer>},
    {"costume_hp_per", CostumePercent<&Stat::GetCostumeHpPer>},
    {"costume_attack_speed_per", CostumePercent<&Stat::GetCostumeAttackSpeedPer>},
    {"costume_critical_damage", CostumePercent<&Stat::GetCostumeCriticalDamagePer>},
    {"costume_active_skill_damage", CostumePercent<&Stat::GetCostumeActiveSkillDamagePer>},
    {"costume_buff_skill_damage", CostumePercent<&Stat::GetCostumeBuffSkillDamagePer>},
    {"costume_enhance_attack_damage", CostumePercent<&Stat::GetCostumeEnhanceAttackDamagePer>},
    {"costume_active_skill_critical_damage",
     CostumePercent<&Stat::GetCostumeActiveSkillCriticalDamagePer>},
    {"costume_buff_skill_critical_damage",
     CostumePercent<&Stat::GetCostumeBuffSkillCriticalDamagePer>},
    {"costume_enhance_attack_critical_damage",
     CostumePercent<&Stat::GetCostumeEnhanceAttackCriticalDamagePer>},
    {"costume_monster_damage_per", CostumePercent<&Stat::GetCostumeMonsterDamagePer>},
    {"costume_boss_damage_per", CostumePercent<&Stat::GetCostumeBossDamagePer>},
    {"costume_damage_increase", CostumePercent<&Stat::GetCostumeDamageIncreasePer>}};

}  // namespace

double Stat::GetStatValue(std::string_view key) const {
    // The whole key has to match, so "costume_hp_perper" does not find "costume_hp_per" and goes
    // on to GetPlainValue, like each key that is not in the table.
    const auto computed = std::ranges::find(ComputedKeys, key, &ComputedKey::Key);
    return computed != std::end(ComputedKeys) ? computed->Compute(*this) : GetPlainValue(key);
}

}  // namespace game
