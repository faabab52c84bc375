// The skills of pets that hit one after the other: shots, stings and a charge.

#include <cmath>
#include <numbers>

#include "battle/pets/skills/BasePetSkillModule.h"
#include "battle/view/Aimed.h"
#include "engine/base/Angles.h"
#include "engine/base/Numbers.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"

namespace game {

// A drop that bounces from each pet to the nearest of the same team.
class PetSkill_Bat : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Bat, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        PetSkill_Projectile& drop = *_stuffProjectile.Get(Piece);
        Sound::Play(_sound);
        Vector3 from = MyPet->GetCenterPos();
        Ref<PetEntity> last = MyPet;
        // Counts down from the skill's value: 3 gives three flights, and so does 2.5 (2.5, 1.5,
        // 0.5). It ends early when nobody is left to hit.
        for (double hits = MyPet->Stats.SkillValue1; hits > 0 && hit.Hitter; --hits) {
            co_await drop.PlayTargetAsync(from, last, hit.Hitter, true);
            ShowImpact(drop);
            hit.BeHit();
            from = drop.GetPosition();
            last = hit.Hitter;
            // The side is that of the pet just hit, so the drop stays within one team. If that pet
            // vanished during the flight, `hit.Hitter` is null too and the loop ends.
            if (last) hit.Hitter = last->GetSearchNearTarget(last->GetTeamType() == eTeamType::My);
        }
        _stuffProjectile.Return(Piece, drop);
    }
};
COMPONENT(PetSkill_Bat);

// Two stitches, and with each the bee dives at its target.
class PetSkill_Bee : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Bee, BasePetSkillModule);

private:
    static constexpr double Stitches[] = {0.4, 1.1};  // the second comes 0.7 after the first

    // Only its figure does, and stops in front of the target.
    void Dive(const Ref<PetEntity>& target, double landing) {
        // A dive starts 0.16 before its landing and lasts 0.42: the first runs from 0.24 to 0.66,
        // the second from 0.94 to 1.36, so they do not pull at the figure together.
        constexpr double There = 0.16, Back = 0.26;
        constexpr float Gap = 1.3F;
        _figure = &MyPet->GetAnimationTransform();
        const auto fly = [this, target](double share) {
            const Vector3 way =
                target ? target->GetShownPosition() - MyPet->GetShownPosition() : Vector3();
            // A target 3.3 away gives a reach of 2 at full share; one nearer than `Gap` gives 0
            // instead of a step backwards.
            const float length = std::max(Length(way) - Gap, 0.0F) * static_cast<float>(share);
            _figure->Position = Normalized(way) * length;
        };
        Tween::Start(this)
            .At(landing - There)
            .Animate(0, 1, There, fly, eEase::Linear)
            .Animate(1, 0, Back, fly, eEase::OutQuad);
    }

    void OnDisable() override {
        // A dive cut short would leave the figure away from its pet.
        if (_figure) _figure->Position = Vector3();
    }

    Ref<GameObject> _figure;

    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        if (!hit.Hitter) co_return;
        if (GameObject* needles = _stuffFx.PlayOn(OwnFx, *hit.Hitter)) {
            needles->IsTurned = !hit.IsTargetRight();
            needles->Rotation = hit.IsTargetRight() ? 30 : -30;
        }
        for (const double landing : Stitches) Dive(hit.Hitter, landing);
        Sound::Play(_sound);
        // The parts of 0.3 and 0.7 make up one full blow. Each delay counts from the part before:
        // 0.4, then 0.4 + 0.7 = 1.1, the times in `Stitches`.
        hit.BeHit(
            {{0.3F, 0.4F, [] { Shake(0.1F, 0.15F); }}, {0.7F, 0.7F, [] { Shake(0.15F, 0.3F); }}});
        co_await Seconds(0.7);
        Sound::Play(_hitSound);
    }
};
COMPONENT(PetSkill_Bee);

// A boot that flies through everybody in its way.
class PetSkill_Frog : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Frog, BasePetSkillModule);

private:
    // Half of 45, less the fixed 22.5 in `ShootMultiProjectile`, is 0.
    static constexpr float StraightAhead = 45;  // the spread at which the first shot meets its aim

    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        Sound::Play(_sound);
        // Borrowed just to read its speed: a range of 6 at speed 5 takes 1.2 seconds.
        PetSkill_Projectile& boot = *_stuffProjectile.Get(Piece);
        const float seconds = MyPet->Stats.SkillRange / boot.Speed();
        _stuffProjectile.Return(Piece, boot);
        // With no callback to return it at a hit, the boot flies on to the end of its range. If
        // the target vanished during the wait, nothing is shot.
        _stuffProjectile.ShootMultiProjectile(Piece, hit, 1, StraightAhead, seconds, _stuffFx,
                                              HitFx);
    }
};
COMPONENT(PetSkill_Frog);

