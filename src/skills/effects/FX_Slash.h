#pragma once

#include "Prelude.h"
#include "battle/AtkColl.h"
#include "battle/HitInfo.h"
#include "skills/SkillTools.h"

namespace game {

// An effect that hits, once and a moment after it appears, everybody in its area. A hit that kills
// calls only `OnKill`, any other only `OnHit`.
class HitPassFx : public Component {
public:
    DESCRIBE(HitPassFx);

    // `loneBonus` joins the last factor of the hit when there is a single target.
    void Init(const Entity& attacker, const HitInfo& hit, HitCallbacks callbacks,
              double loneBonus = 0);

protected:
    FIELD(Ref<AtkColl>, _atkColl);

private:
    void HitAll();

    HitInfo _hitInfo;
    HitCallbacks _callbacks;
    double _loneBonus = 0;
    EntityList _tempList;
};

// A ray; its clip flashes and fades.
class FX_Laser : public HitPassFx {
public:
    DESCRIBE(FX_Laser, HitPassFx);
};

// An arc in front of the attacker.
class FX_Slash : public HitPassFx {
public:
    DESCRIBE(FX_Slash, HitPassFx);
    static constexpr int NormalSlash = 1;
    static constexpr int SkillSlash = 3;  // its creator has turned the whole object

    // `skill` may be null; its rune against a single target counts.
    void OnAttack(const Entity* attacker, const HitInfo& hit, int type, float rotationZ,
                  Function<void()> onKill, Function<void(Entity*)> onHit, const SkillData* skill);

private:
    FIELD(Ref<GameObject>, _goFx);
};

// A great sweep to one side.
class FX_Slash9 : public HitPassFx {
public:
    DESCRIBE(FX_Slash9, HitPassFx);

    void OnAttack(const Entity& attacker, const HitInfo& hit, int direction,
                  HitCallbacks callbacks);

private:
    FIELD(Ref<GameObject>, _ts);
    FIELD(Ref<GameObject>, _tsFx);
};

}  // namespace game
