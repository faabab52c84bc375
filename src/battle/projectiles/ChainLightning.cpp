#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "battle/projectiles/ChainShot.h"
#include "battle/view/Aimed.h"
#include "core/scene/Effects.h"
#include "core/scene/Places.h"

namespace game {

COMPONENT(ChainArrow);
COMPONENT(ChainShot);

constexpr float ForkRange = 4.5F;
constexpr int MostForks = 10;
constexpr float ForkSpeed = 25;
constexpr int ForkChainLength = 3;
constexpr float HopRange = 10;
constexpr double HopSeconds = 0.07;

static Vector3 ShownCenter(const Entity& actor) {
    return actor.GetCenterPos() + actor.GetShownShift();
}

void ChainArrow::ResetObject(bool resetsRotation) {
    _isMainArrow = _isChainCreated = false;
    Arrow::ResetObject(resetsRotation);
}

void ChainArrow::Hit(Entity* target) {
    if (_isMainArrow) {
        Fork(target);
        Arrow::Hit(target);
        RemoveObject();
    } else if (_isChainCreated) {
        Arrow::Hit(target);
    } else {
        _isChainCreated = true;
        ChainShot::CreateChainShot(GetPosition(), _entity.Get(), target, _hitInfo, {},
                                   ForkChainLength);
    }
}

void ChainArrow::Fork(const Entity* struck) {
    const Vector3 place = GetPosition();
    int forks = 0;
    for (const Ref<Entity>& other :
         KxEntity::ins->GetNearTargets(place, ForkRange, _hitInfo._heroEntity.Get())) {
        if (other.Get() == struck) continue;
        if (++forks > MostForks) return;
        const Arrow* fork = Utils::CreateArrow("ChainArrow", Flat(other->GetCenterPos() - place),
                                               _entity.Get(), _hitInfo, place, ForkSpeed);
        if (fork) Aimed::Flying(&fork->GetGameObject(), *struck, *other);
    }
}

ChainShot* ChainShot::CreateChainShot(Vector3 position, const Entity* owner, Entity* target,
                                      const HitInfo& hit, EntityList struck, int limit) {
    const Vector3 place = WithZ(Flat(position));
    GameObject* object = Utils::CreateFx("ChainShot", nullptr, place);
    if (!object) return nullptr;
    ChainShot* hop = object->GetComponent<ChainShot>();

    struck.emplace_back(target);
    const Ref<Entity> next = std::ssize(struck) < limit
                                 ? KxEntity::ins->GetNearTarget(owner, place, HopRange, struck)
                                 : nullptr;
    hop->Stretch(*target, next.Get());

    HitInfo own = hit;
    own._hitSound = "thunderHit";
    target->BeHit(own);
    Utils::CreateFx("FX_ChainHit", nullptr, ShownCenter(*target));
    if (!next) return hop;

    Tween::After(
        HopSeconds, hop,
        [owner = Ref(owner), next, life = next->GetLife(), hit, struck = std::move(struck), limit] {
            if (!owner || !next || !next->IsTargetable() || next->GetLife() != life) return;
            CreateChainShot(next->GetCenterPos(), owner.Get(), next.Get(), hit, struck, limit);
        });
    return hop;
}

// The picture is one unit long and points up.
void ChainShot::Stretch(const Entity& struck, const Entity* next) {
    const Vector3 from = ShownCenter(struck);
    const Vector3 to = next ? ShownCenter(*next) : from;
    _tsChain->SetWorldPosition(from);
    _tsChain->Rotation = Utils::GetZangleFromTwoPosition(from, to);
    _tsChain->Scale = Vector3{1, 1, 1} * Distance(from, to);
}

}  // namespace game
