#include "battle/KxEntity.h"

#include "battle/AtkColl.h"
#include "battle/hits/Percent.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"

namespace game {

COMPONENT(KxEntity);

namespace {

constexpr double PurgeInterval = 2;
constexpr float OutOfSight = 9999;

template <class List, class Item>
bool Holds(const List& list, const Item* item) {
    return std::ranges::find(list, Ref<Item>(item)) != list.end();
}

template <class List, class Item>
void AddOnce(List& list, const Item* item) {
    if (item && !Holds(list, item)) list.emplace_back(item);
}

// By index, since a step may change the list. Whoever moves into the place of one who has just
// died waits for the next pass.
void StepAll(const EntityList& list) {
    for (std::size_t i = 0; i < list.size(); ++i) {
        Entity* actor = list[i].Get();
        if (!actor || !actor->IsTargetable()) continue;
        Guard([&] { actor->EntityUpdate(); });
    }
}

// In the arenas a fighter does not aim at itself, and in that of the heroes only at heroes.
bool IsCandidate(const Entity* actor, const Entity* asker) {
    if (!actor || !actor->IsTargetable()) return false;
    if (IsMode(eStageType::Pvp)) return actor != asker && actor->GetUnitType() == eUnitType::Hero;
    return actor != asker || !IsMode(eStageType::PvpPet);
}

float Gap(const Entity& actor, Vector3 point) {
    return Distance(Flat(actor.GetPosition()), Flat(point));
}

template <class Test>
Entity* Nearest(const EntityList& list, Vector3 point, float range, EntitySpan except,
                Test qualifies) {
    Entity* nearest = nullptr;
    float best = 0;
    for (const Ref<Entity>& entry : list) {
        Entity* actor = entry.Get();
        if (!qualifies(actor) || Holds(except, actor)) continue;
        const float gap = Gap(*actor, point);
        if (gap > range || (nearest && gap >= best)) continue;
        nearest = actor;
        best = gap;
    }
    return nearest;
}

EntityList Candidates(const EntityList& list, const Entity* asker) {
    EntityList found = list;
    std::erase_if(found,
                  [=](const Ref<Entity>& actor) { return !IsCandidate(actor.Get(), asker); });
    return found;
}

Entity* AnyOf(const EntityList& list) { return list.empty() ? nullptr : Random::Pick(list).Get(); }

}  // namespace

void UpdateEntity::OnEnable() {
    if (KxEntity::ins) AddOnce(KxEntity::ins->_updateEntityList, this);
}

void UpdateEntity::OnDisable() {
    if (KxEntity::ins) std::erase(KxEntity::ins->_updateEntityList, Ref(this));
}

void KxEntity::OnPublished() {
    Tween::Every(PurgeInterval, this, [this] {
        std::erase_if(_enemyTeamList, [](const Ref<Entity>& actor) {
            return !actor || !actor->GetGameObject().IsActive();
        });
        std::erase_if(_followerList, [](const Ref<Entity>& pet) { return !pet; });
    });
}

void KxEntity::OnFixedUpdate() {
    if (IsMode(eStageType::PvpPet)) {
        StepAll(_pvpPetList);
    } else if (IsMode(eStageType::Pvp)) {
        StepAll(_pvpList);
        StepAll(_followerList);
    } else {
        StepAll(_enemyTeamList);
        StepAll(_myTeamList);
        StepAll(_followerList);
    }
    for (std::size_t i = 0; i < _updateEntityList.size(); ++i) {
        if (UpdateEntity* updater = _updateEntityList[i].Get())
            Guard([&] { updater->EntityUpdate(); });
    }
}

const EntityList& KxEntity::GetEnemyList() {
    static const EntityList nobody;
    return ins ? ins->_enemyTeamList : nobody;
}

void KxEntity::PushEntity(Entity* actor) {
    if (!actor || actor->GetUnitType() == eUnitType::Clone) return;
    if (actor->GetUnitType() == eUnitType::Pet) return AddOnce(_followerList, actor);
    AddOnce(actor->GetTeamType() == eTeamType::My ? _myTeamList : _enemyTeamList, actor);
}

void KxEntity::PopEntity(Entity* actor) {
    if (!actor) return;
    std::erase(_pvpList, Ref(actor));
    if (IsMode(eStageType::PvpPet)) std::erase(_pvpPetList, Ref(actor));
    std::erase(actor->GetTeamType() == eTeamType::My ? _myTeamList : _enemyTeamList, Ref(actor));
}

void KxEntity::PushPvpList(Entity* actor) {
    actor && actor->GetUnitType() == eUnitType::Pet ? PushEntity(actor) : AddOnce(_pvpList, actor);
}

void KxEntity::PushPetPvpList(Entity* actor) { AddOnce(_pvpPetList, actor); }

void KxEntity::EnemyAllKill() {
    for (const Ref<Entity>& enemy : EntityList(_enemyTeamList)) {
        if (enemy) enemy->ForceDeath();
    }
    _enemyTeamList.clear();
}

bool KxEntity::IsEnemyEmpty() const {
    return IsMode(eStageType::Pvp) ? _pvpList.size() < 2 : FightersOr(_enemyTeamList).empty();
}

const EntityList& KxEntity::OpponentsOf(const Entity& actor) const {
    return actor.GetTeamType() == eTeamType::My ? _enemyTeamList : _myTeamList;
}

const EntityList& KxEntity::FightersOr(const EntityList& outsideArenas) const {
    if (IsMode(eStageType::Pvp)) return _pvpList;
    return IsMode(eStageType::PvpPet) ? _pvpPetList : outsideArenas;
}

EntityList KxEntity::GetPvpPetList(const Entity* owner) const {
    EntityList others = _pvpPetList;
    std::erase(others, Ref<Entity>(owner));
    return others;
}

EntityList KxEntity::GetAllTarget(const Entity* owner) const {
    return Candidates(FightersOr(_enemyTeamList), owner);
}

EntityList KxEntity::GetNearTargets(Vector3 point, float range, const Entity* owner) const {
    EntityList found = GetAllTarget(owner);
    std::erase_if(found, [=](const Ref<Entity>& actor) { return Gap(*actor, point) > range; });
    return found;
}

Entity* KxEntity::GetNearTarget(const Entity* owner, Vector3 point, float range,
                                EntitySpan except) const {
    return Nearest(FightersOr(_enemyTeamList), point, range, except,
                   [=](const Entity* actor) { return IsCandidate(actor, owner); });
}

Entity* KxEntity::GetRandomTarget(const Entity* owner, Vector3 point, float range,
                                  EntitySpan except) const {
    EntityList shuffled = GetAllTarget(owner);
    Random::Shuffle(shuffled);
    return Nearest(shuffled, point, range, except, [](const Entity*) { return true; });
}

Entity* KxEntity::GetRandomTarget(const Entity* actor) const {
    return AnyOf(Candidates(FightersOr(OpponentsOf(*actor)), actor));
}

Entity* KxEntity::GetTarget(const Entity* actor, Vector3 point, eTargetFindType type, float limit,
                            EntitySpan except) const {
    if (type == eTargetFindType::Radnom) {
        EntityList opponents = OpponentsOf(*actor);
        std::erase_if(opponents,
                      [](const Ref<Entity>& one) { return !one || !one->IsTargetable(); });
        return AnyOf(opponents);
    }
    const Vector3 origin = point == Vector3() ? actor->GetPosition() : point;
    Entity* nearest = Nearest(
        FightersOr(OpponentsOf(*actor)), origin, limit == NoLimit ? OutOfSight : limit, except,
        [=](const Entity* other) {
            return IsCandidate(other, actor) && other->GetTeamType() != actor->GetTeamType();
        });
    return nearest && Gap(*nearest, origin) < OutOfSight ? nearest : nullptr;
}

HitColl* KxEntity::GetHitCollEntity(const Entity* owner, const Collider& collider) const {
    HitColl* hitColl = collider.GetGameObject().GetComponent<HitColl>();
    const Entity* actor = hitColl ? hitColl->GetEntity() : nullptr;
    if (!owner || !actor || actor == owner) return nullptr;
    return Holds(FightersOr(OpponentsOf(*owner)), actor) ? hitColl : nullptr;
}

}  // namespace game
