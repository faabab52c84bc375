#pragma once

#include "battle/hits/Percent.h"

namespace game {

// What stands against the evasion of a target.
inline double EffectiveHit(const Stat& stats, eAttackType attack) {
    using enum eStat;
    double percent =
        Layered(stats, stats.hit_per,
                {hyper_hit_per, core_hit_per, fighting_hit_per, epic_hit_per, ultra_hit_per});
    if (attack == eAttackType::EnhanceAttack) percent += stats.enhance_attack_hit_per;
    if (attack == eAttackType::NormalAttack) percent += stats.normal_attack_hit_per;
    if (attack == eAttackType::Skill) percent += stats.skill_hit_per;
    return stats.hit * Factor(percent);
}

}  // namespace game
