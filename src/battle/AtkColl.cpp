#include "battle/AtkColl.h"

#include "battle/Entity.h"
#include "battle/KxEntity.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace game {

COMPONENT(HitColl);
COMPONENT(AtkColl);

namespace {

struct TeamLayers {
    int Hit;
    int Attack;
};

// By `eTeamType`.
constexpr TeamLayers Teams[] = {{9, 12}, {10, 11}, {20, 23}, {21, 24}, {22, 25}};

constexpr float FartherThanAll = 9999;

const TeamLayers& LayersOf(const Entity& actor) {
    return Teams[static_cast<int>(actor.GetTeamType())];
}

// The attacks of each team meet the bodies of all others.
bool SetMeetings() {
    Layers::Mask bodies = 0;
    for (const TeamLayers& team : Teams) bodies |= Layers::MaskOf(team.Hit);
    for (const TeamLayers& team : Teams) {
        Physics::SetMeeting(team.Attack, bodies & ~Layers::MaskOf(team.Hit));
    }
    return true;
}

const bool areMeetingsSet = SetMeetings();

}  // namespace

Entity* HitColl::GetEntity() const { return _entity.Get(); }

void HitColl::OnEnable() {
    if (!_entity) _entity = GetGameObject().GetComponentInParent<Entity>();
    GetGameObject().Layer = LayersOf(*_entity).Hit;
}

int AtkColl::LayerOf(eTeamType team) { return Teams[static_cast<int>(team)].Attack; }

Collider* AtkColl::FindArea() const { return GetGameObject().GetComponent<Collider>(); }

void AtkColl::OnCreate() {
    Collider* area = FindArea();
    if (!area) return;
    area->CallEnter.Add(this, &AtkColl::Enter);
    area->CallExit.Add(this, &AtkColl::Exit);
}

void AtkColl::OnDisable() { ClearEntityList(); }

void AtkColl::Init(const Entity* owner) {
    _entity = owner;
    if (owner) GetGameObject().Layer = LayersOf(*owner).Attack;
    ClearEntityList();
    _entering.clear();
    if (Collider* area = FindArea()) area->Rearm();
    GetGameObject().SetActive(true);
}

void AtkColl::SetCollSize(float radius) {
    if (Collider* area = FindArea()) area->Radius = radius;
}

float AtkColl::GetCollSize() const {
    const Collider* area = FindArea();
    return area ? area->Radius : 0;
}

bool AtkColl::IsContainsEntity(const Entity* actor) const {
    return std::ranges::find(_entityList, Ref<Entity>(actor)) != _entityList.end();
}

void AtkColl::PushEntity(const Entity* actor) {
    if (actor && actor != _entity.Get() && !IsContainsEntity(actor))
        _entityList.emplace_back(actor);
}

void AtkColl::PopEntity(const Entity* actor) { std::erase(_entityList, Ref<Entity>(actor)); }

Entity* AtkColl::GetNearTarget(const Entity* from) {
    std::erase_if(_entityList, [](const Ref<Entity>& actor) { return !actor; });
    const Vector3 place = from->GetPosition();
    Entity* nearest = nullptr;
    float best = FartherThanAll;
    for (const Ref<Entity>& entry : _entityList) {
        Entity& actor = *entry;
        const float gap = Distance(actor.GetPosition(), place);
        if (actor.IsDeath() || gap >= best) continue;
        nearest = &actor;
        best = gap;
    }
    return nearest;
}

// A handler may kill those who follow, or end this attack and begin another.
void AtkColl::Enter(std::span<const Ref<Collider>> colliders) {
    if (!KxEntity::ins) return;
    _entering.clear();
    for (const Ref<Collider>& collider : colliders) {
        const HitColl* body = KxEntity::ins->GetHitCollEntity(_entity.Get(), *collider);
        if (!body || body->GetEntity()->IsDeath()) continue;
        PushEntity(body->GetEntity());
        _entering.emplace_back(body->GetEntity());
    }
    for (std::size_t i = 0; i < _entering.size(); ++i) {
        Entity* actor = _entering[i].Get();
        if (actor && !actor->IsDeath() && IsContainsEntity(actor)) CallEnter(actor);
    }
}

void AtkColl::Exit(Ref<Collider> collider) {
    std::erase_if(_entityList, [](const Ref<Entity>& actor) { return !actor; });
    const HitColl* body = collider ? collider->GetGameObject().GetComponent<HitColl>() : nullptr;
    Entity* actor = body ? body->GetEntity() : nullptr;
    if (!actor || actor == _entity.Get()) return;
    PopEntity(actor);
    CallExit(actor);
}

}  // namespace game
