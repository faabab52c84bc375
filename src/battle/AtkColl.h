#pragma once

#include <span>

#include "Prelude.h"
#include "core/enums/BattleEnums.h"

namespace engine {
class Collider;
}

namespace game {

class Entity;

using EntityList = Recycled::Vector<Ref<Entity>>;

// Where an actor can be hit, and the point that is aimed at: a child of the actor with an area.
class HitColl : public Component {
public:
    DESCRIBE(HitColl);
    Entity* GetEntity() const;

private:
    void OnEnable() override;

    Ref<Entity> _entity;
};

// The reach of an actor, a projectile or a skill: follows which opponents of its owner are inside
// the area on its object. The kind `reach` makes one: `reach #_atkColl radius=0.5`.
class AtkColl : public Component {
public:
    DESCRIBE(AtkColl);

    // Raised in the physics step. All who come in one step are in the list before the first call.
    Event<Entity*> CallEnter;
    Event<Entity*> CallExit;

    static int LayerOf(eTeamType team);  // an area on it meets the `HitColl`s of all other teams

    // Begins anew for this owner and activates its object. Whoever is inside enters in the next
    // step.
    void Init(const Entity* owner);

    void SetCollSize(float radius);
    float GetCollSize() const;

    // In the order of entry. The list itself: whoever hits while walking it walks a copy.
    const EntityList& GetEntityList() const { return _entityList; }
    void ClearEntityList() { _entityList.clear(); }
    bool IsEntityExist() const { return !_entityList.empty(); }
    bool IsContainsEntity(const Entity* actor) const;
    void PushEntity(const Entity* actor);
    void PopEntity(const Entity* actor);
    Entity* GetNearTarget(const Entity* from);  // of the living

private:
    void OnCreate() override;
    void OnDisable() override;
    void Enter(std::span<const Ref<Collider>> colliders);
    void Exit(Ref<Collider> collider);
    Collider* FindArea() const;

    Ref<Entity> _entity;
    EntityList _entityList;
    EntityList _entering;
};

}  // namespace game
