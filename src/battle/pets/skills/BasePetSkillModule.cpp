// What all modules of pets share, and the two normal attacks.

#include "battle/pets/skills/BasePetSkillModule.h"

#include "battle/view/Aimed.h"
#include "battle/view/Follower.h"
#include "engine/sound/Sound.h"
#include "tables/collection/PetTables.h"

namespace game {

void BasePetSkillModule::Init(PetHitInfo::eSkill skillType, PetEntity& pet) {
    MyPet = &pet;
    SkillType = skillType;
    _root = &GameObject::Create(pet.GetSpec().GetName());
    // A kind without a template stays unregistered. Its effects are then left out, but `PlaceArea`
    // and `Throw` use their piece unasked, so a skill that calls them needs it named.
    if (!_fxHit.Name.empty()) _stuffFx.Regist(HitFx, _fxHit, *_root);
    if (!_fxSkill.Name.empty()) _stuffFx.Regist(OwnFx, _fxSkill, *_root);
    if (!_projectile.Name.empty()) _stuffProjectile.Regist(Piece, _projectile, *_root);
    if (!_atkColl.Name.empty()) _stuffAtkColl.Regist(Piece, _atkColl, *_root);
}

void BasePetSkillModule::Dismiss() {
    // The pieces hang on a root of their own and not on the module, so they have to be destroyed
    // separately.
    if (_root) _root->Destroy();
    GetGameObject().Destroy();
}

void BasePetSkillModule::Attack(const PetEntity& target) {
    // A later attack replaces this, but not the target that a routine under way was given.
    TargetPet = &target;
    StartRoutine(PlayAfterDelay(&target));
}

Routine BasePetSkillModule::PlayAfterDelay(Ref<PetEntity> target) {
    co_await Seconds(_delay);
    // A target that vanished during the delay cancels the attack. Skills may therefore use it
    // unasked up to their own first wait.
    if (!target) co_return;
    const PetHitInfo hit(*MyPet, target.Get(), SkillType);
    co_await OnPlaySkill(hit);
}

PetSkill_AtkCollModule& BasePetSkillModule::PlaceArea(const PetHitInfo& hit, Vector3 position,
                                                      const PetEntity& at, bool isMirrored) {
    PetSkill_AtkCollModule& area = *_stuffAtkColl.Get(Piece);
    area.Init(position, hit, _stuffFx, HitFx, isMirrored);
    area.PlayFX();
    Aimed::At(&area.GetGameObject(), at);
    return area;
}

// The area may stay until its picture ends, since it hurts nobody except through `HitAllTrigger`.
Routine BasePetSkillModule::ReturnWhenPlayed(Ref<PetSkill_AtkCollModule> area) {
    while (area->IsPlaying()) co_await NextFrame();
    _stuffAtkColl.Return(Piece, *area);
}

Routine BasePetSkillModule::Throw(Ref<PetEntity> target, bool isLookAt) {
    PetSkill_Projectile& shot = *_stuffProjectile.Get(Piece);
    Sound::Play(_sound);
    co_await shot.PlayTargetAsync(MyPet->GetCenterPos(), MyPet, target, isLookAt);
    // Comes before the return, while the shot still marks the place. If the target vanished, that
    // is where the flight broke off.
    ShowImpact(shot);
    _stuffProjectile.Return(Piece, shot);
}

void BasePetSkillModule::ShowImpact(const PetSkill_Projectile& shot) {
    Aimed::Like(_stuffFx.Play(HitFx, shot.GetPosition()), shot.GetGameObject());
    Sound::Play(_hitSound);
}

void BasePetSkillModule::Shake(float duration, float power) {
    if (Follower::Instance) Follower::Instance->PlayShake(duration, power);
}

class PetSkill_NormalMeleeAttack : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_NormalMeleeAttack, BasePetSkillModule);

private:
    // The blow lands on whom the pet has attacked last.
    Routine OnPlaySkill(PetHitInfo hit) override {
        if (GameObject* blow = _stuffFx.Play(HitFx, hit.Hitter->GetPosition())) {
            blow->IsTurned = !hit.IsTargetRight();
            Aimed::With(blow, *hit.Hitter);
        }
        co_await Seconds(0.3);
        Sound::Play(_hitSound);
        // If A is attacked and then B within 0.3 seconds, the first effect shows at A, but both
        // blows go to B.
        hit.Hitter = TargetPet;
        hit.BeHit();
    }
};
COMPONENT(PetSkill_NormalMeleeAttack);

class PetSkill_NormalRangeAttack : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_NormalRangeAttack, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        // The shot is not turned towards the target, and the blow comes once the flight is over.
        co_await Throw(hit.Hitter, false);
        hit.BeHit();
    }
};
COMPONENT(PetSkill_NormalRangeAttack);

}  // namespace game
