// What a hit carries when it is built, and how fast an actor strikes.
//
// The growth layers of a percent multiply it, so they are worth nothing while it is 0.

#include "battle/Entity.h"
#include "battle/KxEntity.h"
#include "battle/hits/HeroPerks.h"
#include "battle/hits/Percent.h"
#include "core/Constants.h"
#include "stats/Stat.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

using enum eStat;

BigInt PlainAttack(const Stat& stats) {
    return ScaledByPercent(stats.attack_damage + BigInt::FromDouble(stats.add_weapon_attack_damage),
                           stats.pvp_attack_damage_multiply + 100);
}

// Tables hold a monster's attack a hundredfold, and a boss's ten thousandfold.
BigInt MonsterDamage(const BigInt& attack, eUnitType unit, const Stat& hero) {
    if (unit == eUnitType::None && IsMode(eStageType::DungeonCard)) return attack;
    const double transcend = hero.transcend_dungeon_buff_monster_damage_down_mul;
    double first = 0;
    double second = 1 + hero.all_monster_damage_down_mul * 0.01;
    if (unit == eUnitType::Boss) {
        first = hero.boss_damage_down_per + hero.all_monster_damage_down_per + 100;
        second = (second + transcend) * 100;
    } else {
        first = hero.monster_damage_down_per + 100 + hero.all_monster_damage_down_per;
        second += hero.monster_damage_down_mul;
        if (unit == eUnitType::None) second += transcend;
    }
    first *= Factor(hero.mastery_all_monster_damage_down_per);
    const auto divisor = [](double value) {
        return std::max(BigInt::FromDouble(value), BigInt(1));
    };
    return attack / divisor(first) / divisor(second);
}

double GeneralPercent(const Stat& stats, eWeaponType weapon) {
    double percent = Layered(
        stats, stats.attack_damage_per,
        {card_attack_damage_per, super_attack_damage_per, hyper_attack_damage_per,
         ultra_attack_damage_per, core_attack_damage_per, fighting_attack_damage_per,
         epic_attack_damage_per, ultimate_attack_damage_per, mastery92_attack_damage_per,
         mastery_attack_damage_per, title_attack_damage_per, pvp_attack_damage_per,
         costume_special_10_value, costume_buff_attack_damage_per, legend_attack_damage_per});
    percent = percent * stats.GetCostumeAttackDamagePer() * Factor(stats.altar_attack_per);
    percent += ByWeapon(weapon, stats.dagger_attack_damage_per, stats.bow_attack_damage_per);
    if (!IsMode(eStageType::DungeonTranscend)) return percent;
    percent *= Factor(ByWeapon(weapon, stats.transcend_dungeon_dagger_attack_damage_per,
                               stats.transcend_dungeon_bow_attack_damage_per));
    return percent * Factor(stats.transcend_dungeon_attack_damage_per);
}

double EnhancedPercent(const Stat& stats, eWeaponType weapon) {
    const bool isArena = IsMode(eStageType::Pvp);
    double percent = Layered(stats, stats.enhance_attack_damage_per,
                             {hyper_enhance_attack_damage, super_enhance_attack_damage});
    if (isArena) percent *= Factor(stats.pvp_enhance_attack_damage);
    percent = Layered(stats, percent,
                      {ultra_enhance_attack_damage, core_enhance_attack_damage,
                       fighting_enhance_attack_damage, epic_enhance_attack_damage,
                       ultimate_enhance_attack_damage, passive_enhance_attck_damage_per,
                       title_enhance_attack_damage_per, mastery73_enhance_attack_damage,
                       mastery_enhance_attack_damage, legend_enhance_attack_damage_per});
    percent *= stats.GetCostumeEnhanceAttackDamagePer();
    if (!isArena) percent *= 1 + stats.all_monster_enhance_attack_damage_per * 0.1;  // in tenths
    percent += ByWeapon(weapon, stats.dagger_enhance_damage_per, stats.bow_enhance_damage_per);
    return percent * Factor(ByWeapon(weapon, stats.epic_dagger_enhance_attack_damage,
                                     stats.epic_bow_enhance_attack_damage));
}

