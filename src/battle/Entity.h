#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "Prelude.h"
#include "battle/BuffNesting.h"
#include "battle/HitInfo.h"

namespace engine {
class Body;
class Collider;
class Figure;
}  // namespace engine

namespace game {

class AnimationModul;
class AtkColl;
class Flinch;
class HitColl;
class HpBar;
class UserDataEntity;
struct CostumeLevelSpecData;
struct SkillStatData;
struct Stat;

// What an actor is doing. The names are those of its animation states.
ENUM(eState, None = -1, Idle, Move, Attack, Stun, Death, WheelWind, RainShot, WheelShot, Roll,
     DashSlash, MultiSlash, ThunterSlash, ThunterFork, LaserShot, HeroOpening);

// The base of everybody on the battlefield. A spawner places and activates an actor, calls `Init`
// and only then follows its events. Templates begin with the kind `actor` (actor/Actor.ui).
class Entity : public Component {
public:
    DESCRIBE(Entity);

    // `Init` drops their handlers.
    Event<Entity*> CallBackDeath;  // not after a forced death
    Event<Entity*, const HitInfo*> CallBackBeHit;

    virtual void PositionReset();  // to where the hero starts on this map
    virtual void Death(bool isForce);
    virtual bool BeHit(const HitInfo& hit);  // true when the hit has killed
    virtual bool IsResurrection() { return false; }
    virtual void UpdateMove() {}
    virtual void DeathEnd();  // the body is gone
    virtual void Attack() {}
    virtual void AttackEnd() {}
    virtual void UpdateTargetLook(Vector3 point);
    virtual void UpdateTargetLook(const Entity* target = nullptr);  // null: its own target
    virtual void Init();                                            // begins a life
    virtual void ClearPath() {}
    virtual void EntityUpdate();  // one physics step, while it is registered and alive
    virtual void OnAtkCollTriggerExit(Entity*) {}
    virtual void OnAtkCollTriggerEnter(Entity*) {}
    virtual void SetAnimation(eState state, bool isForce = false);
    virtual float GetMoveSpeed() const;
    // `damagePer` is a factor or -1, and counts only where a hero stands behind the hit.
    virtual HitInfo GetHitInfo(int idx, eWeaponType weapon, eAttackType attack,
                               double damagePer = -1, SkillData* skill = nullptr);
    virtual float GetHpRate() const;  // 0 to 1, in whole percents
    virtual BigInt GetMaxHp() const;
    virtual eWeaponType GetWeaponType() const { return NoWeapon; }
    virtual const Stat& GetStats() const;
    virtual const Stat& GetBuffStats() const;  // the block that `SetAddValueByKey` adds to
    virtual void SetAddValueByKey(std::string_view /*key*/, double /*value*/) {}
    virtual bool IsWalkableTile(Vector3) const { return true; }
    virtual const Entity& GetCapOwner() const { return *this; }  // of a wolf or clone, its hero

    UserDataEntity* GetUserData() const { return _userData; }  // null for monsters
    void SetUserData(UserDataEntity* data) { _userData = data; }
    eTeamType GetTeamType() const { return _teamType; }
    void SetTeamType(eTeamType team) { _teamType = team; }  // before it is first shown
    eUnitType GetUnitType() const { return _unitType; }
    bool IsHeroLike() const;  // a hero or a double of one
    eState GetState() const { return _state; }
    Entity* GetTarget() const { return _target.Get(); }
    void SetTarget(const Entity* target) { _target = target; }
    Entity* GetFinishTarget() const { return _finishTarget.Get(); }  // who has killed it
    bool IsSleep() const { return _isSleep; }
    void SetSleep(bool isSleep) { _isSleep = isSleep; }
    bool IsUpdateLock() const { return _updateLock; }
    void SetUpdateLock(bool isLocked) { _updateLock = isLocked; }
    bool IsPause() const { return _pause; }
    void SetPause(bool isPaused) { _pause = isPaused; }
    // Counts the calls of `Init`, for what must not outlast one.
    int GetLife() const { return _life; }
    void PushEntity();

    BigInt GetHp() const { return IsDeath() ? BigInt() : _hp; }
    void SetHp(const BigInt& hp);  // redraws the bar, and never kills
    bool IsDeath() const { return _isOutOfHp; }
    bool IsTargetable() const;  // alive and on the field
    void ForceDeath();
    void Heal(const BigInt& amount, bool showsEffect);
    void HealPer(double percent, bool showsEffect);  // of the most hp, in whole percents
    void HealShare(double share) { HealPer(share * 100, true); }
    void RefreshHpBar();
    void SetHideHpBar(bool isHide);

    void SetHideCharacter(bool isHide);  // figure and bar
    void SetHideShadow(bool isHide);
    void SetDirection(int direction);  // -1 is left
    void SetDirection(Vector3 point, bool isFlipped = false);
    void SetDirection(const GameObject* target, bool isFlipped = false);
    void FixDirection(int direction);  // it looks there whichever way it turns; 0 ends that
    int GetDirection() const;          // to which side it is seen to look
    AnimationModul* GetAnimationModul() const;

    Vector3 GetPosition() const;  // of its feet in the world, with z = 0
    void SetPosition(Vector3 position);
    Vector3 GetCenterPos() const;  // what is aimed at
    // For the eye alone. The stance holds all that is seen of an actor, and `Crowd` shifts it.
    GameObject* GetStance() const { return _stance.Get(); }
    Vector3 GetShownShift() const { return _stance ? *_stance->Position : Vector3(); }
    Vector3 GetShownPosition() const { return GetPosition() + GetShownShift(); }
    Vector2 GetFigureSize() const { return _figureSize; }
    Vector3 GetCircleCollPos() const;
    float GetCircleCollSize() const;
    Collider* GetCircleColl() const;
    GameObject& GetHpBarTransform() const;
    GameObject& GetAnimationTransform() const;
    GameObject& GetDamageTextTransform() const;

