#pragma once

#include <initializer_list>

#include "battle/HitInfo.h"
#include "core/enums/StageType.h"
#include "game/GameState.h"
#include "stats/Stat.h"

// The words in which the formulas of combat are written.
namespace game {

inline bool IsMode(eStageType mode) { return gameState.StageType == mode; }

constexpr double Factor(double percent) { return 1 + percent * 0.01; }

// `value` times the factor of each of the stats, from left to right.
inline double Layered(const Stat& stats, double value, std::initializer_list<eStat> layers) {
    if (value == 0) return 0;
    for (const eStat layer : layers) value *= Factor(stats.Get(layer));
    return value;
}

// 0 for a hit without a weapon.
constexpr double ByWeapon(eWeaponType weapon, double dagger, double bow) {
    return weapon == eWeaponType::dagger ? dagger : weapon == eWeaponType::bow ? bow : 0;
}

// What the kind of a hit adds to the actor's attack: an attack, a power attack or a skill.
double KindPercent(const Stat& stats, const HitInfo& hit);

}  // namespace game
