// What the hero decides in each physics step: to stand, to walk or to attack.

#include <algorithm>
#include <utility>

#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/Walls.h"
#include "battle/hero/HeroEntity.h"
#include "engine/figure/Figure.h"
#include "engine/physics/Body.h"
#include "engine/time/Time.h"
#include "engine/ui/widgets/Joystick.h"
#include "game/GameState.h"

namespace game {

constexpr float LineOfFireRadius = 0.7F;
constexpr float ShootsThroughWallsWithin = 2;
constexpr float FurthestStep = 10;
constexpr float MostLean = 16;  // degrees, when he shoots straight up or down

void HeroEntity::EntityUpdate() {
    if (_pause || gameState.IsAllEntityStop) return;
    WendixAgent::EntityUpdate();
    if (IsStun() || IsDeath()) return;
    UpdateTarget();
    if (!_updateLock || _state == eState::WheelWind) UpdateMove();
}

void HeroEntity::UpdateTarget() {
    _atkCollTarget = GetTargetAtkColl();
    const Ref<Entity> before = std::exchange(_target, KxEntity::ins->GetTarget(this));
    _isTargetNew = _target != before;
    if (!_updateLock && IsZero(GetInputDirection())) UpdateTargetLook();
}

Vector3 HeroEntity::GetInputDirection() const {
    return _moveJoystick ? WithZ(Normalized(_moveJoystick->Direction())) : Vector3();
}

void HeroEntity::UpdateMove() {
    if (IsForceMoving()) return;
    CanMove = false;
    if (_pvpSkill8) _pvpSkill8Cool += static_cast<float>(Time::FixedDelta);
    if (_weaponType == eWeaponType::bow) PvpSkill8();

    if (const Vector3 input = GetInputDirection(); !IsZero(input)) return MoveByHand(input);
    if (std::exchange(_isTouchJoystick, false)) ClearPath();

    const eState action = ChooseAction();
    CanMove = action == eState::Move;
    SetAnimation(action);
    WendixAgent::UpdateMove();
}

eState HeroEntity::ChooseAction() {
    if (const Entity* near = _atkCollTarget.Get()) {
        if (_weaponType == eWeaponType::dagger) return eState::Attack;
        if (CanShootAt(*near)) {
            SetBowDirection(near);
            return eState::Attack;
        }
    }
    return _target && !HasJustAppeared(*_target) ? eState::Move : eState::Idle;
}

// His reach notes who appears within it one step later, so he takes no step towards them.
bool HeroEntity::HasJustAppeared(const Entity& target) const {
    const float reach = _atkColl->GetCollSize() + target.GetCircleCollSize();
    return !_atkCollTarget && _isTargetNew && Distance(target.GetPosition(), GetPosition()) < reach;
}

// Also notes whether the arrows have to pass a wall.
bool HeroEntity::CanShootAt(const Entity& target) {
    const Vector3 way = WithZ(Flat(target.GetPosition() - GetAttackPos()));
    const float distance = Length(way);
    const bool isBehindWall =
        FindWall(GetAttackPos(), LineOfFireRadius, Normalized(way), distance).has_value();
    if (isBehindWall && (!_target || distance >= ShootsThroughWallsWithin)) return false;
    _wallStateArrow = isBehindWall;
    return true;
}

void HeroEntity::MoveByHand(Vector3 direction) {
    _isTouchJoystick = true;
    UpdateTargetLook(GetPosition() + direction);
    SetAnimation(eState::Move);

    const float step = static_cast<float>(Time::FixedDelta) * GetMoveSpeed();
    const Vector3 next = GetPosition() + direction * std::min(step, FurthestStep);
    if (!IsWalkableTile(next)) return;
    _circleColl->SetEnabled(true);
    _rigidbody->MovePosition(Flat(next));
}

// The bow is part of the figure, so he aims by leaning.
void HeroEntity::SetBowDirection(Vector3 point) {
    const Vector2 way = Normalized(Flat(point - GetAttackPos()));
    _spriteRenderer->Twist("body", way.Y * MostLean);
}

}  // namespace game
