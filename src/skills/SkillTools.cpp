/*
 * Offers the steps that skills and their effects share: dressing up hits, finding a crowd, moving
 * actors, shooting arrows and showing pictures. The functions remember nothing about a fight
 * between calls; they act on the actors, hits and effects they are given. Effects come from a pool
 * that may have none, so what creates them can return null. Inside the search for a crowd the zero
 * vector means that nobody was found, and `FindCrowd` turns it into an empty optional for its
 * callers.
 */
#include "skills/SkillTools.h"

#include <memory>
#include <utility>

#include "battle/KxEntity.h"
#include "battle/Walls.h"
#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "core/KxEventHandler.h"
#include "core/online/GameLogs.h"
#include "core/pools/KxPool.h"
#include "core/scene/Places.h"
#include "engine/device/Application.h"
#include "engine/physics/Collider.h"

namespace game {
namespace {

constexpr int NoProjectileReport = 30;

// The middle of some places.
struct Crowd {
    Vector3 Sum;
    int Count = 0;

    void Add(Vector3 place) { Sum = Sum + place, ++Count; }
    // Needs at least one place, or it divides by zero; the callers look at `Count` first.
    Vector3 Middle() const { return Sum * (1.0F / static_cast<float>(Count)); }
};

}  // namespace

void SetDamageTextColor(HitInfo& hit, eSkillText kind) {
    static const Color plates[] = {
        {0, 0.33F, 1, 1}, HexToColor("#D60DFF"), HexToColor("#F1A800"), HexToColor("#6F6F6F")};
    hit._isDamageTextBgShow = true;
    // The plates stand in the order of `eSkillText`, so a new kind needs its plate at the same
    // position.
    hit._damageTextBgColor = plates[static_cast<int>(kind)];
    hit._damageFontColor = White;
    if (kind != eSkillText::Shadow) return;
    hit._damageFontColor = HexToColor("#9C9C9C");
    hit._damageTextLocalPos = {0, 0.5F, 0};
}

void ShareCallBack(HitInfo& hit) {
    if (hit.HitCallBack.IsEmpty()) return;
    // The callbacks move into one shared object, and each copy of the hit keeps only a pointer to
    // it.
    const auto shared = Recycled::MakeShared<decltype(hit.HitCallBack)>(hit.HitCallBack);
    hit.HitCallBack.Clear();
    hit.HitCallBack.Add(nullptr, [shared](Entity* hero, const HitInfo* landed, Entity* target) {
        // Empties the shared callbacks before calling them, so that even a hit landed from within
        // the call finds nothing left. When three shots of a volley land, only the first calls
        // back.
        std::exchange(*shared, {})(hero, landed, target);
    });
}

void AddBuff(Entity& target, std::string_view id, std::string_view stat, double value,
             float seconds, int maxStacks) {
    KxEventHandler::CallAddBuffNesting(&target, id, stat, value, seconds, maxStacks, nullptr);
}

void Shake(Component& owner, float seconds, float strength, float delay) {
    // The delay goes before the strength here, the reverse of the order in `Shake`. Both are
    // floats, so a mix-up would compile.
    owner.StartRoutine(Utils::NewEarthQuake(seconds, delay, strength));
}

// With five or more enemies listed it averages those in the ring between the two ranges, or else
// four or more inner ones; failing both, it takes the nearest target. With ranges of 3 and 10 and
// enemies at 2, 4 and 8 among them, only those at 4 and 8 count.
static Vector3 FindFeetOfCrowd(const Entity& hero, float outerRange, float innerRange) {
    constexpr std::size_t LeastForCrowds = 5;
    constexpr int LeastInnerCrowd = 4;
    const Vector3 from = hero.GetPosition();

    if (KxEntity::GetEnemyList().size() >= LeastForCrowds) {
        Crowd inner, ring;
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
            if (!enemy || !enemy->IsTargetable()) continue;
            const float distance = Distance(from, enemy->GetPosition());
            if (distance > outerRange) continue;
            (distance < innerRange ? inner : ring).Add(enemy->GetPosition());
        }
        if (ring.Count > 0) return ring.Middle();
        if (inner.Count >= LeastInnerCrowd) return inner.Middle();
    }
    const Entity* nearest = KxEntity::ins->GetNearTarget(&hero, from, outerRange);
    return nearest ? nearest->GetPosition() : Vector3();
}

