// What the stat screens show.

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/Constants.h"
#include "core/rules/PlayRules.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/live/VipTables.h"

namespace game {
namespace {

using enum eStat;

constexpr double MostDamageReduction = 90;

double Raised(const Stat& stats, double value, std::initializer_list<eStat> percents) {
    return stats.PercentProduct(percents, value);
}

template <eStat Value, eStat Percent>
double Raised(const Stat& stats) {
    return Raised(stats, stats.Get(Value), {Percent});
}

// In percent, or 0 while the costumes give less than one percent.
template <double (Stat::*Factor)() const>
double CostumePercent(const Stat& stats) {
    const double percent = (stats.*Factor)() * 100;
    return percent <= 100.999 ? 0 : percent;
}

double TotalHit(const Stat& s) {
    return Raised(
        s, s.hit,
        {hit_per, hyper_hit_per, ultra_hit_per, core_hit_per, fighting_hit_per, epic_hit_per});
}

double TotalHp(const Stat& s) {
    const double own = (1 + s.hp_multiply) * Raised(s, s.hp.ToDouble() + s.add_armor_hp, {hp_per});
    const double raised =
        Raised(s, own, {hyper_hp_per, ultra_hp_per, super_hp_per, card_hp_per, core_hp_per});
    return Raised(s, s.GetCostumeHpPer() * raised,
                  {altar_hp_per, title_hp_per, fighting_hp_per, epic_hp_per, ultimate_hp_per,
                   mastery_hp_per, legend_hp_per, pvp_hp_multiply});
}

double TotalAttack(const Stat& s) {
    HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) return 0;

    const BigInt hpPercent = BigInt::FromDouble(s.hp_per_to_attack_damage_per * 0.01 * 100);
    const double fromHp = (hero->GetMaxHp() * hpPercent / 100).ToDouble();
    const double excessSpeed =
        std::max(0.0, hero->GetAttackSpeedValue() - Utils::Shared().ATTACK_SPEED_OVER_RIMIT);
    const double fromSpeed = 1 + excessSpeed * s.over_attack_speed_to_attack_damage_per * 0.01;

    const double percent =
        s.GetCostumeAttackDamagePer() *
        Raised(s, s.attack_damage_per,
               {hyper_attack_damage_per, card_attack_damage_per, super_attack_damage_per,
                altar_attack_per, core_attack_damage_per, fighting_attack_damage_per,
                epic_attack_damage_per, ultimate_attack_damage_per, mastery92_attack_damage_per,
                title_attack_damage_per, pvp_attack_damage_per, costume_buff_attack_damage_per,
                legend_attack_damage_per});
    const double flat = Raised(
        s, (s.attack_damage.ToDouble() + s.add_weapon_attack_damage) * (1 + s.damage_multiply),
        {pvp_attack_damage_multiply});
    return fromSpeed * ((1 + percent * 0.01) * (fromHp + flat));
}

double TotalItemDrop(const Stat&) {
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    const OptionSpecData* base = KxSpecData::GetOption("hero_item_drop_per");
    if (!hero || !base) return 0;
    const double percent = base->value_0 + hero->_heroStats.GetStat().item_drop_per +
                           KxSpecData::GetVipBonus(eVipBuffType::add_item_per);
    return percent * CostumeFactor(KxUserData::Mine(), eCostumeBonus::DropFactor);
}

struct ComputedKey {
    std::string_view Key;
    double (*Compute)(const Stat&);
};

constexpr ComputedKey ComputedKeys[] = {
    {"attack_damage", Raised<attack_damage, pvp_attack_damage_multiply>},
    {"hp", Raised<hp, pvp_hp_multiply>},
    {"attack_speed", Raised<attack_speed, pvp_attack_speed_multiply>},
    {"damage_increase", Raised<damage_increase, pvp_damage_increase_multiply>},
    {"pvp_buff_skill_damage_per",
     Raised<pvp_buff_skill_damage_per, pvp_buff_skill_damage_multiply>},
    {"damage_reduction",
     [](const Stat& s) { return std::min(MostDamageReduction, s.damage_reduction); }},
    {"calculate_hit", TotalHit},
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
    const auto computed = std::ranges::find(ComputedKeys, key, &ComputedKey::Key);
    return computed != std::end(ComputedKeys) ? computed->Compute(*this) : GetPlainValue(key);
}

}  // namespace game
