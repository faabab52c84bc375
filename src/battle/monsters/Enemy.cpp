#include "battle/monsters/Enemy.h"

#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "engine/figure/Figure.h"
#include "engine/physics/Body.h"
#include "game/GameState.h"
#include "tables/modes/StageTables.h"

namespace game {

COMPONENT(Enemy);

namespace {

constexpr double WalkingSpeed = 1.05;

}  // namespace

Enemy* Enemy::Spawn(std::string_view name, const StageMonsterSpecData& row, Vector3 position,
                    GameObject* parent) {
    if (!KxMonsterPool::instance) return nullptr;
    GameObject* object = KxMonsterPool::instance->PopFromPool(name, parent);
    if (!object) return nullptr;
    const Ref<Enemy> enemy = object->GetComponent<Enemy>();
    enemy->SetStat(row);
    object->SetWorldPosition(position);
    object->SetActive(true);
    enemy->Init();
    return enemy.Get();
}

void Enemy::OnCreate() {
    _stats->move_speed = move_speed;
    WendixAgent::OnCreate();
    _stats.Rest();
}

void Enemy::SetStat(const StageMonsterSpecData& row) {
    const bool isBoss = _unitType == eUnitType::Boss;
    _stats->attack_damage = isBoss ? row.boss_monster_atk : row.monster_atk;
    _stats->hp = isBoss ? row.boss_monster_hp : row.monster_hp;
    _stats->evasion = isBoss ? row.boss_monster_evasion : row.monster_evasion;
    if (!isBoss) _stats->move_speed = WalkingSpeed;
    _stats->critical_rate = 0;
    _monsterSpecData = &row;
}

void Enemy::SetAddValueByKey(std::string_view key, double value) {
    _stats->SetAddValueByKey(key, value);
}

// Whoever wants it asleep says so afterwards: the same copy may serve any map.
void Enemy::Init() {
    _isSleep = false;
    CanMove = false;
    WendixAgent::Init();
    UpdateTargetLook();
    if (_spriteRenderer) _spriteRenderer->Tint = White;
}

float Enemy::DistanceToTarget() const { return Distance(_target->GetPosition(), GetPosition()); }

bool Enemy::IsAttack() const { return _target && DistanceToTarget() < _reach; }

void Enemy::StopDrifting() {
    if (_rigidbody) _rigidbody->Velocity = {};
}

void Enemy::EntityUpdate() {
    StopDrifting();
    if (gameState.IsAllEntityStop || IsDeath() || _updateLock) return;
    UpdateForceMove();
    if (_isSleep || _stats->stun > 0) return;
    UpdateTargetLook();
    UpdateMove();
}

void Enemy::UpdateMove() {
    if (_pause || IsForceMoving() || _state == eState::Attack || IsDeath()) return;
    CanMove = _target && !IsAttack();
    SetAnimation(CanMove ? eState::Move : _target ? eState::Attack : eState::Idle);
    if (CanMove) WendixAgent::UpdateMove();
}

// A target that has stepped away during the swing takes nothing.
void Enemy::Attack() {
    SetAnimation(eState::Idle);
    if (IsDeath() || _updateLock || !IsAttack()) return;
    _target->BeHit(GetHitInfo(HitInfo::NormalAttackIdx, NoWeapon, eAttackType::NormalAttack));
}

HitInfo Enemy::GetBlastHit() { return GetHitInfo(0, NoWeapon, eAttackType::NormalAttack); }

void Enemy::HitFellows(Vector3 centre, float range) {
    const EntityList fellows = KxEntity::GetEnemyList();
    for (const Ref<Entity>& fellow : fellows) {
        if (!fellow || fellow.Get() == this) continue;
        if (Distance(Flat(fellow->GetPosition()), Flat(centre)) <= range) {
            fellow->BeHit(GetBlastHit());
        }
    }
}

void Enemy::Death(bool isForce) {
    StopDrifting();
    WendixAgent::Death(isForce);
    if (_teamType == eTeamType::Enemy) KxEventHandler::CallEnemyDeath(this, isForce);
}

void Enemy::DeathEnd() {
    WendixAgent::DeathEnd();
    _stats.Rest();
}

}  // namespace game
