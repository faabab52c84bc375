#include "battle/projectiles/Arrow.h"

#include <algorithm>
#include <cmath>

#include "battle/Walls.h"
#include "battle/hero/HeroEntity.h"
#include "battle/view/Aimed.h"
#include "battle/view/Crowd.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "core/scene/Places.h"
#include "engine/base/Random.h"
#include "engine/device/Application.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

namespace game {

COMPONENT(Arrow);

constexpr float StepSeconds = static_cast<float>(Time::FixedDelta);
constexpr float LongestStep = 1;
constexpr float FurthestFromOwner = 45;
constexpr int PlainArrowHits = 10;

// Walls stand on the ground, so an arrow meets them where its shadow would.
constexpr float FlightHeight = 0.8F;
constexpr float WallRadius = 0.15F;

// A homing arrow steers in bursts, less and less within each, and no more when it is near.
constexpr float SteeringSeconds = 0.35F;
constexpr float SteeringLoss = 52.5F;  // degrees a second, per second
constexpr float SteersBeyond = 3.5F;
constexpr float CoastingPace = 1.2F;
constexpr float StrayPace = 1.5F;

static float StepLength(float speed) { return std::min(StepSeconds * speed, LongestStep); }

void Arrow::OnCreate() {
    _rigidbody = GetGameObject().GetComponent<Body>();
    _atkColl->CallEnter.Add(this, [this](Entity* target) {
        if (_dealsHits) Hit(target);
    });
    _atkColl->CallExit.Add(this, [this](Entity* target) { std::erase(_hitList, Ref(target)); });
    KxEventHandler::CallStageChange.Add(this, &Arrow::CallStageChange);
    if (!_awakeSoundName.empty()) Sound::Play(_awakeSoundName);
}

void Arrow::ResetObject(bool resetsRotation) {
    GetGameObject().Scale = Vector3{1, 1, 1} * _defaultScale;
    if (resetsRotation) GetGameObject().Rotation = 0;
    if (_trRotateObject) _trRotateObject->Rotation = 0;
    _hitList.clear();
    _hitCnt = 0;
    _updateTime = _wallHitMaxDuration = _homingTime = 0;
    _maxBounceHitCnt = _defaultMaxBounceHitCnt;
    _isSpear = false;
    _isSteering = true;
}

void Arrow::Launch(eFlight flight, const Entity* owner, const HitInfo& hit, HitCallback onHit,
                   bool dealsNoHits) {
    ResetObject(flight != eFlight::None);
    _flight = flight;
    _entity = owner;
    _hitInfo = hit;
    _hitInfo._hitSound = _hitSoundName;
    _CallBackHit = std::move(onHit);
    _dealsHits = !dealsNoHits;
    _atkColl->Init(owner);
}

void Arrow::ShotNormal(const Entity* owner, const HitInfo& hit, float speed, Vector3 direction,
                       HitCallback onHit, bool dealsNoHits) {
    Launch(eFlight::Straight, owner, hit, std::move(onHit), dealsNoHits);
    _speed = speed;
    _direction = IsZero(direction) ? Vector3{-1, 0} : WithZ(Normalized(Flat(direction)));
    AimPicture();
}

void Arrow::AimPicture() {
    if (Application::IsHeadless || !_entity) return;
    const Entity* first =
        CrowdMember::FirstInTheWay(*_entity, Flat(GetPosition()), Flat(_direction));
    first ? Aimed::Flying(&GetGameObject(), *_entity, *first)
          : Aimed::At(&GetGameObject(), *_entity);
}

void Arrow::ShotHoming(const Entity* owner, const HitInfo& hit, const Entity* target, float speed,
                       float degreesPerSecond, HitCallback onHit, bool dealsNoHits) {
    Launch(eFlight::Homing, owner, hit, std::move(onHit), dealsNoHits);
    _speed = speed;
    _target = target;
    _homingAngle = degreesPerSecond;
    GetGameObject().Rotation = static_cast<float>(Random::Range(0, 360));
    if (owner) Aimed::With(&GetGameObject(), *owner);
}

void Arrow::NotMoveAttack(const Entity* owner, const HitInfo& hit, HitCallback onHit) {
    Launch(eFlight::None, owner, hit, std::move(onHit), false);
    _speed = 0;
}

void Arrow::RemoveObject() {
    if (_isNotremove) return;
    if (Pooled* pooled = GetGameObject().GetComponent<Pooled>()) pooled->Return();
}

void Arrow::EntityUpdate() {
    if (!_entity) return RemoveObject();
    _updateTime += StepSeconds;
    if (Distance(Flat(_entity->GetPosition()), Flat(GetPosition())) > FurthestFromOwner) {
        return RemoveObject();
    }
    if (_flight == eFlight::Straight) UpdateNormalMove();
    if (_flight == eFlight::Homing) UpdateHomingMove();
}

void Arrow::UpdateNormalMove() {
    if (_direction == Vector3()) return RemoveObject();
    PointAlongFlight();

    const float step = StepLength(_speed);
    if (!_isSpear && _updateTime >= _wallHitMaxDuration) {
        if (const auto wall =
                FindWall(GetPosition() - Vector3{0, FlightHeight}, WallRadius, _direction, step)) {
            return Bounce(wall->Normal);
        }
    }
    _rigidbody->MovePosition(Flat(GetPosition() + _direction * step));
}

void Arrow::PointAlongFlight() {
    if (!_trRotateObject) return;
    _trRotateObject->Rotation = Utils::GetZangleFromTwoPosition({}, _direction);
    if (!_isUpdateDirection) return;
    const float size = std::abs(_trRotateObject->Scale->X);
    _trRotateObject->Scale = Vector3{_direction.X < 0 ? size : -size, size, size};
}

void Arrow::Bounce(Vector2 normal) {
    if (_maxBounceHitCnt == StopsAtWalls) return;
    ++_hitCnt;
    WallHit();
    const Vector2 way = Flat(_direction);
    _direction = WithZ(Normalized(way - normal * (2 * Dot(way, normal))));
    if (_hitCnt >= _maxBounceHitCnt) RemoveObject();
}

void Arrow::WallHit() {
    if (!_wallHitFxObjectName.empty())
        Utils::CreateFx(_wallHitFxObjectName, nullptr, Aimed::ShownPlace(GetGameObject()));
}

void Arrow::Hit(Entity* target) {
    if (std::ranges::find(_hitList, Ref(target)) != _hitList.end()) return;
    // A kill may end the mode, and with it this flight.
    const Lifetime flight(this, eSpan::Life);
    const Vector3 place = GetPosition();
    target->BeHit(_hitInfo);
    if (flight.IsOver()) return;

    _hitList.emplace_back(target);
    if (_CallBackHit) _CallBackHit(target);
    if (_enemyHitFxObjectName.empty()) return;
    Aimed::At(Utils::CreateFx(_enemyHitFxObjectName, nullptr, place), *target);
    if (std::ssize(_hitList) >= _hitMaxCnt) RemoveObject();
}

void Arrow::UpdateHomingMove() {
    if (!_isSteering) return Advance(_speed * StrayPace * StepSeconds);

    if (!_target || _target->IsDeath()) {
        const Entity* seeker = _hitInfo._heroEntity ? _hitInfo._heroEntity.Get() : _entity.Get();
        _target = KxEntity::ins->GetRandomTarget(seeker);
        if (!_target) return StopHoming();
        _homingTime = 0;
    }

    Aimed::With(&GetGameObject(), *_target);
    const Vector3 goal = _target->GetCenterPos();
    const float distance = Distance(Flat(goal), Flat(GetPosition()));
    if (_homingTime >= SteeringSeconds || distance <= SteersBeyond) {
        _homingTime = 0;
        return Advance(_speed * CoastingPace * StepSeconds);
    }

    _homingTime += StepSeconds;
    const float angle = GetGameObject().Rotation;
    const float missing =
        std::remainder(Utils::GetZangleFromTwoPosition(GetPosition(), goal) - angle, 360.0F);
    const float most = std::max(0.0F, StepSeconds * (_homingAngle - SteeringLoss * _homingTime));
    Advance((0.07F * distance + 0.2F) * _speed * StepSeconds);
    _rigidbody->MoveRotation(angle + std::clamp(missing, -most, most));
}

void Arrow::Advance(float distance) {
    _rigidbody->MovePosition(Flat(GetPosition()) + GetGameObject().Up() * distance);
}

Vector3 Utils::StartOfShot(Vector3 muzzle, Vector2 way, float ahead, float speed) {
    return muzzle + WithZ(Normalized(way) * std::min(ahead, Length(way) - StepLength(speed)));
}

Arrow* Utils::CreateArrow(std::string_view name, Vector2 way, const Entity* owner,
                          const HitInfo& hit, Vector3 position, float speed, bool isSpear,
                          float secondsThroughWalls) {
    GameObject* object = CreateFx(name, nullptr, StartOfShot(position, way, 0.5F, speed));
    Arrow* arrow = object ? object->GetComponent<Arrow>() : nullptr;
    if (!arrow) return nullptr;
    if (name == "Arrow") arrow->_hitMaxCnt = PlainArrowHits;
    arrow->ShotNormal(owner, hit, speed, WithZ(way));
    arrow->_isSpear = isSpear;
    arrow->_wallHitMaxDuration = secondsThroughWalls;
    arrow->UpdateNormalMove();
    return arrow;
}

}  // namespace game
