// Skill 38: a dagger blow may hush everybody on the field, and one who is alone several times.

#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "engine/sound/Sound.h"
#include "skills/buffs/Procs.h"
#include "skills/top/BaseSkillSSS.h"

namespace game {
namespace {

class FxSkill38 : public BaseSkillSSS {
public:
    DESCRIBE(FxSkill38, BaseSkillSSS);

    void OnAttack(float delay, const Entity& caster, Entity& target, const HitInfo& hit) {
        Arm(caster, hit);
        _target = &target;
        _targetLife = target.GetLife();
        Aimed::With(&GetGameObject(), target);
        Tween::After(delay, this, [this] { Show(); }).Wait(0.4).Call([this] { Strike(); });
        DoneAfter(delay + 0.9);
    }

private:
    // A monster that has fallen may be back from the pool as another.
    bool IsTargetThere() const {
        return _target && _target->IsTargetable() && _target->GetLife() == _targetLife;
    }

    void Show() {
        if (IsTargetThere()) GetGameObject().SetWorldPosition(_target->GetCenterPos());
        ShowFx(true);
        Sound::Play("Skill38");
    }

    void Strike() {
        if (!_caster || !IsTargetThere()) return;
        Sound::Play("Skill38_Hit");
        _target->BeHit(_hitInfo);
    }

    Ref<Entity> _target;
    int _targetLife = 0;
};
COMPONENT(FxSkill38);

bool Skill38Per(SkillCast cast) {
    constexpr int FinishingRune = 375, MoreStrikesRune = 379, LoneTargetRune = 380;
    const EntityList targets = KxEntity::ins->GetAllTarget(&cast.Hero());
    HitInfo hit = cast.Hit({.Damage = 378, .Monster = 371, .Boss = 372, .Ailing = 377});
    hit._monsterKillBelow50HpProb += cast.Rune(FinishingRune);
    int strikes = 1;
    if (targets.size() == 1) {
        strikes += Truncate<int>(cast.Rune(MoreStrikesRune));
        hit._addDamageMultiply += cast.Rune(LoneTargetRune);
    }
    for (const Ref<Entity>& target : targets) {
        for (int i = 0; i < strikes; ++i) {
            auto* strike = CreateEffect<FxSkill38>("FX_Skill38", target->GetCenterPos());
            if (strike) strike->OnAttack(Random::Range(0.0F, 0.5F), cast.Hero(), *target, hit);
        }
    }
    return true;
}

const bool isHushAdded = AddProcSkill({38, &HeroSkillEntity::_skill38Per, 373, 374, &Skill38Per});

}  // namespace
}  // namespace game
