// The monsters that do more than walk up and strike.

#include "battle/monsters/Enemy.h"
#include "battle/monsters/ProjectileBomb.h"
#include "core/scene/Effects.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"

namespace game {

// Bursts in place of striking or dying, and so never counts as a kill.
class EnemyBomber : public Enemy {
public:
    DESCRIBE(EnemyBomber, Enemy);

private:
    static constexpr double SwellSeconds = 0.2;
    static constexpr TweenId Blast = "Blast";

    void OnCreate() override {
        Enemy::OnCreate();
        _bodyRadius = _circleColl->Radius;
        if (GetStance()) _goBoomRange->SetParent(GetStance());
        _goBoomRange->Scale = Vector3{_boomRange, _boomRange, 1};
    }

    void Init() override {
        _isBoomWait = false;
        _circleColl->Radius = _bodyRadius;
        Enemy::Init();
    }

    // The ground shows how far the blast will reach while the bomber swells.
    void SetAnimation(eState state, bool isForce) override {
        Enemy::SetAnimation(state, isForce);
        _goBoomRange->SetActive(_state == eState::Attack);
    }

    void Attack() override {
        if (_isBoomWait || _updateLock) return;
        _isBoomWait = _updateLock = true;
        Tween::After(0, this, [this] { Explode(); }).Id(Blast);
    }

    // When its map closes it goes quietly, or the blast would fall into the next mode.
    void Death(bool isForce) override {
        if (!isForce) {
            _updateLock = _isBoomWait;  // whatever holds it: it dies only once
            return Attack();
        }
        Tween::Kill(Blast, this);
        const bool wasBursting = _isBoomWait;
        Enemy::Death(true);
        if (wasBursting) DeathEnd();
    }

    // Its unseen body grows, and shoves the others away.
    void Explode() {
        SetHideCharacter(true);
        SetHideShadow(true);
        _goBoomRange->SetActive(false);
        Tween::Start(this)
            .To(_circleColl, &Collider::Radius, _boomRange, SwellSeconds)
            .OnComplete([this] { Vanish(); })
            .Id(Blast);

        const Vector3 place = GetPosition();
        if (_target && DistanceToTarget() <= _boomRange) _target->BeHit(GetBlastHit());
        HitFellows(place, _boomRange);
        ProjectileBomb::ShowBlast(GetShownPosition(), _boomRange);
    }

    void Vanish() {
        RemoveBuffNesting();
        RemoveDemon();
        RemoveFreeze();
        DeathEnd();
    }

    FIELD(float, _boomRange) = 2.5F;
    FIELD(Ref<GameObject>, _goBoomRange);
    float _bodyRadius = 0;
    bool _isBoomWait = false;
};
COMPONENT(EnemyBomber);

// Rushes the last steps to its target, every few seconds.
class EnemyDash : public Enemy {
public:
    DESCRIBE(EnemyDash, Enemy);

private:
    static constexpr float ArrivalRange = 1.3F;
    static constexpr TweenId Dash = "OnSpeedUp";

    void OnEnable() override {
        Enemy::OnEnable();
        _buffMoveSpeedCool = _buffMoveSpeedCoolMax;
    }

    // What slows its walk slows its dash as much.
    float GetMoveSpeed() const override {
        const float walking = Enemy::GetMoveSpeed();
        if (!_isDash || _stats->move_speed <= 0) return walking;
        return walking * _buffMoveSpeedValue / static_cast<float>(_stats->move_speed);
    }

    void EntityUpdate() override {
        if (_target && !IsDeath()) {
            const float distance = DistanceToTarget();
            if (!_isDash) {
                _buffMoveSpeedCool += static_cast<float>(Time::FixedDelta);
                const bool isRested = _buffMoveSpeedCool >= _buffMoveSpeedCoolMax;
                if (isRested && distance <= _buffTargetRange) OnSpeedUp();
            } else if (distance <= ArrivalRange) {
                EndSpeedUp();
            }
        }
        Enemy::EntityUpdate();
    }

    void Attack() override {
        Enemy::Attack();
        EndSpeedUp();
    }

    void Death(bool isForce) override {
        EndSpeedUp();
        Enemy::Death(isForce);
    }

    void OnSpeedUp() {
        _isDash = true;
        Tween::After(_buffMoveSpeedDuration, this, [this] { EndSpeedUp(); }).Id(Dash);
    }

    void EndSpeedUp() {
        if (!_isDash) return;
        _isDash = false;
        _buffMoveSpeedCool = 0;
        Tween::Kill(Dash, this);
    }

    FIELD(float, _buffMoveSpeedValue) = 10;
    FIELD(float, _buffMoveSpeedDuration) = 0.5F;
    FIELD(float, _buffMoveSpeedCoolMax) = 4.5F;
    FIELD(float, _buffTargetRange) = 4.5F;
    float _buffMoveSpeedCool = 0;  // seconds since the last dash
    bool _isDash = false;
};
COMPONENT(EnemyDash);

// Once it has come within reach it stays where it is and throws, however far its target goes.
class EnemyThrow : public Enemy {
public:
    DESCRIBE(EnemyThrow, Enemy);

private:
    void Attack() override {
        if (IsDeath() || _updateLock || !_target) return;
        if (GameObject* bomb = Utils::CreateFx("ProjectileBomb", nullptr, false)) {
            bomb->GetComponent<ProjectileBomb>()->Init(*this, GetCenterPos(),
                                                       _target->GetCenterPos());
        }
    }
};
COMPONENT(EnemyThrow);

}  // namespace game
