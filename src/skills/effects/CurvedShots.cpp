#include "skills/effects/CurvedShots.h"

#include "battle/ColliderAttack.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "core/scene/Places.h"
#include "engine/sound/Sound.h"

namespace game {

COMPONENT(FX_ArrowSKill1);

Curve Curve::Draw(const GameObject& start, Vector3 end, float startBend, float endBend,
                  float leastShare, float mostShare) {
    const auto offset = [&](Vector2 axis, float bend) {
        const float side = Random::Range(0, 2) == 0 ? 1 : -1;
        return WithZ(axis * (side * Random::Range(leastShare, mostShare) * bend));
    };
    Curve curve{{start.WorldPosition(), start.WorldPosition(), end, end}};
    for (const Vector2 axis : {start.Right(), start.Up()}) {
        curve.Points[1] = curve.Points[1] + offset(axis, startBend);
    }
    for (const Vector2 axis : {Vector2{1, 0}, Vector2{0, 1}}) {
        curve.Points[2] = curve.Points[2] + offset(axis, endBend);
    }
    return curve;
}

Vector3 Curve::At(float share) const {
    std::array<Vector3, 4> points = Points;
    for (int count = 3; count > 0; --count) {
        for (int i = 0; i < count; ++i) points[i] = points[i] + (points[i + 1] - points[i]) * share;
    }
    return points[0];
}

Tween& Curve::Fly(Component& effect, GameObject& picture, float seconds) const {
    const auto move = [curve = *this, &object = effect.GetGameObject(), &picture](double share) {
        constexpr float Ahead = 0.02F;
        const Vector3 place = curve.At(static_cast<float>(share));
        object.SetWorldPosition(WithZ(Flat(place)));
        picture.Rotation =
            Utils::GetZangleFromTwoPosition(place, curve.At(static_cast<float>(share) + Ahead));
    };
    move(0);
    picture.SetActive(true);
    return Tween::Start(&effect).Animate(0, 1, seconds, move, eEase::Linear).Call([&picture] {
        picture.SetActive(false);
    });
}

void FX_ArrowSKill1::Shoot(HeroEntity& hero, const GameObject& start, const Entity& target,
                           float scatter, const HitInfo& hit, float blastScale,
                           const HitCallbacks& callbacks, std::string_view name) {
    Sound::Play("shotFast");
    auto* star = CreateEffect<FX_ArrowSKill1>(name, start.WorldPosition());
    if (!star) return;
    star->_entity = &hero;
    star->_hitInfo = hit;
    star->_callbacks = callbacks;
    star->_blastScale = blastScale;

    const Vector3 miss{Random::Range(-scatter, scatter), Random::Range(-scatter, scatter), 0};
    const float speed = Random::Range(2.5F, 3.0F);
    const float flight = Random::Range(0.8F, 1.0F) / speed;
    Curve::Draw(start, target.GetCenterPos() + miss, 6, 2, 0.5F, 1)
        .Fly(*star, *star->_goStar, flight)
        .Call([star] { star->Burst(); })
        .Wait(1 / speed)
        .Call([star] { ReturnToPool(*star); });
    Aimed::Flying(&star->GetGameObject(), hero, target);
}

void FX_ArrowSKill1::Burst() {
    if (!_entity) return;
    const Vector3 place = GetGameObject().WorldPosition();
    Sound::Play(_blastSound);
    if (GameObject* blast = Utils::CreateFx(_blastName, nullptr, place)) {
        Resize(*blast, _blastScale);
        Aimed::Like(blast, GetGameObject());
    }
    ColliderAttack::CreateCollider(
        _entity.Get(), _hitInfo, place,
        {.Radius = 1.5F * _blastScale, .OnKill = _callbacks.OnKill, .OnHit = _callbacks.OnHit});
    Shake(*KxEntity::ins, 0.1F);
}

}  // namespace game
