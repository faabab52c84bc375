// The skills of pets that hit all within an area.

#include <cmath>

#include "battle/pets/skills/BasePetSkillModule.h"
#include "engine/sound/Sound.h"

namespace game {

// Two squeezes.
class PetSkill_Bear : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Bear, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        auto& area = PlaceArea(hit, hit.Hitter->GetCenterPos(), *hit.Hitter);
        Sound::Play(_sound);
        // The area learns who is inside at a physics step, so this wait has to cover one.
        co_await Seconds(0.1);
        // Each squeeze deals half of the blow and asks anew who is inside, so a pet that leaves
        // between them takes one half only.
        area.HitAllTrigger(0.5F);
        co_await Seconds(0.15);
        area.HitAllTrigger(0.5F);
        co_await ReturnWhenPlayed(&area);
    }
};
COMPONENT(PetSkill_Bear);

// A ball that bursts where it lands.
class PetSkill_Dino : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Dino, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        PetSkill_Projectile& ball = *_stuffProjectile.Get(Piece);
        Sound::Play(_sound);
        co_await ball.PlayTargetAsync(MyPet->GetCenterPos(), MyPet, hit.Hitter, false);
        // The flight also ends when the target vanishes. Then the ball bursts where it is, and the
        // area is drawn with the attacker instead.
        auto& area = PlaceArea(hit, ball.GetPosition(), hit.Hitter ? *hit.Hitter : *MyPet);
        _stuffProjectile.Return(Piece, ball);
        Sound::Play(_hitSound);
        co_await FixedStep();
        area.HitAllTrigger(1);
        Shake(0.1F, 0.1F);
        co_await ReturnWhenPlayed(&area);
    }
};
COMPONENT(PetSkill_Dino);

// A burst at the place where the target is after half a second; it hits everybody inside once, at
// the full rate.
class PetSkill_Dragon : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Dragon, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        if (!hit.Hitter) co_return;
        auto& area = PlaceArea(hit, hit.Hitter->GetCenterPos(), *hit.Hitter);
        _stuffFx.PlayOn(OwnFx, *MyPet);
        Sound::Play(_sound);
        co_await Seconds(0.05);
        area.HitAllTrigger(1);
        Shake(0.2F, 0.3F);
        co_await ReturnWhenPlayed(&area);
    }
};
COMPONENT(PetSkill_Dragon);

// A swing that begins behind him.
class PetSkill_Goblin : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Goblin, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        const bool isRight = hit.IsTargetRight();
        // Half a unit away from the target: from x 2 against one at 5, the area's place is 1.5.
        // The same flag mirrors the area, which gives its scale a negative x.
        const Vector3 behind{isRight ? -0.5F : 0.5F, 0, 0};
        auto& area = PlaceArea(hit, MyPet->GetCenterPos() + behind, *MyPet, isRight);
        Sound::Play(_sound);
        co_await FixedStep();
        co_await Seconds(0.15);
        area.HitAllTrigger(1);
        // Goes back with the blow itself, without waiting for the picture to end.
        _stuffAtkColl.Return(Piece, area);
    }
};
COMPONENT(PetSkill_Goblin);

// Something heavy falls on the target.
class PetSkill_Drop : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Drop, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.8);
        if (!hit.Hitter) co_return;
        // The spot is chosen 0.6 seconds before the impact, but who is hit is decided only at the
        // impact.
        auto& area = PlaceArea(hit, hit.Hitter->GetCenterPos(), *hit.Hitter);
        Sound::Play(_sound);
        co_await Seconds(0.6);
        area.HitAllTrigger(1);
        if (_shakes) Shake(0.1F, 0.1F);
        Sound::Play(_hitSound);
        co_await ReturnWhenPlayed(&area);
    }

    FIELD(bool, _shakes) = false;
};
COMPONENT(PetSkill_Drop);

// Ground that hurts once a second. Its first sound may be a loop.
class PetSkill_Puddle : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Puddle, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        if (!hit.Hitter) co_return;
        auto& area = PlaceArea(hit, hit.Hitter->GetPosition(), *hit.Hitter);
        Sound::Play(_sound);
        // Whole seconds count: 3.9 gives three hits, after 1, 2 and 3 seconds, and a value below 1
        // gives none.
        const auto seconds = static_cast<float>(std::trunc(MyPet->Stats.SkillValue1));
        co_await area.PlayDamageOverTime(seconds, 1, _hitSound);
        EndLoop();
        _stuffAtkColl.Return(Piece, area);
    }

    // A routine that is cut short does not get to its own `EndLoop`, and a looping sound would
    // play on without this.
    void OnDisable() override { EndLoop(); }

    void EndLoop() const {
        // A sound that is no loop ends by itself and may ring out.
        if (_sound.starts_with("[loop]")) Sound::Stop(_sound);
    }
};
COMPONENT(PetSkill_Puddle);

}  // namespace game