double WithBuffSkill(double percent, const Stat& stats) {
    const double costume = stats.GetCostumeBuffSkillDamagePer();
    if (!IsMode(eStageType::Pvp)) {
        return percent +
               Layered(
                   stats, stats.buff_skill_damage_per,
                   {hyper_buff_skill_damage, super_buff_skill_damage, title_buff_skill_damage_per,
                    ultra_buff_skill_damage, core_buff_skill_damage, fighting_buff_skill_damage,
                    epic_buff_skill_damage, ultimate_buff_skill_damage,
                    all_monster_buff_skill_damage_per, legend_buff_skill_damage_per}) *
                   costume;
    }
    const double own =
        Layered(stats, stats.buff_skill_damage_per,
                {hyper_buff_skill_damage, super_buff_skill_damage, ultra_buff_skill_damage,
                 core_buff_skill_damage, fighting_buff_skill_damage, epic_buff_skill_damage,
                 ultimate_buff_skill_damage, title_buff_skill_damage_per});
    percent +=
        Layered(stats, own * costume, {legend_buff_skill_damage_per, pvp_buff_skill_damage_per});
    return percent * Factor(stats.pvp_buff_skill_damage_multiply);
}

double WithActiveSkill(double percent, const Stat& stats, eWeaponType weapon) {
    const eStat place =
        IsMode(eStageType::Pvp) ? pvp_active_skill_damage_per : all_monster_active_skill_damage_per;
    percent +=
        Layered(stats, stats.active_skill_damage_per,
                {place, hyper_active_skill_damage, super_active_skill_damage,
                 ultra_active_skill_damage, core_active_skill_damage, fighting_active_skill_damage,
                 epic_active_skill_damage, ultimate_active_skill_damage,
                 title_active_skill_damage_per, legend_active_skill_damage_per}) *
        stats.GetCostumeActiveSkillDamagePer();
    return percent + ByWeapon(weapon, stats.dagger_active_skill_damage_per,
                              stats.bow_active_skill_damage_per);
}

double SkillPercent(const Stat& stats, const HitInfo& hit) {
    double percent = stats.skill_damage;
    if (IsMode(eStageType::DungeonTranscend)) {
        percent *=
            Factor(ByWeapon(hit._weaponType, stats.transcend_dungeon_buff_dagger_skill_damage_per,
                            stats.transcend_dungeon_buff_bow_skill_damage_per));
    }
    percent = Layered(stats, percent,
                      {hyper_skill_damage, core_skill_damage, fighting_skill_damage,
                       epic_skill_damage, ultra_skill_damage});
    const SkillSpecData* skill = KxSpecData::GetSkill(hit._idx);
    if (!skill) return percent;
    if (skill->skill_type == Utils::SKILL_TYPE_BUFF) return WithBuffSkill(percent, stats);
    if (skill->skill_type != Utils::SKILL_TYPE_ACTIVE) return percent;
    return WithActiveSkill(percent, stats, hit._weaponType);
}

}  // namespace

double KindPercent(const Stat& stats, const HitInfo& hit) {
    switch (hit._attackType) {
        case eAttackType::EnhanceAttack:
            return EnhancedPercent(stats, hit._weaponType);
        case eAttackType::Skill:
            return SkillPercent(stats, hit);
        case eAttackType::NormalAttack:
            return Layered(
                stats, stats.normal_attack_damage_per,
                {hyper_normal_attack_per, core_normal_attack_per, fighting_normal_attack_per,
                 epic_normal_attack_per, ultra_normal_attack_per});
        default:
            return 0;
    }
}

HitInfo Entity::GetHitInfo(int idx, eWeaponType weapon, eAttackType attack, double,
                           SkillData* skill) {
    HitInfo hit;
    hit._idx = idx;
    hit._entity = this;
    hit._skillData = skill;
    hit._weaponType = weapon;
    hit._attackType = attack;
    hit._damage = GetAttackTypeDamagePer(hit);
    if (_teamType == eTeamType::Enemy) hit._damageFontColor = Red;
    return hit;
}

