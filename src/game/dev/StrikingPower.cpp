#include "game/dev/StrikingPower.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "engine/base/Text.h"
#include "stats/HeroPower.h"

namespace game {

// The stats that count for one kind of hit only. His power takes each kind for all that he does.
static bool IsOfOneKind(std::string_view stat) {
    return Contains(stat, "normal_attack") || Contains(stat, "enhance") || Contains(stat, "skill");
}

double GetStrikingPower() {
    constexpr double Attacks = 7, PowerAttacks = 3;  // one in eight, which deals so much more
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) return 0;
    const Stat& stats = hero->GetBaseStats();
    const auto share = [&](eWeaponType weapon, eAttackType kind) {
        HitInfo hit;
        hit._weaponType = weapon;
        hit._attackType = kind;
        return 1 + KindPercent(stats, hit) / 100;
    };
    double blows = 0;
    for (const eWeaponType weapon : {eWeaponType::dagger, eWeaponType::bow}) {
        blows += Attacks * share(weapon, eAttackType::NormalAttack) +
                 PowerAttacks * share(weapon, eAttackType::EnhanceAttack);
    }
    Stat common = stats;
    common.hp = 0;
    common.add_armor_hp = 0;
    for (int stat = 0; stat < static_cast<int>(eStat::Count); ++stat) {
        if (IsOfOneKind(Stat::NameOf(eStat{stat}))) common.Set(eStat{stat}, 0);
    }
    return blows * Utils::GetHeroPower(common).ToDouble();
}

}  // namespace game
