/*
 * Runs short thrusts whose area reports each arrival to a handler, which passes new targets to the
 * `Strike` of the subclass. `OnCreate` adds the handler, and every `OnAttack` renews the record
 * and the list that it reads.
 */
#include "skills/effects/Forks.h"

#include <algorithm>

#include "battle/AtkColl.h"
#include "battle/Entity.h"
#include "skills/SkillData.h"
#include "skills/SkillTools.h"

namespace game {

COMPONENT(FX_Skill4);
COMPONENT(FX_Enhance4);

void ForkFx::OnCreate() {
    _atkColl->CallEnter.Add(this, [this](Entity* target) {
        // Entries before the first attack are ignored, and whoever leaves and comes back is not
        // struck again.
        if (!_hitInfo || std::ranges::count(_hitList, Ref(target)) > 0) return;
        _hitList.push_back(target);
        Strike(*target, *_hitInfo, _atkColl->GetEntityList().size() == 1);
    });
}

void ForkFx::OnAttack(const Entity& attacker, std::shared_ptr<HitInfo> hit) {
    // A pooled thrust still holds the targets of its last use, who could not be hit otherwise.
    _hitInfo = std::move(hit);
    _hitList.clear();
    _atkColl->Init(&attacker);
    Tween::After(0.06, this, [this] { _atkColl->GetGameObject().SetActive(false); });
    Tween::After(1.15, this, [this] { ReturnToPool(*this); });
    Shake(*this, 0.1F, 0.1F);
}

void FX_Skill4::Strike(Entity& target, HitInfo& shared, bool isAlone) {
    constexpr int LoneTargetRune = 40;
    HitInfo hit = shared;
    const SkillData* skill = hit.GetSkillData();
    if (skill && isAlone) hit._addDamageMultiply += skill->GetSkillRuneValue(LoneTargetRune);
    target.BeHit(hit);
}

void FX_Enhance4::Strike(Entity& target, HitInfo& shared, bool isAlone) {
    // Assigned, not added: with a solo factor of 0.5 the shared one is 0.5 after one lone hit and
    // after three.
    if (isAlone) shared._addDamageMultiply = shared._soloAddDamageMultiply;
    target.BeHit(shared);
}

}  // namespace game
