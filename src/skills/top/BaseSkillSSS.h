#pragma once

#include "Prelude.h"
#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "engine/figure/Effect.h"

namespace game {

// The effect of a top-grade skill. It fights on after the skill has ended, and returns to its pool
// when it is done or the mode changes. Templates begin with the kind `top-skill`.
class BaseSkillSSS : public Component {
public:
    DESCRIBE(BaseSkillSSS);

protected:
    void OnEnable() override;

    void Arm(const Entity& caster, const HitInfo& hit);
    void ShowFx(bool isShown);  // from its beginning
    void DoneAfter(double seconds);

    bool IsTargetAlone() const { return _atkColl->GetEntityList().size() == 1; }
    double Rune(int rune) const;  // of the skill of the hit; 0 when the caster is gone

    void HitAll(const HitInfo& hit);  // who are inside
    virtual void OnHitEnemy(Entity&) {}
    virtual void OnKillEnemy(int /*count*/) {}  // after each `HitAll`, also with 0

    FIELD(Ref<AtkColl>, _atkColl, eRule::Optional);
    FIELD(Ref<Effect>, _fx);
    Ref<Entity> _caster;
    HitInfo _hitInfo;

private:
    EntityList _inside;  // a copy, as hits change the trigger's own list
};

}  // namespace game
