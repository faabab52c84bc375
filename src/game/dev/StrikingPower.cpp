#include "game/dev/StrikingPower.h"

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "core/Constants.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Text.h"
#include "playerdata/growth/SkillUserData.h"
#include "stats/HeroPower.h"
#include "tables/hero/SkillTables.h"

namespace game {

// His power takes each kind of hit for all that he does, and counts what does not help with a boss.
static bool IsLeftOut(std::string_view stat) {
    constexpr std::string_view Words[] = {"normal_attack",  "enhance",        "skill",
                                          "monster_damage", "damage_monster", "damage_reduction"};
    return std::ranges::any_of(Words, [=](std::string_view word) { return Contains(stat, word); });
}

double GetStrikingPower() {
    // Of eight attacks one is powerful and deals so much more. Meanwhile each skill deals as much
    // as so many.
    constexpr double Attacks = 7, PowerAttacks = 3, SkillHits = 5;
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) return 0;
    const Stat& stats = hero->GetBaseStats();
    const auto share = [&](eWeaponType weapon, eAttackType kind, int skill = 0) {
        HitInfo hit;
        hit._idx = skill;
        hit._weaponType = weapon;
        hit._attackType = kind;
        return 1 + KindPercent(stats, hit) / 100;
    };
    double blows = 0;
    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
        blows += Attacks * share(weapon, eAttackType::NormalAttack) +
                 PowerAttacks * share(weapon, eAttackType::EnhanceAttack);
    }
    for (const int id : KxUserData::GetEquipSkills()) {
        const SkillSpecData* skill = KxSpecData::GetSkill(id);
        if (!skill || skill->skill_type == Utils::SKILL_TYPE_PASSIVE) continue;
        const bool isOfBow = skill->weapon_type == ToName(eWeaponType::bow);
        blows += SkillHits *
                 share(isOfBow ? eWeaponType::bow : eWeaponType::dagger, eAttackType::Skill, id);
    }
    Stat common = stats;
    common.hp = 0;
    common.add_armor_hp = 0;
    for (int stat = 0; stat < static_cast<int>(eStat::Count); ++stat) {
        if (IsLeftOut(Stat::NameOf(eStat{stat}))) common.Set(eStat{stat}, 0);
    }
    return blows * Utils::GetHeroPower(common).ToDouble();
}

}  // namespace game
