/*
 * Copies the nonzero numbers of a stat block into short lists, so that adding the block to a total
 * again and again touches just those fields. CopyFrom replaces what was held before; AddTo can
 * then run any number of times.
 */
#include "stats/StatShare.h"

#include <algorithm>

namespace game {
namespace {

#define SHARED_NUMBER(name) &Stat::name,
#define SHARED_APART(name)
constexpr double Stat::*NumberFields[] = {EACH_STAT(SHARED_NUMBER, SHARED_APART)};

bool IsCap(double Stat::*field) {
    return field == &Stat::transcend_dungeon_max_attack_speed_lock ||
           field == &Stat::transcend_dungeon_damage_reduction_lock ||
           field == &Stat::transcend_dungeon_critical_rate_lock;
}

}  // namespace

void StatShare::CopyFrom(const Stat& block) {
    _numbers.clear();
    _caps.clear();
    for (const auto field : NumberFields) {
        if (block.*field != 0) (IsCap(field) ? _caps : _numbers).push_back({field, block.*field});
    }
    _attackDamage = block.attack_damage;
    _hp = block.hp;
}

void StatShare::AddTo(Stat& total) const {
    for (const auto& [field, value] : _numbers) total.*field += value;
    // Caps do not add up: 20 in the total and 30 here give 30.
    for (const auto& [field, value] : _caps) total.*field = std::max(total.*field, value);
    if (_attackDamage != 0) total.attack_damage += _attackDamage;
    if (_hp != 0) total.hp += _hp;
}

}  // namespace game
