/*
 * Takes a wolf from the pool to a hero's side and runs it from update to update. Summon hands over
 * skill and hero before it calls Init, which reads them, so that order matters. EntityUpdate looks
 * for a target within bite reach and for one in sight, and UpdateMove then walks, bites or tries
 * DashAttack. A dash sets _updateLock, which halts this targeting and movement until the rest
 * after EndDash is over. Bites and dashes both build their hit in GetHitInfo, from stats that are
 * summed when they are asked for.
 */
#include "battle/summons/SummonsEntity.h"

#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/HeroPerks.h"
#include "battle/hits/Percent.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "engine/figure/Figure.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(SummonsEntity);

namespace {

constexpr int DamageRune = 222;
constexpr int DashDamageRune = 223;
constexpr int SoonerDashRune = 224;
constexpr int FinalDamageRune = 225;
constexpr int HealPerKillRune = 227;
constexpr int CoolPerDashRune = 229;

constexpr float Sight = 700;
constexpr double DashInterval = 2;
constexpr float DashRange = 7;
constexpr float LongestDash = 5;
constexpr float DashShortening = 0.5F;
constexpr float DashSeconds = 0.18F;
constexpr double RestAfterDash = 0.2;

}  // namespace

SummonsEntity* SummonsEntity::Summon(std::string_view name, SkillData& skill) {
    GameObject* object = KxMonsterPool::instance->PopFromPool(name);
    if (!object) return nullptr;
    const HeroEntity& hero = *skill._heroEntity;
    auto* wolf = object->GetComponent<SummonsEntity>();
    // Skill and hero must be in place before Init, since Rune gives 0 without skill data and the
    // dash wait would then ignore its rune.
    wolf->_skillData = &skill;
    wolf->_heroEntity = &hero;
    wolf->_moveSpeed = 5 + Random::Range(0.0F, 0.7F);
    wolf->SetTeamType(hero.GetTeamType());
    wolf->SetPosition(hero.GetPosition());
    object->SetActive(true);
    wolf->Init();
    return wolf;
}

// It shoves nobody, and keeps clear of walls by its path.
void SummonsEntity::OnCreate() {
    _isKnockBackProtect = true;
    WendixAgent::OnCreate();
    SetSolid(*this, false);
}

// It does not fade in as others do, since it dashes at once.
void SummonsEntity::OnEnable() {
    SetOpacity(1);
    _areStatsStale = true;
    // A refresh of the hero's totals just sets the flag; the sum is made once, at the next
    // GetStats, however many refreshes came before.
    KxEventHandler::CallHeroTotalStatsRefresh.Add(
        this, [this] { _areStatsStale = true; }, eSpan::Enabled);
}

void SummonsEntity::OnDisable() {
    WendixAgent::OnDisable();
    goColl.Remove();
}

void SummonsEntity::Init() {
    goColl.Remove();
    WendixAgent::Init();
    _atkColl->Init(this);
    // The wait counts as served from the start. UpdateMove adds the time step before its strict
    // comparison, so the first dash can come at once: 2 plus a step exceeds 2. A rune worth 0.5
    // lowers the later wait to 1.5 seconds.
    _dashAttackCool = DashInterval;
    _dashAttackCoolMax = DashInterval - Rune(SoonerDashRune);
    _atkCollTarget = _target = {};
    _hitColl->GetGameObject().SetActive(false);
    SetHideHpBar(true);
    SetTrailActive(false);
}

void SummonsEntity::Death(bool isForce) {
    goColl.Remove();
    SetTrailActive(false);
    WendixAgent::Death(isForce);
}

const Stat& SummonsEntity::GetStats() const {
    // The hero is tested first, so without one the flag stays set and the last sum is returned.
    if (_heroEntity && std::exchange(_areStatsStale, false)) {
        _stats = _heroEntity->_heroStats.GetWolfStat();
        Stat::Sum(_stats, _buffs);
        // Replaces the summed speed by the wolf's own pace plus its buffs, so neither the hero's
        // speed nor a second share of the buffs gets in.
        _stats.move_speed = _moveSpeed + _buffs.move_speed;
    }
    return _stats;
}

const Entity& SummonsEntity::GetCapOwner() const {
    if (_heroEntity) return *_heroEntity;
    return *this;
}

void SummonsEntity::SetAddValueByKey(std::string_view key, double value) {
    _buffs.SetAddValueByKey(key, value);
    _areStatsStale = true;
}

double SummonsEntity::Rune(int rune) const {
    return _skillData ? _skillData->GetSkillRuneValue(rune) : 0;
}

void SummonsEntity::EntityUpdate() {
    if (!_heroEntity) return ForceDeath();
    if (gameState.IsAllEntityStop) return;
    WendixAgent::EntityUpdate();
    if (IsDeath() || _updateLock || _isSleep) return;
    const Ref<Entity> friends[] = {_heroEntity.Get(), this};
    _atkCollTarget = GetTargetAtkColl();
    _target = KxEntity::ins->GetNearTarget(this, GetPosition(), Sight, friends);
    UpdateTargetLook();
    UpdateMove();
}

