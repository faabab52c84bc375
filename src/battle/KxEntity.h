#pragma once

#include <map>
#include <span>
#include <vector>

#include "Prelude.h"
#include "battle/AtkColl.h"
#include "battle/Entity.h"
#include "engine/object/Manager.h"

namespace game {

class SkillDagger;

ENUM(eTargetFindType, Near, Radnom);

using EntitySpan = std::span<const Ref<Entity>>;

// Something other than an actor that the battle steps while it is enabled, such as an arrow.
class UpdateEntity : public Component {
public:
    DESCRIBE(UpdateEntity);
    virtual void EntityUpdate() {}

protected:
    void OnEnable() override;
    void OnDisable() override;
};

// Knows who takes part in the fight, steps them all in each physics step and finds targets. Its
// lists keep their order, and of two at the same distance the earlier one is chosen.
class KxEntity : public Manager<KxEntity> {
public:
    DESCRIBE(KxEntity);
    static constexpr float NoLimit = -1;

    // The player's hero; null while there is no battle.
    static HeroEntity* GetHeroEntity();
    static Entity* GetHero() { return ins ? ins->_hero.Get() : nullptr; }
    void SetHero(const Entity* hero) { _hero = hero; }

    // The list itself: whoever hits while walking it walks a copy.
    static const EntityList& GetEnemyList();
    const EntityList& GetPvpList() const { return _pvpList; }

    void PushEntity(Entity* actor);
    void PopEntity(Entity* actor);
    void PushPvpList(Entity* actor);
    void PvpListClear() { _pvpList.clear(); }
    void PushPetPvpList(Entity* actor);
    void ClearPvpPetList() { _pvpPetList.clear(); }
    void EnemyAllKill();

    // The daggers that lie on the field, in the order in which they fell.
    std::map<eTeamType, std::vector<Ref<SkillDagger>>> _daggerDic;
    void RemoveAllDagger();

    bool IsEnemyEmpty() const;
    EntityList GetPvpPetList(const Entity* owner) const;  // without the owner

    // What skills aim at: the enemy team whoever asks, or the other fighters of an arena. Ranges
    // are inclusive, and only who is alive and on the field is found.
    EntityList GetAllTarget(const Entity* owner) const;
    EntityList GetNearTargets(Vector3 point, float range, const Entity* owner) const;
    Entity* GetNearTarget(const Entity* owner, Vector3 point, float range,
                          EntitySpan except = {}) const;
    // The nearest as well; chance decides only between those at the same distance.
    Entity* GetRandomTarget(const Entity* owner, Vector3 point, float range,
                            EntitySpan except = {}) const;

    // Among the opponents of the actor's team. The zero point is the actor's own place.
    Entity* GetRandomTarget(const Entity* actor) const;
    Entity* GetTarget(const Entity* actor, Vector3 point = {},
                      eTargetFindType type = eTargetFindType::Near, float limit = NoLimit,
                      EntitySpan except = {}) const;

    // Null unless the collider is where a registered opponent of the owner is hit.
    HitColl* GetHitCollEntity(const Entity* owner, const Collider& collider) const;

private:
    friend class UpdateEntity;

    void OnPublished() override;
    void OnFixedUpdate() override;
    const EntityList& OpponentsOf(const Entity& actor) const;
    const EntityList& FightersOr(const EntityList& outsideArenas) const;

    FIELD(Ref<Entity>, _hero, eRule::Optional);
    EntityList _myTeamList;
    EntityList _enemyTeamList;  // every other team
    EntityList _followerList;   // the pets of all teams, at whom nobody aims
    EntityList _pvpList;
    EntityList _pvpPetList;
    std::vector<Ref<UpdateEntity>> _updateEntityList;
};

}  // namespace game
