#pragma once

#include <string>

#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "core/enums/StageType.h"

namespace game {

// What flies, or stands, and hits each opponent that it touches. Templates begin with the kind
// `arrow` (Projectiles.ui). It leaves at a wall, after its hits, far from its owner and when the
// mode changes.
class Arrow : public UpdateEntity {
public:
    using HitCallback = Function<void(Entity*)>;
    static constexpr int StopsAtWalls = -1;

    DESCRIBE(Arrow, UpdateEntity);
    FIELD(int, _hitMaxCnt) = 1;  // counts those it still touches, and only with a hit effect
    FIELD(int, _defaultMaxBounceHitCnt) = 0;  // it leaves at this wall, or `StopsAtWalls`

    // Each shot resets these, so set them after it.
    bool _isSpear = false;          // it ignores walls
    float _wallHitMaxDuration = 0;  // it ignores them for so many seconds
    int _maxBounceHitCnt = 0;

    // With `dealsNoHits` it only flies. `onHit` is called after each hit.
    void ShotNormal(const Entity* owner, const HitInfo& hit, float speed, Vector3 direction,
                    HitCallback onHit = {}, bool dealsNoHits = false);
    void ShotHoming(const Entity* owner, const HitInfo& hit, const Entity* target, float speed,
                    float degreesPerSecond, HitCallback onHit = {}, bool dealsNoHits = false);
    void NotMoveAttack(const Entity* owner, const HitInfo& hit, HitCallback onHit = {});
    void StopHoming() { _isSteering = false; }  // it flies straight on

    void EntityUpdate() override;
    void UpdateNormalMove();  // shooters call it once, so that it moves in its first frame
    void RemoveObject();

    Vector3 GetPosition() const { return GetGameObject().WorldPosition(); }

protected:
    void OnCreate() override;
    virtual void WallHit();
    virtual void Hit(Entity* target);
    virtual void CallStageChange(eStageType) { RemoveObject(); }
    virtual void ResetObject(bool resetsRotation);

    Ref<Entity> _entity;  // the owner
    HitInfo _hitInfo;
    float _speed = 0;
    Vector3 _direction;

private:
    enum class eFlight { Straight, Homing, None };

    void Launch(eFlight flight, const Entity* owner, const HitInfo& hit, HitCallback onHit,
                bool dealsNoHits);
    void AimPicture();
    void PointAlongFlight();
    void Bounce(Vector2 normal);
    void UpdateHomingMove();
    void Advance(float distance);

    FIELD(Ref<AtkColl>, _atkColl);
    FIELD(Ref<GameObject>, _trRotateObject, eRule::Optional);
    FIELD(bool, _isNotremove) = false;
    FIELD(bool, _isUpdateDirection) = true;  // the picture is mirrored when it flies to the right
    FIELD(float, _defaultScale) = 1;
    FIELD(std::string, _enemyHitFxObjectName);
    FIELD(std::string, _wallHitFxObjectName);
    FIELD(std::string, _hitSoundName);
    FIELD(std::string, _awakeSoundName);  // played when the object is made

    Ref<Body> _rigidbody;
    HitCallback _CallBackHit;
    EntityList _hitList;
    eFlight _flight = eFlight::None;
    bool _dealsHits = false;
    float _updateTime = 0;
    int _hitCnt = 0;  // walls

    Ref<Entity> _target;
    float _homingAngle = 0;
    float _homingTime = 0;
    bool _isSteering = false;
};

// An arrow of lightning. The main one forks where it strikes, and each fork begins a chain.
class ChainArrow : public Arrow {
public:
    DESCRIBE(ChainArrow, Arrow);
    bool _isMainArrow = false;  // set it after the shot

private:
    void Hit(Entity* target) override;
    void ResetObject(bool resetsRotation) override;
    void Fork(const Entity* struck);

    bool _isChainCreated = false;
};

namespace Utils {

// Where a shot begins that appears so far ahead of the muzzle. `way` leads to its target: it flies
// a step before it can hit, and must not pass over whoever stands at the shooter's feet.
Vector3 StartOfShot(Vector3 muzzle, Vector2 way, float ahead, float speed);

// Shoots an arrow of the pool from half a length ahead of the place, or from nearer if the target,
// to whom `way` leads, is nearer. Null when there is none.
Arrow* CreateArrow(std::string_view name, Vector2 way, const Entity* owner, const HitInfo& hit,
                   Vector3 position, float speed, bool isSpear = false,
                   float secondsThroughWalls = 0);

}  // namespace Utils
}  // namespace game
