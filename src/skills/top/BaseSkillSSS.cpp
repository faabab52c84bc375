/*
 * Gives skill effects a common life: `Arm` stores caster and hit, `HitAll` strikes those inside
 * the area and reports to the hooks, and `DoneAfter` or the call to end all skills returns the
 * effect to the pool.
 */
#include "skills/top/BaseSkillSSS.h"

#include "core/KxEventHandler.h"
#include "skills/SkillData.h"
#include "skills/SkillTools.h"

namespace game {

void BaseSkillSSS::OnEnable() {
    // Bound to the enabled span, so it is added anew at each enabling.
    KxEventHandler::CallKillAllSkill.Add(
        this, [this] { ReturnToPool(*this); }, eSpan::Enabled);
}

void BaseSkillSSS::Arm(const Entity& caster, const HitInfo& hit) {
    _caster = &caster;
    _hitInfo = hit;
    ShowFx(false);
    if (_atkColl) _atkColl->Init(&caster);
}

void BaseSkillSSS::ShowFx(bool isShown) { _fx->GetGameObject().SetActive(isShown); }

void BaseSkillSSS::DoneAfter(double seconds) {
    Tween::After(seconds, this, [this] { ReturnToPool(*this); });
}

// Gives 0 without a caster or skill, so callers can add the result unchecked.
double BaseSkillSSS::Rune(int rune) const {
    const SkillData* skill = _caster ? _hitInfo.GetSkillData() : nullptr;
    return skill ? skill->GetSkillRuneValue(rune) : 0;
}

void BaseSkillSSS::HitAll(const HitInfo& hit) {
    if (!_caster) return;
    // A kill may end the mode, and with it this effect.
    const Lifetime use(this, eSpan::Life);
    int kills = 0;
    _inside = _atkColl->GetEntityList();
    for (const Ref<Entity>& actor : _inside) {
        if (!actor || !actor->IsTargetable()) continue;
        actor->BeHit(hit);
        // Once the effect's life is over its members must not be touched, so the hooks are
        // skipped, too.
        if (use.IsOver()) return;
        OnHitEnemy(*actor);
        if (actor->IsDeath()) ++kills;
    }
    // Called even when the count is 0.
    OnKillEnemy(kills);
}

}  // namespace game