// A fan of seeds, each of which stops at the first that it hits.
class PetSkill_Skeleton : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Skeleton, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        if (GameObject* daisy = _stuffFx.PlayOn(OwnFx, *MyPet)) {
            const Vector3 way = hit.Hitter->GetCenterPos() - MyPet->GetCenterPos();
            daisy->Rotation = AngleOf(Flat(way)) - 22.5F - 90;
        }
        co_await Seconds(0.3);
        Sound::Play(_sound);
        // With a value of 3 the seeds leave at -10, 2.5 and 15 degrees from the target's
        // direction, and each covers the skill's range in one second.
        _stuffProjectile.ShootMultiProjectile(Piece, hit, Truncate<int>(MyPet->Stats.SkillValue1),
                                              25, 1, _stuffFx, HitFx,
                                              [this](PetSkill_Projectile& seed, PetEntity&) {
                                                  // Switching the seed off ends its flight too; the
                                                  // blow and its effect have come before this call.
                                                  _stuffProjectile.Return(Piece, seed);
                                                  Sound::Play(_hitSound);
                                              });
    }
};
COMPONENT(PetSkill_Skeleton);

class PetSkill_Wolf : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Wolf, BasePetSkillModule);

private:
    Routine OnPlaySkill(PetHitInfo hit) override {
        co_await Seconds(0.5);
        _stuffFx.PlayOn(OwnFx, *MyPet);
        co_await Throw(hit.Hitter, true);
        hit.BeHit({{1, 0, [] { Shake(0.1F, 0.1F); }}});
    }
};
COMPONENT(PetSkill_Wolf);

// Swings past both ends: a share of 0.4 gives about -0.12 and 0.6 about 1.12, so the slide first
// draws back and later overshoots. The two halves meet at 0.5.
static double InOutElastic(double share) {
    if (share <= 0 || share >= 1) return share;
    const double swing = std::sin((20 * share - 11.125) * 2 * std::numbers::pi / 4.5);
    const double reach = std::exp2(-std::abs(20 * share - 10)) * swing / 2;
    return share < 0.5 ? -reach : reach + 1;
}

// Three growing hops, up to 1/64, 1/16 and 1/4, come before the climb to 1. Neighbouring parabolas
// meet at 0, so the greatest is the one in force: a share of 0.5 gives 0.234, from the hop with
// its top at 1.5.
static double InBounce(double share) {
    const double time = (1 - share) * 2.75;
    const auto hop = [=](double top, double height) {
        return height - (time - top) * (time - top);
    };
    return std::max({hop(0, 1), hop(1.5, 0.25), hop(2.25, 0.0625), hop(2.625, 0.015625)});
}

// He slides into the target on a sled, and on through it.
class PetSkill_Rudolph : public BasePetSkillModule {
public:
    DESCRIBE(PetSkill_Rudolph, BasePetSkillModule);

private:
    static constexpr TweenId SlamId = "PetPvp";
    static constexpr float SlamSpeed = 12;

    Routine OnPlaySkill(PetHitInfo hit) override {
        // Taken with `Get`, since `Play` would send the sled back after one run of its picture and
        // gives none when headless. The tween carries on after this routine has ended.
        BodySlam(hit, *_stuffFx.Get(OwnFx));
        co_return;
    }

    void BodySlam(const PetHitInfo& hit, Effect& sled) {
        const Vector3 goal = hit.Hitter->GetCenterPos();
        // 1 if he comes from the right. From x 0 against a target at 5 it is -1: he stops at 4 and
        // then goes on to 6.
        const float side = MyPet->GetCenterPos().X > goal.X ? 1 : -1;
        const Vector3 start = MyPet->GetPosition();
        const Vector3 stop = goal + Vector3{side, -0.5F, 0};
        const auto slide = [this, &sled](Vector3 from, Vector3 to, double (*ease)(double)) {
            return [=, this, &sled](double share) {
                const Vector3 place = from + (to - from) * static_cast<float>(ease(share));
                if (!MyPet->IsDeath()) MyPet->SetPosition(place);
                sled.GetGameObject().SetWorldPosition(MyPet->GetPosition());
            };
        };

        MyPet->GetCircleColl()->SetEnabled(false);
        MyPet->SetSpriteFlipX(side > 0);
        sled.GetGameObject().IsTurned = side > 0;
        sled.GetGameObject().SetWorldPosition(start);
        Aimed::With(&sled.GetGameObject(), *MyPet);
        Sound::Play(_sound);
        // At 12 a second, 6 units take half a second. The tween itself is linear because `slide`
        // already bends the share.
        Tween::Start(this)
            .Animate(0, 1, Distance(start, stop) / SlamSpeed, slide(start, stop, InOutElastic),
                     eEase::Linear)
            .Call([=, this] {
                // Works on a copy of `hit`, because the routine that held the original is over by
                // now.
                hit.BeHit({{1, 0, [] { Shake(0.1F, 0.15F); }}});
                Aimed::At(_stuffFx.Play(HitFx, stop), *MyPet);
                Sound::Play(_hitSound);
            })
            .Animate(0, 1, 0.3, slide(stop, stop - Vector3{2 * side, 0, 0}, InBounce),
                     eEase::Linear)
            .Call([this, &sled] {
                _stuffFx.Return(OwnFx, sled);
                MyPet->GetCircleColl()->SetEnabled(!MyPet->IsDeath());
            })
            .Id(SlamId);
    }

    void OnDisable() override { Tween::Kill(SlamId, this); }
};
COMPONENT(PetSkill_Rudolph);

}  // namespace game
