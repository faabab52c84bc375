// What becomes of a hit's damage when it lands: critical hits, bonuses and reductions.

#include "battle/Entity.h"
#include "battle/hits/HeroPerks.h"
#include "battle/hits/Percent.h"
#include "stats/Stat.h"
#include "tables/hero/Masteries.h"

namespace game {
namespace {

using enum eStat;

constexpr int BossWingOption = 5;
constexpr int MonsterWingOption = 6;
constexpr double MostReduction = 90;

// The bonuses against bosses and monsters are reckoned with a hundredth of single precision.
double LayeredRoughly(const Stat& stats, double value, std::initializer_list<eStat> layers) {
    if (value == 0) return 0;
    for (const eStat layer : layers) value *= 1 + stats.Get(layer) * static_cast<double>(0.01F);
    return value;
}

double BossBonus(const Stat& stats, HitInfo& hit) {
    hit._bossDmgPer *= HeroPerks::RollWingFactor(hit, BossWingOption);
    const double bonus =
        LayeredRoughly(stats, hit._bossDmgPer,
                       {hyper_boss_damage_per, super_boss_damage_per, ultra_boss_damage_per,
                        core_boss_damage_per, fighting_boss_damage_per, epic_boss_damage_per});
    return LayeredRoughly(stats, bonus * stats.GetCostumeBossDamagePer(),
                          {mastery94_boss_damage_per, title_damage_boss_per,
                           mastery_boss_monster_damage_per, card_boss_damage_per});
}

double MonsterBonus(const Stat& stats, HitInfo& hit) {
    hit._monsterDmgPer *= HeroPerks::RollWingFactor(hit, MonsterWingOption);
    const double bonus = LayeredRoughly(
        stats, hit._monsterDmgPer,
        {hyper_monster_damage_per, super_monster_damage_per, ultra_monster_damage_per,
         core_monster_damage_per, fighting_monster_damage_per, mastery95_monster_damage_per,
         epic_monster_damage_per});
    return LayeredRoughly(
        stats, bonus * stats.GetCostumeMonsterDamagePer(),
        {title_damage_monster_per, mastery_normal_monster_damage_per, card_monster_damage_per});
}

double AilmentBonus(const Stat& stats, const HitInfo& hit) {
    double bonus = stats.cc_damage_per * 0.01 + hit._ccDamagePer;
    if (hit._attackType == eAttackType::EnhanceAttack) bonus += stats.cc_enhance_damage_per * 0.01;
    if (hit.IsActiveSkill()) bonus += stats.cc_active_skill_damage_per * 0.01;
    return bonus;
}

void Reduce(BigInt& damage, const Stat& defence) {
    const auto takeOff = [&](double percent) { damage -= ScaledByPercent(damage, percent); };
    if (defence.damage_reduction != 0) {
        double reduction = std::min(MostReduction, defence.damage_reduction);
        if (IsMode(eStageType::DungeonTranscend)) {
            reduction = std::min(defence.transcend_dungeon_damage_reduction_lock, reduction);
            takeOff(defence.transcend_dungeon_damage_reduction);
        }
        takeOff(reduction);
    }
    if (IsMode(eStageType::Pvp)) takeOff(defence.pvp_damage_deduction);
}

double EndPercent(const Stat& stats, const HitInfo& hit) {
    double percent = stats.attack_damage_per_end;
    const auto add = [&](double everywhere, double inArena) {
        percent += everywhere;
        if (IsMode(eStageType::Pvp)) percent += inArena;
    };
    if (hit.IsActiveSkill())
        add(stats.active_damage_per_end, stats.pvp_active_skill_end_damage_per);
    if (hit.IsBuffSkill()) add(stats.buff_damage_per_end, stats.pvp_buff_skill_end_damage_per);
    if (hit._attackType == eAttackType::EnhanceAttack) {
        add(stats.enhance_attack_damage_per_end, stats.pvp_enhance_end_attack_damage);
    }
    return percent + hit._attackDamagePerEnd;
}

// In these three `excess` is the critical chance beyond 100.
double NormalCriticalPower(double power, const Stat& stats, const HitInfo& hit, double excess) {
    power += ByWeapon(hit._weaponType, stats.dagger_normal_attack_critical_power,
                      stats.bow_normal_attack_critical_power);
    power += Layered(stats, stats.normal_attack_critical_power,
                     {hyper_normal_attack_critical_damage, core_normal_attack_critical_damage,
                      fighting_normal_attack_critical_damage, epic_normal_attack_critical_damage,
                      ultra_normal_attack_critical_damage});
    return power + excess * stats.over_normal_attack_critical_rate_to_power;
}

double EnhancedCriticalPower(double power, const Stat& stats, const HitInfo& hit, double excess) {
    power = Layered(stats, power,
                    {enhance_attack_critical_power, hyper_enhance_attack_critical_damage,
                     core_enhance_attack_critical_damage, fighting_enhance_attack_critical_damage,
                     epic_enhance_attack_critical_damage});
    power =
        Layered(stats, power * stats.GetCostumeEnhanceAttackCriticalDamagePer(),
                {ultra_enhance_attack_critical_damage, mastery_enhance_attack_critical_damage_per});
    power *= Factor(ByWeapon(hit._weaponType, stats.epic_dagger_enhance_attack_critical_power,
                             stats.epic_bow_enhance_attack_critical_power));
    return power + excess * stats.over_enhance_attack_critical_rate_to_power;
}

double SkillCriticalPower(double power, const Stat& stats, const HitInfo& hit, double excess) {
    power = power + stats.skill_critical_power + excess * stats.over_skill_critical_rate_to_power;
    if (!hit.GetSkillSpecData()) return power;
    power *= Factor(stats.mastery_skill_critical_damage_per);
    if (hit.IsActiveSkill()) {
        return Layered(stats, power,
                       {hyper_active_skill_critical_damage, ultra_active_skill_critical_damage,
                        fighting_active_skill_critical_damage, epic_active_skill_critical_damage}) *
               stats.GetCostumeActiveSkillCriticalDamagePer() *
               Factor(stats.core_active_skill_critical_damage);
    }
    if (!hit.IsBuffSkill()) return power;
    return Layered(stats, power,
                   {hyper_buff_skill_critical_damage, ultra_buff_skill_critical_damage,
                    core_buff_skill_critical_damage, fighting_buff_skill_critical_damage,
                    epic_buff_skill_critical_damage}) *
           stats.GetCostumeBuffSkillCriticalDamagePer();
}

}  // namespace

void Entity::BeHitDamage(HitInfo& hit) {
    const Stat& stats = hit._entity->GetStats();
    const auto scale = [&](double percent) { hit._damage = ScaledByPercent(hit._damage, percent); };

    double bonus = 0;
    if (_unitType == eUnitType::Boss) {
        bonus = BossBonus(stats, hit);
    } else if (_teamType == eTeamType::Enemy) {
        bonus = MonsterBonus(stats, hit);
    }
    if (_unitType == eUnitType::None || _unitType == eUnitType::Boss) {
        bonus += HeroPerks::LowHpBonus(hit, *this);
    }
    scale(bonus * 100 + 100);

    if (IsCCState()) hit.SetDamagePer(AilmentBonus(stats, hit) + 1);
    const double stunFactor = IsStun() ? HeroPerks::StrikeStunned(hit) : 1;
    scale(hit._damageIncrease + 100);
    Reduce(hit._damage, GetStats());

    const Entity* hero = HeroPerks::HeroOf(hit);
    const double streakFactor = hero ? Factor(hero->GetStats().mastery74_end_damage) : 1;
    scale(stunFactor * streakFactor * EndPercent(stats, hit) + 100);
    if (hit._addDamageMultiply != 0) hit.SetDamagePer(hit._addDamageMultiply);
}

double Entity::GetCriticalPer(const HitInfo& hit) const {
    const Stat& stats = GetStats();
    const eWeaponType weapon = hit._weaponType;
    double chance = Layered(
        stats, stats.critical_rate,
        {hyper_critical_rate, super_critical_rate, ultra_critical_rate, core_critical_rate,
         fighting_critical_rate, epic_critical_rate, ultimate_critical_rate, title_critical_rate,
         costume_critical_rate, rune444_critical_rate, card_critical_rate, legend_critical_rate});
    if (hit._attackType == eAttackType::Skill) {
        chance += stats.skill_critical_rate * Factor(stats.mastery_skill_critical_rate);
        if (hit.IsActiveSkill()) chance += stats.active_skill_critical_rate;
        chance += ByWeapon(weapon, stats.dagger_skill_critical_rate, stats.bow_skill_critical_rate);
    } else if (hit._attackType == eAttackType::NormalAttack) {
        chance += stats.normal_attack_critical_rate;
        chance +=
            ByWeapon(weapon, stats.dagger_normal_attack_critical, stats.bow_normal_attack_critical);
        chance += HeroPerks::CardCriticalRate(hit);
    } else if (hit._attackType == eAttackType::EnhanceAttack) {
        chance += stats.enhance_attack_critical_rate;
        chance *= Factor(ByWeapon(weapon, stats.epic_dagger_enhance_attack_critical_rate,
                                  stats.epic_bow_enhance_attack_critical_rate));
    }
    if (!IsMode(eStageType::DungeonTranscend)) return chance;
    return std::min(chance, GetCapOwner().GetStats().transcend_dungeon_critical_rate_lock);
}

double Entity::GetCriticalDamagePer(const HitInfo& hit) const {
    const Stat& stats = GetStats();
    double power = Layered(
        stats, stats.critical_power,
        {hyper_critical_damage, super_critical_damage, ultra_critical_damage, core_critical_damage,
         fighting_critical_damage, epic_critical_damage, ultimate_critical_damage});
    power = Layered(
        stats, power * stats.GetCostumeCriticalDamagePer(),
        {mastery_critical_damage, title_critical_damage, transcend_dungeon_critical_damage_per,
         card_critical_damage, legend_critical_damage_per});
    if (_teamType == eTeamType::My) power += HeroPerks::HighHpCriticalPower(hit);
    const double excess = std::max(hit._criticalPer - 100, 0.0);
    power += excess * stats.over_critical_rate_to_power;

    if (hit._attackType == eAttackType::Skill) {
        power = SkillCriticalPower(power, stats, hit, excess);
    } else if (hit._attackType == eAttackType::EnhanceAttack) {
        power = EnhancedCriticalPower(power, stats, hit, excess);
    } else if (hit._attackType == eAttackType::NormalAttack) {
        power = NormalCriticalPower(power, stats, hit, excess);
        const double desperation =
            IsCCState() ? HeroPerks::Mastery(hit, Masteries::Desperation) : 0;
        if (desperation != 0) power *= desperation;
    }

    // One stat is both the share of hp below which a boss is finished, and the factor.
    const double finisher = stats.kill_monster_hp_per_and_boss_cri_dmg;
    const Entity* target = hit._target.Get();
    if (finisher > 0 && target && target->_unitType == eUnitType::Boss &&
        finisher * 0.01 > target->GetHpRate()) {
        power *= finisher;
    }
    return power * 0.01;
}

}  // namespace game
