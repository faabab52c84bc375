/*
 * Carries out the attacks of pets: pictures that hand themselves back, areas that hit whoever is
 * inside when told to, and shots that follow a target or fly straight. Pieces are taken with
 * `Get`, set up anew for each use and handed back with `Return`, which switches them off. Areas
 * and fans keep a copy of the attack's `PetHitInfo` and change its `Hitter` for each pet they hit.
 * A guided shot deals no blow itself: its caller awaits the flight and does so afterwards.
 */
#include "battle/pets/skills/PetSkillPieces.h"

#include "battle/AtkColl.h"
#include "battle/view/Aimed.h"
#include "engine/base/Angles.h"
#include "engine/device/Application.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

namespace game {

COMPONENT(PetSkill_AtkCollModule);
COMPONENT(PetSkill_Projectile);

constexpr TweenId FlightId = "PetSkill_Projectile";
// A guided shot counts as arrived this near the target's middle, so it can stop just short of it.
constexpr float ArrivesWithin = 0.3F;

GameObject* PetSkillStuff_Fx::Play(int id, Vector3 position) {
    Effect* effect = Application::IsHeadless ? nullptr : Get(id);
    if (!effect) return nullptr;
    effect->GetGameObject().SetWorldPosition(position);
    const double seconds = effect->LengthOf(effect->StateName());
    Tween::After(seconds, effect, [=, this] { Return(id, *effect); }).RealTime();
    return &effect->GetGameObject();
}

GameObject* PetSkillStuff_Fx::PlayOn(int id, const PetEntity& pet) {
    GameObject* effect = Play(id, pet.GetCenterPos());
    Aimed::With(effect, pet);
    return effect;
}

void PetSkill_AtkCollModule::Init(Vector3 position, const PetHitInfo& hit,
                                  PetSkillStuff_Fx& fxStuff, int fxHitId, bool isMirrored) {
    _hitInfo = hit;
    _fxStuff = &fxStuff;
    _fxHitId = fxHitId;
    const float size = hit.Attacker->Stats.SkillSize;
    // A size of 2, mirrored, gives -2, 2, 1: the minus flips the area from left to right.
    GetGameObject().Scale = Vector3{isMirrored ? -size : size, size, 1};
    GetGameObject().SetWorldPosition(position);
    _coll->Init(hit.Attacker.Get());
}

void PetSkill_AtkCollModule::PlayFX() { _fxSkill->Play(_clip); }

// A hit lands in a later frame, so the list stays as it is meanwhile.
bool PetSkill_AtkCollModule::HitAllTrigger(float rate) {
    bool hasHit = false;
    for (const Ref<Entity>& actor : _coll->GetEntityList()) {
        if (!actor || !actor->IsTargetable() || actor->GetUnitType() != eUnitType::Pet) continue;
        PetHitInfo hit = _hitInfo;
        hit.Hitter = static_cast<PetEntity*>(actor.Get());
        _fxStuff->PlayOn(_fxHitId, *hit.Hitter);
        hit.BeHit({{rate}});
        hasHit = true;
    }
    return hasHit;
}

Routine PetSkill_AtkCollModule::PlayDamageOverTime(float duration, float interval,
                                                   std::string hitSound) {
    PlayFX();
    // A duration of 3 at an interval of 1 hits after 1, 2 and 3 seconds; 2.5 does the same, as a
    // rest of 0.5 still earns a full round. The interval must be above 0, or this does not end.
    for (float remaining = duration; remaining > 0; remaining -= interval) {
        co_await Seconds(interval);
        if (HitAllTrigger(1)) Sound::Play(hitSound);
    }
    _fxSkill->Stop();
}

void PetSkill_Projectile::OnCreate() {
    _coll->CallEnter.Add(this, [this](Entity* actor) {
        if (!_callbackHitTarget || actor->GetUnitType() != eUnitType::Pet) return;
        _callbackHitTarget(*this, static_cast<PetEntity&>(*actor));
    });
}

// Otherwise the old tween would go on moving the piece, and call `onDone`, after it has been
// returned and perhaps taken again.
void PetSkill_Projectile::OnDisable() { Tween::Kill(FlightId, this); }

Routine PetSkill_Projectile::PlayTargetAsync(Vector3 from, Ref<PetEntity> start,
                                             Ref<PetEntity> target, bool isLookAt) {
    GameObject& object = GetGameObject();
    _coll->GetGameObject().SetActive(false);
    _fx->Stop();
    object.SetWorldPosition(from);
    co_await FixedStep();
    _fx->Play();
    // The picture points up at rotation 0: a target straight to the right is at angle 0 and gives
    // -90.
    if (target && isLookAt) object.Rotation = AngleOf(Flat(target->GetCenterPos() - from)) - 90;
    if (target && start) Aimed::Flying(&object, *start, *target);
    while (target) {
        const Vector3 way = target->GetCenterPos() - GetPosition();
        // At speed 5 and a frame of 0.02 seconds the step is 0.1. It is capped by the way that is
        // left, so the shot does not fly past.
        const float step = std::min(_speed * static_cast<float>(Time::Delta()), Length(way));
        object.SetWorldPosition(GetPosition() + Normalized(way) * step);
        if (Length(way) - step < ArrivesWithin) break;
        co_await NextFrame();
    }
    _fx->Stop();
}

// It flies at the height of the attacker's middle, where its opponents are hit.
void PetSkill_Projectile::PlayDirection(const PetHitInfo& hit, float range, float angle, float time,
                                        OnHit onHit, OnDone onDone) {
    GameObject& object = GetGameObject();
    _callbackHitTarget = std::move(onHit);
    object.SetWorldPosition(hit.Attacker->GetCenterPos());
    // Has to be set before `Up` is read below, as that gives the direction of the flight.
    object.Rotation = angle - 90;
    _coll->Init(hit.Attacker.Get());
    _fx->Play();
    Aimed::Flying(&object, *hit.Attacker, *hit.Hitter);
    Tween::Start(this)
        .Wait(0.1)
        .MoveInWorld(object, GetPosition() + WithZ(object.Up()) * range, time, eEase::Linear)
        .Call([this, onDone = std::move(onDone)] { onDone(*this); })
        .Id(FlightId);
}

void PetSkillStuff_Projectile::ShootMultiProjectile(int id, const PetHitInfo& hit, int count,
                                                    float spread, float time,
                                                    PetSkillStuff_Fx& fxStuff, int fxHitId,
                                                    const PetSkill_Projectile::OnHit& callbackHit) {
    // Skills come here after a wait, and `PlayDirection` uses both pets unasked.
    if (!hit.Attacker || !hit.Hitter) return;
    const auto onHit = [=, &fxStuff](PetSkill_Projectile& shot, PetEntity& pet) {
        PetHitInfo own = hit;
        own.Hitter = &pet;
        own.BeHit();
        fxStuff.PlayOn(fxHitId, pet);
        if (callbackHit) callbackHit(shot, pet);
    };
    const Vector3 way = hit.Hitter->GetPosition() - hit.Attacker->GetPosition();
    const float first = spread * 0.5F + AngleOf(Flat(way)) - 22.5F;
    // Both edges of the fan get a shot: 5 shots over 60 degrees lie 15 apart, from 7.5 to 67.5
    // beside the target. For a single one the division would be by 0, so its step is fixed.
    const float step = count > 1 ? spread / static_cast<float>(count - 1) : 0;
    for (int i = 0; i < count; ++i) {
        Get(id)->PlayDirection(hit, hit.Attacker->Stats.SkillRange,
                               first + step * static_cast<float>(i), time, onHit,
                               [=, this](PetSkill_Projectile& shot) { Return(id, shot); });
    }
}

}  // namespace game