    bool IsContainsEntity(const Entity* other) const;  // within the reach of its attack
    Entity* GetTargetAtkColl();                        // the nearest living one of these

    // Buffs come and go through `KxEventHandler::CallAddBuffNesting` and `CallRemoveBuffNesting`.
    const BuffNesting* FindBuff(std::string_view id) const;  // good until the next such call
    void RemoveBuffNesting();                                // ends them all
    bool IsKnockBackProtect() const { return _isKnockBackProtect; }
    void SetProtected(bool isProtected);  // from pushes and all ailments

    // The marks over its head follow the stats.
    void CheckStun();
    void CheckBlind();
    void CheckWeakening();
    bool IsStun() const;
    bool IsCCState() const;  // under any ailment
    bool IsDemon() const { return !_goDemon.IsNone(); }
    void SetDemon(float duration, const HitInfo& hit);
    void RemoveDemon();
    bool IsFreeze() const { return _isFreeze; }
    void SetFreeze(bool isFreeze, float duration);
    void RemoveFreeze();

    // Pushes it along a line. Bosses stay, and the exact origin of the world means "nowhere".
    // `onArrival` also runs when another push takes over, but not after death.
    void ForceMove(Vector3 end, float seconds, Function<void()> onArrival = {});
    void UpdateForceMove();
    void ForceMoveEnd(bool callsBack);
    bool IsForceMoving() const { return _forceMovePos != Vector3(); }

    // Damage as it is, without evasion, formulas and effects.
    bool BeHitTrueDamage(HitInfo hit);

    BigInt GetTotalAttack(eWeaponType weapon) const;  // to which the kind of a hit adds
    BigInt GetAttackTypeDamagePer(const HitInfo& hit) const;
    void BeHitDamage(HitInfo& hit);
    double GetCriticalPer(const HitInfo& hit) const;        // percent
    double GetCriticalDamagePer(const HitInfo& hit) const;  // a factor
    double GetAttackSpeedValue() const;                     // percent, before the caps
    double GetAttackSpeed() const;                          // a factor

    // Both raise the cap of the attack speed; null takes that back.
    void InitPvpSkill12(const CostumeLevelSpecData* level);
    void InitSkill46(const SkillStatData* skill);  // must live until it is replaced

protected:
    static constexpr TweenId FadeId = "Entity_SPR_FADE_";

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void SetOpacity(float share);  // of figure and shadow
    void RefitFigure();            // bar, shadow and numbers, after the figure has become another

    FIELD(eUnitType, _unitType) = eUnitType::None;
    FIELD(eTeamType, _teamType) = eTeamType::My;
    FIELD(bool, _isKnockBackProtect) = false;
    FIELD(bool, _isStunProtect) = false;
    FIELD(bool, _isBlindProtect) = false;
    FIELD(bool, _isDotProtect) = false;
    FIELD(bool, _isWeakProtect) = false;
    FIELD(bool, _isApplyCharColor) = true;

    // Found by their names below its object. Only the bar must be there.
    Ref<HpBar> _hpBar;
    Ref<HitColl> _hitColl;
    Ref<AtkColl> _atkColl;
    Ref<GameObject> _tsDamageTxtPos;
    Ref<GameObject> _goShadow;
    Ref<AnimationModul> _animationModul;
    Ref<Figure> _spriteRenderer;
    Ref<Body> _rigidbody;
    Ref<Collider> _circleColl;

    UserDataEntity* _userData = nullptr;
    Ref<Entity> _target;
    eState _state = eState::Idle;
    bool _updateLock = false;
    bool _pause = false;
    bool _isSleep = false;
    bool _isFreeze = false;

private:
    friend class KxBuff;
    struct DemonMark;

    void FindParts();
    void JoinBattle();
    int WearCostume();
    void StoreHp(const BigInt& hp);

    void ShowDeath(bool isForce);
    void RemoveMarks();
    bool ShowMark(Ref<GameObject>& mark, std::string_view effect, bool isShown);
    static void DemonAttack(const std::shared_ptr<DemonMark>& mark);

    bool IgnoresHit(const Entity& attacker) const;
    bool IsEvasion(const HitInfo& hit) const;
    void ApplyHostileEffects(HitInfo& hit);
    void KnockBack(const HitInfo& hit);
    void TakeDamage(const HitInfo& hit);
    bool BeHitMonsterKillCheck(const HitInfo& hit) const;
    void DieOf(const HitInfo& hit);
    void Survive(const HitInfo& hit);

    BigInt _hp = 1000;  // may be below 0
    int _fixedDirection = 0;
    bool _isOutOfHp = false;
    bool _hasDied = false;  // in this life
    int _life = 0;
    Ref<Entity> _finishTarget;
    Ref<Flinch> _flinch;
    Ref<GameObject> _stance;
    Vector2 _figureSize;
    mutable double _const_hit = 0;                // the option, read at the first doubtful hit
    Recycled::Vector<BuffNesting> _nestingBuffs;  // oldest first

    Ref<GameObject> _goStun;
    Ref<GameObject> _goBlind;
    Ref<GameObject> _goWeakening;
    Ref<GameObject> _goDemon;
    Ref<GameObject> _goFreezeFx;
    std::shared_ptr<DemonMark> _demon;  // shared with its timer

    Vector3 _forceMovePos;
    float _forceMoveEndTime = 0;
    float _forceMoveDuration = 0;
    Function<void()> CallBackForceMoveEnd;

    const CostumeLevelSpecData* _pvpSkill12 = nullptr;
    const SkillStatData* _skill46 = nullptr;
};

}  // namespace game