BigInt Entity::GetAttackTypeDamagePer(const HitInfo& hit) const {
    if (_teamType != eTeamType::Enemy)
        return ScaledByPercent(GetTotalAttack(hit._weaponType), KindPercent(GetStats(), hit) + 100);
    const Entity* hero = KxEntity::GetHero();
    return MonsterDamage(PlainAttack(GetStats()), _unitType,
                         hero ? hero->GetStats() : Entity::GetStats());
}

BigInt Entity::GetTotalAttack(eWeaponType weapon) const {
    const Stat& stats = GetStats();
    BigInt damage = PlainAttack(stats);
    if (stats.damage_multiply > 1) damage = ScaledByPercent(damage, stats.damage_multiply * 100);
    if (stats.hp_per_to_attack_damage_per != 0) {
        damage += ScaledByPercent(GetMaxHp(), stats.hp_per_to_attack_damage_per);
    }
    damage = ScaledByPercent(damage, GeneralPercent(stats, weapon) + 100);
    if (const double rate = stats.over_attack_speed_to_attack_damage_per; rate != 0) {
        const double excess = GetAttackSpeedValue() - Utils::Shared().ATTACK_SPEED_OVER_RIMIT;
        if (excess > 0) damage = ScaledByPercent(damage, excess * rate + 100);
    }
    return damage;
}

// The two multipliers scale the bonus, not the hp.
BigInt Entity::GetMaxHp() const {
    const Stat& stats = GetStats();
    const BigInt base = stats.hp + BigInt::FromDouble(stats.add_armor_hp);
    if (stats.hp_per == 0) return base;
    double bonus =
        Layered(stats, stats.hp_per,
                {hyper_hp_per, ultra_hp_per, super_hp_per, core_hp_per, fighting_hp_per,
                 epic_hp_per, ultimate_hp_per, card_hp_per, altar_hp_per, mastery_hp_per});
    bonus = Layered(stats, bonus * stats.GetCostumeHpPer(), {title_hp_per, legend_hp_per});
    if (IsMode(eStageType::DungeonTranscend)) bonus *= Factor(stats.transcend_dungeon_hp_per);
    if (stats.hp_multiply > 0) bonus *= stats.hp_multiply;
    if (IsMode(eStageType::Pvp) && stats.pvp_hp_multiply > 0) bonus *= stats.pvp_hp_multiply;
    return ScaledByPercent(base, bonus + 100);
}

double Entity::GetAttackSpeedValue() const {
    const Stat& stats = GetStats();
    double speed = stats.attack_speed +
                   ByWeapon(GetWeaponType(), stats.dagger_attack_speed, stats.bow_attack_speed);
    speed = Layered(stats, speed,
                    {hyper_attack_speed, ultra_attack_speed, core_attack_speed,
                     fighting_attack_speed, epic_attack_speed, ultimate_attack_speed,
                     super_attack_speed_per, card_attack_speed_per, mastery_attack_speed_per});
    speed = Layered(stats, speed * stats.GetCostumeAttackSpeedPer(),
                    {legend_attack_speed_per, rune432_attack_speed_per, title_attack_speed_per});
    return IsMode(eStageType::Pvp) ? speed * Factor(stats.pvp_attack_speed_multiply) : speed;
}

double Entity::GetAttackSpeed() const {
    const Entity& owner = GetCapOwner();
    double cap = owner._skill46 ? HeroPerks::ValueOf(*owner._skill46)
                                : Utils::Shared().ATTACK_SPEED_OVER_RIMIT;
    if (IsMode(eStageType::Pvp) && owner._pvpSkill12) {
        const double arenaCap = owner._pvpSkill12->special_stat_value_02;
        cap = owner._skill46 ? std::max(arenaCap, cap) : arenaCap;
    }
    if (IsMode(eStageType::DungeonTranscend)) {
        cap = std::min(cap, owner.GetStats().transcend_dungeon_max_attack_speed_lock);
    }
    return std::min(GetAttackSpeedValue(), cap) / 100;
}

}  // namespace game
