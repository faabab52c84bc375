// Skill 16: a bath plug flies to the enemy and opens a drain that pulls everybody in and hurts
// them.

#include <algorithm>

#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "core/KxEventHandler.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "skills/SkillCast.h"
#include "skills/effects/CurvedShots.h"

namespace game {
namespace {

// A ball flies along a curve to where the target stood at the cast, and a separate hole opens
// there shortly before it lands. From then on the hole runs by its own timers in OnUpdate(): it
// hits everybody in its trigger at a set interval and pulls them to its middle in every frame. It
// closes when its time is up, its hero is gone or the stage changes. Both effects get that last
// signal from their common base class and answer it in their own Remove().
constexpr HitRunes HoleRunes{.Damage = 156, .Monster = 153, .Boss = 154, .PerPoint = Hundredth};
constexpr int SizeRune = 151;
constexpr int DurationRune = 152;
constexpr int AttackRune = 157;
constexpr int SkillDamageRune = 158;
constexpr int CoolPerPassRune = 159;
constexpr int WeakenRune = 160;

// An effect that a change of mode ends, if it is out.
class SkillFx : public Component {
public:
    DESCRIBE(SkillFx);

protected:
    virtual void Remove() = 0;

private:
    // Final, so that a subclass cannot lose the subscription by an override; it reacts through
    // Remove() alone.
    void OnEnable() final {
        KxEventHandler::CallStageChange.Add(
            this, [this](eStageType) { Remove(); }, eSpan::Enabled);
    }
};

// The hole.
class FX_ArrowSkill4 : public SkillFx {
public:
    DESCRIBE(FX_ArrowSkill4, SkillFx);

    // Needed each time a hole is taken from the pool: until _cast is set, OnUpdate() does nothing.
    void Init(SkillCast cast) {
        _cast = cast;
        _atkColl->Init(&cast.Hero());
        _duration = cast.Value2() + cast.Rune(DurationRune);
        _attackDelay = cast.Value1();
        const double percent = cast.Skill().GetSkillValue(cast.Rune(HoleRunes.Damage));
        // The skill value is a percentage, so 150 becomes a factor of 1.5.
        _hitInfo = cast.HitWithFactor(percent * 0.01, HoleRunes);
        // A reused hole still holds the times of its last use and would close in its first frame.
        _updateTimer = _playTime = 0;
    }

private:
    void OnUpdate() override {
        if (!_cast) return;
        if (_cast->IsHeroGone() || _playTime >= _duration) return Remove();
        _playTime += Time::Delta();
        _updateTimer += Time::Delta();
        if (_updateTimer >= _attackDelay - FrameRounding) {
            // Starts from zero again, so a long frame brings one pass of hits at most, however
            // many delays it spans.
            _updateTimer = 0;
            HitAll(*_cast);
        }
        for (const Ref<Entity>& actor : _atkColl->GetEntityList()) {
            if (actor) PullIn(*actor);
        }
    }

    void HitAll(SkillCast cast) {
        bool hasHit = false;
        _inside = _atkColl->GetEntityList();
        for (const Ref<Entity>& actor : _inside) {
            if (!actor || actor->IsDeath()) continue;
            // Comes before the hit, while the actor is known to be alive; the hit may kill it.
            cast.Afflict(*actor, WeakenRune, "weakening");
            actor->BeHit(_hitInfo);
            hasHit = true;
        }
        // A pass that finds nobody alive earns nothing. Otherwise the cooldown bonus and the buff
        // come once per pass, however many were hit.
        if (!hasHit) return;
        cast.Skill()._curCool += cast.Rune(CoolPerPassRune);
        cast.BuffHero(SkillDamageRune, "skill_damage", 8);
    }

    void PullIn(Entity& actor) const {
        constexpr double Speed = 10;
        // Only the pull spares bosses and the protected; HitAll() strikes them like the others.
        if (actor.IsDeath() || actor.IsKnockBackProtect()) return;
        if (actor.GetUnitType() == eUnitType::Boss) return;
        const Vector3 way = WithZ(Flat(GetGameObject().WorldPosition())) - actor.GetPosition();
        // Capped at the way that is left, so that nobody shoots past the middle and trembles
        // around it. In a frame of 0.02 seconds the step is 0.2, but 0.05 if the middle is that
        // near.
        const float step = std::min(static_cast<float>(Speed * Time::Delta()), Length(way));
        if (IsWallAhead(actor, Normalized(way), step)) return;
        actor.SetPosition(actor.GetPosition() + Normalized(way) * step);
    }

    void Remove() override {
        // Emptied first, so that OnUpdate() neither hits nor pulls during the shrinking, nor calls
        // Remove() again in each frame.
        _cast.reset();
        Tween::Kill("", this);
        Tween::Start(this).To(&GetGameObject(), &Transform::Scale, {}, 0.25).Call([this] {
            Sound::Stop("blackHole");
            ReturnToPool(*this);
        });
    }

    FIELD(Ref<AtkColl>, _atkColl);
    std::optional<SkillCast> _cast;  // none while it closes
    HitInfo _hitInfo;
    EntityList _inside;  // a copy, as hits change the trigger's own list
    double _duration = 0;
    double _attackDelay = 0;
    double _playTime = 0;
    // Time since the last pass of hits, while _playTime runs on from the opening.
    double _updateTimer = 0;
};
COMPONENT(FX_ArrowSkill4);

// The ball. The hole opens while it is still on its way.
class FX_ArrowSkill4Ball : public SkillFx {
public:
    DESCRIBE(FX_ArrowSkill4Ball, SkillFx);

    void Init(SkillCast cast, const Entity& target) {
        constexpr float Flight = 0.5F;
        constexpr float Lead = 0.38F;
        // A fixed point: neither the ball nor the hole follows a target that walks on.
        const Vector3 end = WithZ(Flat(target.GetCenterPos()));
        const Curve curve = Curve::Draw(*cast.Hero()._tsAttackPos, end, 9, 1, 0.3F, 0.5F);
        curve.Fly(*this, *_goBall, Flight).Wait(1).Call([this] { Remove(); });
        Aimed::Flying(&GetGameObject(), cast.Hero(), target);
        // Fires after 0.5 - 0.38 = 0.12 seconds. The ball then needs another 0.38 to land, which
        // is the value the shake is given. Hero and target may both have gone by then, so each is
        // tested again.
        Tween::After(Flight - Lead, this, [=, this, aim = Ref(&target)] {
            if (cast.IsHeroGone()) return;
            auto* hole = CreateEffect<FX_ArrowSkill4>("FX_ArrowSkill4", end);
            if (!hole) return;
            Resize(hole->GetGameObject(), 1 + cast.Share(SizeRune));
            if (aim) Aimed::At(&hole->GetGameObject(), *aim);
            hole->Init(cast);
            Shake(*this, 0.15F, 0.125F, Lead);
        });
    }

private:
    void Remove() override { ReturnToPool(*this); }

    FIELD(Ref<GameObject>, _goBall);
};
COMPONENT(FX_ArrowSkill4Ball);

bool Begin(SkillCast cast, Entity& target) {
    cast.Release(target);
    cast.BuffHero(AttackRune, "attack_damage_per");
    auto* ball = CreateEffect<FX_ArrowSkill4Ball>("FX_ArrowSkill4Ball", cast.Hero().GetAttackPos());
    // The release and the buff have already happened, so this counts as a use even without a ball.
    if (!ball) return true;
    Sound::Play("blackHole");
    Sound::Play("rainShot");
    ball->Init(cast, target);
    return true;
}

const bool isAdded = AddAimedBehaviour(16, 10, &Begin);

}  // namespace
}  // namespace game
