#pragma once

#include <memory>

#include "Prelude.h"
#include "battle/AtkColl.h"
#include "battle/HitInfo.h"

namespace game {

// A thrust that hits once each of those who enter its area in its first moment.
class ForkFx : public Component {
public:
    DESCRIBE(ForkFx);

    // The thrusts of one attack share their record.
    void OnAttack(const Entity& attacker, std::shared_ptr<HitInfo> hit);

private:
    virtual void Strike(Entity& target, HitInfo& shared, bool isAlone) = 0;
    void OnCreate() final;

    FIELD(Ref<AtkColl>, _atkColl);
    std::shared_ptr<HitInfo> _hitInfo;
    EntityList _hitList;
};

// That of the skill: the bonus against a single target is for that one hit.
class FX_Skill4 : public ForkFx {
public:
    DESCRIBE(FX_Skill4, ForkFx);

private:
    void Strike(Entity& target, HitInfo& shared, bool isAlone) override;
};

// That of the enhanced attack: the bonus, once earned, stays for the thrusts that follow.
class FX_Enhance4 : public ForkFx {
public:
    DESCRIBE(FX_Enhance4, ForkFx);

private:
    void Strike(Entity& target, HitInfo& shared, bool isAlone) override;
};

}  // namespace game