void SummonsEntity::UpdateMove() {
    // Counted before the early returns, so the wait also runs on during a bite or a forced move.
    _dashAttackCool += Time::FixedDelta;
    if (IsForceMoving() || _state == eState::Attack || IsDeath()) return;
    CanMove = !_atkCollTarget && _target;
    if (!_atkCollTarget) {
        SetAnimation(CanMove ? eState::Move : eState::Idle);
        return WendixAgent::UpdateMove();
    }
    SetAnimation(eState::Attack);
    if (_dashAttackCool > _dashAttackCoolMax) DashAttack();
}

void SummonsEntity::DashAttack() {
    const Ref<Entity> friends[] = {_heroEntity.Get(), this};
    const Entity* target = KxEntity::ins->GetNearTarget(this, GetPosition(), DashRange, friends);
    // Nothing has changed yet at this point, nor at the return for a wall below, so a dash that
    // fails costs no waiting time and is tried again.
    if (!target || !_heroEntity->GetSkillEntity()->GetSkillData(_skillData->_skillIdx)) return;
    const Vector3 direction = WithZ(Normalized(Flat(target->GetCenterPos() - GetPosition())));
    // Tries 5, 4.5, 4 and so on down to 0.5 until no wall is ahead. If 5 and 4.5 are blocked and 4
    // is free, the dash is 4 long.
    float distance = LongestDash;
    while (distance > 0 && IsWallAhead(*this, direction, distance)) distance -= DashShortening;
    if (distance <= 0) return;

    SetTrailActive(true);
    _updateLock = true;
    _dashAttackCool = -1;
    Sound::Play("wolf");

    const double percent = Rune(DashDamageRune) + _skillData->_skillSpecData->value_2;
    HitInfo hit = GetHitInfo(_skillData->_skillIdx, eWeaponType::bow, eAttackType::Skill,
                             percent * Hundredth, _skillData.Get());
    hit._hitFx = "FX_DashAttackHit";
    // The share is read now, but the hero is held by reference and tested at the kill, as he may
    // be gone by then.
    const auto heal = [hero = _heroEntity, share = Rune(HealPerKillRune)] {
        if (hero && share > 0) hero->HealShare(share);
    };
    goColl.Remove();
    goColl = OwnHitbox::Below(GetGameObject(), *this, hit,
                              {.Radius = 2, .Repeats = true, .Interval = 1, .OnKill = heal});

    // The end depends on the free way, not on the target's distance: with 5 free, a target 3 away
    // is passed by 2, while one 6 away is not quite reached.
    const Vector3 end = GetPosition() + direction * distance;
    SetDirection(end);
    ShowCarried("FX_WolfDash", *this);
    Shake(*this, 0.15F);
    Carry(*this, end, DashSeconds, [this, aim = Ref(target)] { EndDash(aim.Get()); });
}

void SummonsEntity::EndDash(const Entity* target) {
    const double chance = Rune(CoolPerDashRune);
    // The roll starts at 1, so a chance of 100 covers the whole range, and 25 succeeds in about 24
    // of 100 dashes.
    if (chance != 0 && chance >= Random::Range(1.0F, 100.0F)) _skillData->_curCool += 0.5;
    goColl.Remove();
    if (target) SetDirection(target->GetPosition());
    SetTrailActive(false, RestAfterDash);
    Tween::After(RestAfterDash, this, [this] {
        // A wolf that has died during the rest stays locked. For a living one the next wait starts
        // here, after the rest, not at the start of the dash.
        _updateLock = IsDeath();
        _dashAttackCool = 0;
    });
}

void SummonsEntity::SetTrailActive(bool isActive, double delay) {
    constexpr TweenId Id = "SetTrailActive_Tween_";
    // A delayed switch may still be pending from the last dash; left alive, it would put out the
    // trail of a new one.
    Tween::Kill(Id, this);
    if (delay == 0) return _spriteTrail->SetActive(isActive);
    Tween::After(delay, this, [=, this] { _spriteTrail->SetActive(isActive); }).Id(Id);
}

void SummonsEntity::Attack() {
    // Comes before the checks, so a bite that finds no victim also leaves the attack, during which
    // UpdateMove does nothing.
    SetAnimation(eState::Idle);
    Entity* victim = GetVictim();
    if (IsDeath() || _updateLock || !victim || !_skillData) return;
    Sound::Play("wolf");
    victim->BeHit(GetHitInfo(_skillData->_skillIdx, eWeaponType::bow, eAttackType::NormalAttack, -1,
                             _skillData.Get()));
}

HitInfo SummonsEntity::GetHitInfo(int idx, eWeaponType weapon, eAttackType attack, double damagePer,
                                  SkillData* skill) {
    HitInfo hit = WendixAgent::GetHitInfo(idx, weapon, attack, damagePer, skill);
    hit._heroEntity = _heroEntity;
    // -1 stands for no percentage of its own, which is what a bite passes.
    if (damagePer != -1) hit.SetDamagePer(damagePer);
    HeroPerks::AddStats(hit, GetStats(), 1 + GetStats().costume_attack_damage_perper1 / 100);
    hit._criticalPer = GetCriticalPer(hit);
    if (_skillData) hit.SetDamagePer(_skillData->GetSkillDamagePer(Rune(DamageRune)));
    // The rune is an extra on top of the full damage: a value of 30 gives 130 percent, and no rune
    // gives 100.
    hit._damage = ScaledByPercent(hit._damage, Rune(FinalDamageRune) + 100);
    return hit;
}

}  // namespace game
