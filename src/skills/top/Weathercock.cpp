// Skill 44: a weathercock strays over the field and shoots volleys of arrows that pierce.

#include <algorithm>
#include <cmath>

#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "battle/view/Aimed.h"
#include "core/KxEventHandler.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "skills/SkillCast.h"
#include "skills/effects/FxRandomColor.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

constexpr HitRunes VaneRunes{.Damage = 442, .Monster = 439, .Boss = 440, .PerPoint = Hundredth};

// It bounces off the walls and hits nobody itself.
class FxSkill44 : public Arrow {
public:
    DESCRIBE(FxSkill44, Arrow);

    void Attack(SkillCast cast, const HitInfo& hit, Vector3 direction) {
        constexpr int DurationRune = 436, IntervalRune = 443, Bounces = 999;
        _cast = cast;
        _duration = cast.Value1() + static_cast<float>(cast.Rune(DurationRune));
        _nextShotInterval =
            std::max(cast.Value2() - static_cast<float>(cast.Rune(IntervalRune)), 0.05F);
        _nextShotTime = _duration - _nextShotInterval;
        _shots.clear();
        ShotNormal(&cast.Hero(), hit, _flightSpeed, direction, {}, true);
        _maxBounceHitCnt = Bounces;
        Aimed::At(&GetGameObject(), cast.Hero());
    }

private:
    struct Shot {
        float Due;  // the duration that is left then
        Vector3 Direction;
        Ref<Entity> Target;
        HitInfo Hit;
    };

    void OnEnable() override {
        Arrow::OnEnable();
        KxEventHandler::CallKillAllSkill.Add(
            this, [this] { RemoveObject(); }, eSpan::Enabled);
    }

    // It stays for the last arrows of its last volley.
    void OnUpdate() override {
        _duration -= static_cast<float>(Time::Delta());
        if (!_cast || _cast->IsHeroGone()) return RemoveObject();
        if (_duration < 0 && _shots.empty()) {
            Utils::CreateFx("FX_Confetti", nullptr, Aimed::ShownPlace(GetGameObject()));
            return RemoveObject();
        }
        if (_duration >= 0 && _duration <= _nextShotTime) {
            _nextShotTime -= _nextShotInterval;
            AimVolley(*_cast);
        }
        const auto isDue = [this](const Shot& shot) { return _duration <= shot.Due; };
        for (const Shot& shot : _shots) {
            if (isDue(shot)) Shoot(shot);
        }
        std::erase_if(_shots, isDue);
        KeepInSight(_cast->Hero());
    }

    // The field is many screens wide, so it also turns back at some distance from the hero.
    void KeepInSight(const Entity& hero) {
        const float aside = GetPosition().X - hero.GetPosition().X;
        if (std::abs(aside) > _leash && aside * _direction.X > 0) _direction.X = -_direction.X;
        _goCock->IsTurned = _direction.X < 0;
    }

    void AimVolley(SkillCast cast) {
        constexpr int OneMoreRune = 438, LoneTargetRune = 445;
        const EntityList targets = KxEntity::ins->GetAllTarget(&cast.Hero());
        if (targets.empty()) return;
        const int count = Truncate<int>(cast.Skill()._skillSpecData->value_3) +
                          (cast.Reaches(OneMoreRune) ? 1 : 0);
        for (int i = 0; i < count; ++i) {
            const Ref<Entity>& target = Random::Pick(targets);
            const double percent = cast.Skill().GetSkillValue(cast.Rune(VaneRunes.Damage));
            HitInfo hit = cast.HitWithFactor(percent * 0.01, VaneRunes);
            if (targets.size() == 1) hit._addDamageMultiply += cast.Rune(LoneTargetRune);
            _shots.push_back({_duration - 0.1F * static_cast<float>(i),
                              Normalized(target->GetCenterPos() - GetPosition()), target,
                              std::move(hit)});
        }
    }

    void Shoot(const Shot& shot) {
        Arrow* arrow = ShootArrow(_cast->Hero(), GetPosition(), shot.Direction, shot.Hit,
                                  {.Projectile = "FX_ArrowSkill44", .Speed = 60, .IsSpear = true});
        if (!arrow) return;
        arrow->GetGameObject().GetComponent<FxRandomColor>()->SetRandomColor();
        if (shot.Target) Aimed::Flying(&arrow->GetGameObject(), _cast->Hero(), *shot.Target);
        Sound::Play("skill44_attack");
    }

    void WallHit() override {
        Arrow::WallHit();
        Sound::Play("skill44");
    }

    FIELD(Ref<GameObject>, _goCock);
    FIELD(float, _flightSpeed) = 15;
    FIELD(float, _leash) = 5;
    std::optional<SkillCast> _cast;
    Recycled::Vector<Shot> _shots;  // aimed, and waiting for their turn
    float _duration = 0;
    float _nextShotTime = 0;
    float _nextShotInterval = 0;
};
COMPONENT(FxSkill44);

bool BowSkill44(SkillCast cast, bool isAvailable) {
    constexpr int TwoRune = 437, CriticalRune = 444;
    HeroEntity& hero = cast.Hero();
    if (KxEntity::ins->GetAllTarget(&hero).empty()) return false;
    if (isAvailable) return true;
    cast.Begin();
    const int count = cast.Rolls(TwoRune) ? 2 : 1;
    cast.SayName();
    Sound::Play("skill44");
    for (int i = 0; i < count; ++i) {
        if (const double rate = cast.Rune(CriticalRune); rate != 0)
            AddBuff(hero, "rune444", "rune444_critical_rate", rate, BuffSeconds, 5);
        const Vector3 direction{Random::Range(-1.0F, 1.0F), Random::Range(-1.0F, 1.0F), 0};
        if (auto* cock = CreateEffect<FxSkill44>("FX_Skill44", hero.GetCenterPos() + direction))
            cock->Attack(cast, cast.Hit(VaneRunes), direction);
    }
    cast.End();
    return true;
}

const bool isWeathercockAdded = AddBehaviour(44, &BowSkill44);

}  // namespace
}  // namespace game