// Aimed at their feet, what starts from his middle would go into the ground between them.
std::optional<Vector3> FindCrowd(const Entity& hero, float outerRange, float innerRange) {
    const Vector3 feet = FindFeetOfCrowd(hero, outerRange, innerRange);
    // Has to be tested before the height is added, which would hide the zero.
    if (feet == Vector3()) return std::nullopt;
    return feet + hero.GetCenterPos() - hero.GetPosition();
}

Vector3 Turned(Vector3 way, float degrees) { return WithZ(Matrix::Turn(degrees) * Flat(way)); }

bool IsWallAhead(const Entity& actor, Vector3 direction, float distance) {
    // Tests with the whole circle of the body, not only its middle.
    return FindWall(actor.GetCircleCollPos(), actor.GetCircleCollSize(), direction, distance)
        .has_value();
}

// Whoever switches this off has to switch it on again. An actor without a circle is left as he is.
void SetSolid(Entity& actor, bool isSolid) {
    if (Collider* body = actor.GetCircleColl()) body->SetEnabled(isSolid);
}

void Carry(Entity& actor, Vector3 end, float seconds, Function<void()> onArrival) {
    constexpr Vector3 BesideOrigin{0.001F, 0, 0};
    // An end at exactly zero is moved aside by 0.001, too little to see, since a plain forced move
    // would not reach the origin.
    actor.ForceMove(end == Vector3() ? BesideOrigin : end, seconds, std::move(onArrival));
}

void Pull(Entity& actor, Vector3 end, float seconds) {
    // Stands before the case of the hero, so a hero who is protected from knockback is not moved
    // either.
    if (actor.IsDeath() || actor.IsKnockBackProtect()) return;
    if (actor.GetUnitType() == eUnitType::Hero) return actor.SetPosition(end);
    Carry(actor, end, seconds);
}

Arrow* ShootArrow(HeroEntity& hero, Vector3 way, const HitInfo& hit, StraightShot shot) {
    const Vector3 start = Utils::StartOfShot(hero.GetAttackPos(), Flat(way), 1, shot.Speed);
    return ShootArrow(hero, start, way, hit, std::move(shot));
}

Arrow* ShootArrow(HeroEntity& hero, Vector3 from, Vector3 direction, const HitInfo& hit,
                  StraightShot shot) {
    Arrow* arrow = CreateEffect<Arrow>(shot.Projectile, from);
    if (!arrow) {
        Utils::BugLog(
            "CreateArrow >>> arrowObject is null. projectileName: " + std::string(shot.Projectile),
            NoProjectileReport);
        return nullptr;
    }
    arrow->ShotNormal(&hero, hit, shot.Speed, direction, std::move(shot.OnHit));
    // Set before the first move below, which happens at once and would otherwise run without the
    // flag.
    arrow->_isSpear = shot.IsSpear;
    arrow->UpdateNormalMove();
    return arrow;
}

void Volley(const Object& owner, int count, double interval, Function<void(int)> step) {
    // The steps run long after this function has returned, so each holds a share of the one
    // function. Three steps at 0.2 seconds are set for 0, 0.2 and 0.4.
    const auto shared = Recycled::MakeShared<Function<void(int)>>(std::move(step));
    Tween& timer = Tween::Start(&owner);
    for (int i = 0; i < count; ++i) timer.At(interval * i).Call([shared, i] { (*shared)(i); });
}

void Aim(Component& effect, Vector3 from, Vector3 to) {
    effect.GetGameObject().Rotation = Utils::GetZangleFromTwoPosition(from, to);
}

void ShowCarried(std::string_view name, const Entity& actor) {
    GameObject* picture =
        Application::IsHeadless ? nullptr : Utils::CreateFx(name, actor.GetStance(), true);
    // Written for both directions, because a picture from the pool may still be turned from its
    // last use.
    if (picture) picture->IsTurned = actor.GetDirection() < 0;
}

GameObject* ShowOnWay(std::string_view name, Vector3 from, Vector3 to) {
    // Without a display the pool is not even asked, so callers must expect null there too.
    GameObject* picture = Application::IsHeadless ? nullptr : Utils::CreateFx(name, nullptr, from);
    if (picture) picture->Rotation = Utils::GetZangleFromTwoPosition(from, to);
    return picture;
}

void ReturnToPool(Component& effect) {
    // An effect that did not come from a pool stays where it is.
    if (Pooled* pooled = effect.GetGameObject().GetComponent<Pooled>()) pooled->Return();
}

}  // namespace game
