/*
 * Gathers the damage that our side deals to followed targets and turns it into yields. Follow
 * hooks a target's hit callback, which passes each blow to Note; Note adds it to sums by kind and
 * by number, and Tell and CountOf read those sums.
 */
#include "game/dev/worth/Blows.h"

#include <algorithm>

#include "battle/Entity.h"
#include "battle/HitInfo.h"

namespace game {

void Blows::Follow(Entity& target) {
    // The pair of address and life lets callers follow the same target every frame without
    // counting its blows twice, while a new life is hooked again.
    if (!_followed.insert({&target, target.GetLife()}).second) return;
    target.CallBackBeHit.Add(this, [this](Entity* hurt, const HitInfo* hit) {
        if (hit->_entity && hit->_entity->GetTeamType() == eTeamType::My) Note(*hit, *hurt);
    });
}

// Whether it was critical is chance, so it counts as the mean of both.
void Blows::Note(const HitInfo& hit, const Entity& target) {
    const double critical = hit._entity->GetCriticalDamagePer(hit);
    const double chance = std::clamp(hit._criticalPer / 100, 0.0, 1.0);
    // With a critical factor of 2 and a chance of 25 %, a critical 200 and a plain 100 both count
    // as 100 * 1.25 = 125.
    const double damage =
        hit._damage.ToDouble() / (hit._isCritical ? critical : 1) * (1 + chance * (critical - 1));
    const bool isDot = hit._subAttackType == eSubAttackType::Dot;
    const std::string number = ToText(hit._idx) + (isDot ? " over time" : "");
    Sum& kind =
        _kinds["blow " + number + (target.GetUnitType() == eUnitType::Boss ? " on bosses" : "") +
               (target.IsCCState() ? " that ail" : "")];
    kind.Damage += damage;
    ++kind.Count;
    _damage[number] += damage;
    _normalCount += hit._attackType == eAttackType::NormalAttack;
    ++_counts[hit._idx];
}

Yields Blows::Tell() const {
    Yields yields;
    for (const auto& [name, kind] : _kinds) yields[PartMark + name] = kind.Damage / kind.Count;
    for (const auto& [number, damage] : _damage) {
        yields[PartMark + ("damage by " + number)] = damage;
        yields["all damage"] += damage;
    }
    return yields;
}

int Blows::CountOf(int number) const {
    const auto found = _counts.find(number);
    return found == _counts.end() ? 0 : found->second;
}

}  // namespace game
