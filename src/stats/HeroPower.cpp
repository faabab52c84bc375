#include "stats/HeroPower.h"

#include <algorithm>
#include <limits>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "stats/Stat.h"

namespace game {
namespace {

using enum eStat;
using Percents = std::initializer_list<eStat>;

// Numbers beyond a double stay at its end.
BigInt Whole(double value) {
    constexpr double Most = std::numeric_limits<double>::max();
    return BigInt::FromDouble(std::clamp(value, -Most, Most));
}

double Finite(const BigInt& value) {
    return std::min(value.ToDouble(), std::numeric_limits<double>::max());
}

// The factor counts to two decimals.
BigInt Scaled(const Stat& stats, const BigInt& flat, double factor, Percents layers) {
    return flat * Whole(stats.PercentProduct(layers, factor * 100)) / 100;
}

BigInt AttackPart(const Stat& s) {
    return Scaled(s, s.attack_damage + Whole(s.add_weapon_attack_damage),
                  (1 + s.damage_multiply) * s.GetCostumeAttackDamagePer(),
                  {attack_damage_per, hyper_attack_damage_per, ultra_attack_damage_per,
                   core_attack_damage_per, fighting_attack_damage_per, epic_attack_damage_per,
                   ultimate_attack_damage_per, altar_attack_per, card_attack_damage_per,
                   super_attack_damage_per, mastery_attack_damage_per, title_attack_damage_per,
                   legend_attack_damage_per});
}

BigInt HpPart(const Stat& s) {
    return Scaled(s, s.hp + Whole(s.add_armor_hp), (1 + s.hp_multiply) * s.GetCostumeHpPer(),
                  {hp_per, hyper_hp_per, ultra_hp_per, core_hp_per, fighting_hp_per, epic_hp_per,
                   ultimate_hp_per, super_hp_per, card_hp_per, altar_hp_per, mastery_hp_per,
                   title_hp_per, legend_hp_per});
}

// A rate above 1 goes on raising the power.
double WithCriticals(const Stat& s, double power) {
    const Percents rateLayers = {
        hyper_critical_rate,   super_critical_rate,    ultra_critical_rate,
        core_critical_rate,    fighting_critical_rate, epic_critical_rate,
        rune444_critical_rate, ultimate_critical_rate, title_critical_rate,
        costume_critical_rate, card_critical_rate,     legend_critical_rate};
    const Percents damageLayers = {hyper_critical_damage,    super_critical_damage,
                                   ultra_critical_damage,    core_critical_damage,
                                   fighting_critical_damage, epic_critical_damage,
                                   ultimate_critical_damage, title_critical_damage,
                                   mastery_critical_damage,  card_critical_damage};
    const double rate = s.PercentProduct(rateLayers, s.critical_rate);
    const double damage =
        s.PercentProduct(damageLayers, s.GetCostumeCriticalDamagePer() * s.critical_power);
    return power * (1 - std::clamp(rate, 0.0, 1.0)) + power * rate * damage;
}

double WithOtherStats(const Stat& s, double power) {
    // `doubledAt` is the value of the stat that doubles the power.
    const auto weigh = [&](eStat stat, double doubledAt, Percents layers = {}, double costume = 1) {
        power *= s.PercentProduct(layers, costume * ((s.Get(stat) + doubledAt) / doubledAt));
    };
    weigh(
        damage_increase, 160,
        {card_damage_increase, hyper_damage_increase, super_damage_increase, title_damage_increase,
         ultra_damage_increase, core_damage_increase, fighting_damage_increase,
         epic_damage_increase, ultimate_damage_increase, mastery_damage_increase},
        s.GetCostumeDamageIncreasePer());
    weigh(attack_speed, 500,
          {hyper_attack_speed, core_attack_speed, fighting_attack_speed, epic_attack_speed,
           ultimate_attack_speed, ultra_attack_speed, mastery_attack_speed_per,
           card_attack_speed_per, title_attack_speed_per, super_attack_speed_per},
          s.GetCostumeAttackSpeedPer());
    weigh(skill_damage, 140,
          {hyper_skill_damage, core_skill_damage, fighting_skill_damage, epic_skill_damage,
           ultra_skill_damage});
    weigh(normal_attack_damage_per, 500,
          {hyper_normal_attack_per, core_normal_attack_per, fighting_normal_attack_per,
           epic_normal_attack_per, ultra_normal_attack_per});
    weigh(normal_attack_critical_power, 850,
          {core_normal_attack_critical_damage, hyper_normal_attack_critical_damage,
           fighting_normal_attack_critical_damage, epic_normal_attack_critical_damage,
           ultra_normal_attack_critical_damage});
    weigh(enhance_attack_damage_per, 500,
          {title_enhance_attack_damage_per, passive_enhance_attck_damage_per,
           hyper_enhance_attack_damage, super_enhance_attack_damage, core_enhance_attack_damage,
           fighting_enhance_attack_damage, epic_enhance_attack_damage,
           mastery73_enhance_attack_damage, mastery_enhance_attack_damage,
           ultra_enhance_attack_damage},
          s.GetCostumeEnhanceAttackDamagePer());
    weigh(enhance_attack_critical_power, 425,
          {hyper_enhance_attack_critical_damage, core_enhance_attack_critical_damage,
           fighting_enhance_attack_critical_damage, epic_enhance_attack_critical_damage,
           ultra_enhance_attack_critical_damage},
          s.GetCostumeEnhanceAttackCriticalDamagePer());
    weigh(monster_damage_per, 100,
          {super_monster_damage_per, hyper_monster_damage_per, ultra_monster_damage_per,
           title_damage_monster_per, core_monster_damage_per, fighting_monster_damage_per,
           epic_monster_damage_per, card_monster_damage_per},
          s.GetCostumeMonsterDamagePer());
    weigh(boss_damage_per, 110,
          {epic_boss_damage_per, hyper_boss_damage_per, title_damage_boss_per,
           super_boss_damage_per, ultra_boss_damage_per, core_boss_damage_per,
           fighting_boss_damage_per, card_boss_damage_per},
          s.GetCostumeBossDamagePer());
    weigh(damage_reduction, 56);
    weigh(skill_cooltime_speed, 100);
    weigh(enhance_attack_critical_rate, 100);
    weigh(normal_attack_critical_rate, 200);
    weigh(skill_critical_power, 320);
    weigh(skill_critical_rate, 80);
    return power;
}

}  // namespace

BigInt Utils::GetHeroPower(const Stat& stats) {
    const double plain = Finite(AttackPart(stats) + HpPart(stats));
    return Whole(WithOtherStats(stats, WithCriticals(stats, plain)) / 2000);
}

BigInt Utils::GetHeroPower() {
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    return hero ? GetHeroPower(hero->GetBaseStats()) : 0;
}

}  // namespace game
