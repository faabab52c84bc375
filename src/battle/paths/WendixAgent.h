#pragma once

#include "battle/Entity.h"
#include "battle/paths/WendixPathfinder.h"

namespace game {

// An actor that walks to its target, on a path that it plans anew several times a second. It stands
// still in a scene without a pathfinder.
class WendixAgent : public Entity {
public:
    DESCRIBE(WendixAgent, Entity);
    FIELD(bool, CanSearch) = true;  // without it the way is straight, walls or not
    FIELD(float, PathUpdateRate) = 0.15F;
    FIELD(float, GetNextPointDistance) = 0.1F;  // within it a waypoint is reached
    bool CanMove = true;

    void Init() override;
    void UpdateMove() override;
    void DeathEnd() override;
    void ClearPath() override;  // also stops all routines of the actor
    bool IsWalkableTile(Vector3 point) const override;

    // While it walks it looks where it goes.
    using Entity::UpdateTargetLook;
    void UpdateTargetLook(const Entity* target = nullptr) override;

    bool IsCanMove() const;

protected:
    void Move();
    Entity* GetVictim() const { return (_atkCollTarget ? _atkCollTarget : _target).Get(); }

    Waypoints path;
    Ref<Entity> _atkCollTarget;  // the nearest opponent within reach; `_target` may be further

private:
    Routine FindPath();
    void PlanPath();
    void StepTowards(Vector2 from, Vector2 goal);

    Lifetime _searching;
    bool changeSearch = false;  // the routine was started, and runs while `_searching` lasts
};

}  // namespace game
