// An actor's life, parts and looks. Hits, formulas, ailments and death have files of their own.

#include "battle/Entity.h"

#include "battle/AnimationModul.h"
#include "battle/AtkColl.h"
#include "battle/HpBar.h"
#include "battle/KxEntity.h"
#include "battle/actor/Flinch.h"
#include "battle/view/Crowd.h"
#include "core/enums/StageType.h"
#include "core/pools/KxPool.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Figure.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/GameState.h"
#include "playerdata/UserDataEntity.h"
#include "stats/Stat.h"
#include "tables/collection/CostumeTables.h"

namespace game {

COMPONENT(Entity);

namespace {

constexpr double FadeInSeconds = 1;
constexpr float RadiusWithoutBody = 0.2F;
constexpr float FullPaceUpTo = 10;  // beyond it an eighth of the speed counts

constexpr float AirBelowBar = 8 / CanvasUnits;
constexpr float HalfBar = 7 / CanvasUnits;
constexpr float ManaBar = 0.18F;  // what it adds below a hero's bar
constexpr float PartyHat = 0.6F;  // what it adds to a double

template <class Part>
Part* PartOf(const GameObject& actor, std::string_view name) {
    const GameObject* child = actor.Find(name);
    return child ? child->GetComponent<Part>() : nullptr;
}

void LiftIfAtFeet(GameObject* part, float height) {
    if (part && part->Position->Y == 0) part->Position = Vector3{0, height, 0};
}

// Only what the eye sees is fitted; where an actor is hit is for its template to say.
// Returns the figure's size in the world.
Vector2 FitToFigure(Figure& figure, GameObject& bar, GameObject* numbers, GameObject* shadow) {
    const Box bounds = figure.Bounds();
    const Vector3 scale = figure.GetGameObject().Scale;
    const float top = bounds.Top * scale.Y / CanvasUnits;
    LiftIfAtFeet(&bar, top + AirBelowBar + HalfBar);
    LiftIfAtFeet(numbers, top);
    Sprite* blot = shadow ? shadow->GetComponent<Sprite>() : nullptr;
    if (blot && blot->Width <= 0) {
        blot->Width = std::min(bounds.Width(), bounds.Height()) * scale.X;
        blot->Height = blot->Width / 3;
    }
    return {bounds.Width() * scale.X / CanvasUnits, top};
}

}  // namespace

// `Init` may come before the first activation.
void Entity::FindParts() {
    if (_hpBar) return;
    GameObject& object = GetGameObject();
    _stance = object.Find("Stance");
    if (_stance) _stance->GetOrAddComponent<CrowdMember>();
    const GameObject& looks = _stance ? *_stance : object;
    _hpBar = PartOf<HpBar>(looks, "HpBar");
    if (!_hpBar) throw DataError("the actor " + object.Name + " has no HpBar");
    _hitColl = PartOf<HitColl>(object, "HitColl");
    _atkColl = PartOf<AtkColl>(object, "AtkColl");
    _tsDamageTxtPos = looks.Find("DamageTextPos");
    _goShadow = looks.Find("Shadow");
    _rigidbody = object.GetComponent<Body>();
    _circleColl = object.GetComponent<Collider>();
    _animationModul = object.GetComponentInChildren<AnimationModul>();
    if (!_animationModul) return;
    _animationModul->SetEntity(this);
    _spriteRenderer = &_animationModul->GetFigure();
    _flinch = &_animationModul->GetGameObject().GetOrAddComponent<Flinch>();
    _figureSize = FitToFigure(*_spriteRenderer, _hpBar->GetGameObject(), _tsDamageTxtPos.Get(),
                              _goShadow.Get());
}

void Entity::RefitFigure() {
    GetHpBarTransform().Position = Vector3();
    if (_tsDamageTxtPos) _tsDamageTxtPos->Position = Vector3();
    if (_goShadow) _goShadow->GetComponent<Sprite>()->Width = 0;
    _figureSize =
        FitToFigure(*_spriteRenderer, GetHpBarTransform(), _tsDamageTxtPos.Get(), _goShadow.Get());
}

void Entity::OnCreate() {
    FindParts();
    if (!_atkColl) return;
    _atkColl->CallEnter.Add(this, &Entity::OnAtkCollTriggerEnter);
    _atkColl->CallExit.Add(this, &Entity::OnAtkCollTriggerExit);
    _atkColl->Init(this);
}

void Entity::OnEnable() {
    if (!_spriteRenderer) return;
    Tween::Kill(FadeId, this);
    SetOpacity(0);
    const auto fade = [this](double share) { SetOpacity(static_cast<float>(share)); };
    Tween::Start(this).Animate(0, 1, FadeInSeconds, fade).Id(FadeId);
}

// The shadow's `Alpha` says how dark it is at most.
void Entity::SetOpacity(float share) {
    if (_spriteRenderer) _spriteRenderer->Alpha = share;
    Sprite* shadow = _goShadow ? _goShadow->GetComponent<Sprite>() : nullptr;
    if (!shadow) return;
    Color tint = shadow->Tint;
    tint.A = share;
    shadow->Tint = tint;
}

void Entity::OnDisable() { Tween::Kill(FadeId, this); }

void Entity::Init() {
    FindParts();
    ++_life;
    if (_stance) _stance->Position = Vector3();
    _hpBar->Init(*this);
    if (_rigidbody) _rigidbody->WakeUp();
    _pause = false;
    RemoveMarks();
    RemoveBuffNesting();
    _updateLock = false;
    CallBackForceMoveEnd = nullptr;
    ForceMoveEnd(false);
    _hasDied = false;
    SetHp(GetMaxHp());
    if (_hitColl) _hitColl->GetGameObject().SetActive(true);
    CallBackBeHit.Clear();
    CallBackDeath.Clear();
    _finishTarget = {};
    SetHideCharacter(false);
    SetHideShadow(false);
    SetAnimation(eState::Idle, _state != eState::Idle);

    if (KxEntity::ins && KxObjectPool::instance) {
        JoinBattle();
    } else {
        WhenReady([] { return KxEntity::ins && KxObjectPool::instance; }, [this] { JoinBattle(); });
    }
}

void Entity::JoinBattle() {
    PushEntity();
    if (_teamType == eTeamType::Enemy && GetGameObject().IsActive()) _target = KxEntity::GetHero();
}

void Entity::PushEntity() {
    if (gameState.StageType == eStageType::Pvp) {
        KxEntity::ins->PushPvpList(this);
    } else {
        KxEntity::ins->PushEntity(this);
    }
}

void Entity::EntityUpdate() {
    if (!IsDeath()) UpdateForceMove();
}

void Entity::PositionReset() {
    if (gameState.GetHeroPos) SetPosition(gameState.GetHeroPos());
}

const Stat& Entity::GetStats() const {
    static const Stat none;
    return none;
}

const Stat& Entity::GetBuffStats() const { return Entity::GetStats(); }

bool Entity::IsHeroLike() const {
    return _unitType == eUnitType::Hero || _unitType == eUnitType::Doppelganger;
}

bool Entity::IsTargetable() const { return !IsDeath() && GetGameObject().IsActive(); }

float Entity::GetMoveSpeed() const {
    const Stat& stats = GetStats();
    const bool isTranscending = IsHeroLike() && gameState.StageType == eStageType::DungeonTranscend;
    auto speed =
        static_cast<float>(isTranscending ? stats.transcend_dungeon_move_speed : stats.move_speed);
    if (speed > FullPaceUpTo) speed = FullPaceUpTo + (speed - FullPaceUpTo) * 0.125F;
    if (IsHeroLike() && !isTranscending) {
        speed += speed * static_cast<float>(stats.move_speed_per) * 0.01F;
    }
    // Slows add up, and more than all of the speed must not turn the walk around.
    return std::max(speed, 0.0F) * std::max(1 - static_cast<float>(stats.slow) * 0.01F, 0.0F);
}

// Returns the number by which the states of the costume are called.
int Entity::WearCostume() {
    if (!_userData || !_animationModul) return 0;
    const eWeaponType weapon = GetWeaponType();
    const int id = std::max(_userData->GetEquipCostumeId(weapon), 0);
    const CostumeSpecData* costume = _userData->GetMyCostumeSpecData(weapon);
    if (_isApplyCharColor && costume) _spriteRenderer->Tint = costume->ingame_char_color;
    const bool isBow = weapon == eWeaponType::bow;
    const int number = isBow ? id % CostumeSpecData::FirstBowId : id;
    const int model = isBow ? CostumeSpecData::FirstBowId + number : number;
    if (_animationModul->Wear(model)) {
        // Hats differ.
        const float scale = _animationModul->GetGameObject().Scale->Y;
        _figureSize.Y = _spriteRenderer->Bounds().Top * scale / CanvasUnits;
        const float between = _unitType == eUnitType::Hero ? ManaBar : PartyHat;
        GetHpBarTransform().Position =
            Vector3{0, _figureSize.Y + AirBelowBar + between + HalfBar, 0};
    }
    return number;
}

void Entity::SetAnimation(eState state, bool isForce) {
    if (!_animationModul) {
        if (state == eState::Death) DeathEnd();
        return;
    }
    const int costume = IsHeroLike() ? WearCostume() : 0;
    if (IsHeroLike() && state == eState::Stun) state = eState::Idle;
    if (!isForce) {
        if (gameState.IsAllEntityStop) return;
        const bool isRefused =
            (IsDeath() && state != eState::Death) || _state == eState::WheelWind || _state == state;
        if (isRefused && state != eState::HeroOpening) return;
    }
    _state = state;
    _animationModul->SetAnimation(ToName(state), IsHeroLike() ? '_' + std::to_string(costume) : "");
}

void Entity::SetDirection(int direction) {
    if (_fixedDirection != 0) direction = _fixedDirection;
    if (_animationModul) _animationModul->GetGameObject().IsTurned = direction == -1;
}

void Entity::FixDirection(int direction) {
    _fixedDirection = direction;
    if (direction != 0) SetDirection(direction);
}

void Entity::SetDirection(Vector3 point, bool isFlipped) {
    const bool isLeft = point.X < GetPosition().X;
    SetDirection(isLeft != isFlipped ? -1 : 1);
}

void Entity::SetDirection(const GameObject* target, bool isFlipped) {
    if (target) SetDirection(target->WorldPosition(), isFlipped);
}

int Entity::GetDirection() const {
    if (_animationModul) return _animationModul->GetGameObject().IsTurned ? -1 : 1;
    return GetGameObject().Scale->X > 0 ? 1 : -1;
}

void Entity::UpdateTargetLook(Vector3 point) { SetDirection(point); }

void Entity::UpdateTargetLook(const Entity* target) {
    if (!target) target = GetTarget();
    if (target) SetDirection(target->GetPosition());
}

void Entity::SetHideCharacter(bool isHide) {
    if (!_animationModul) return SetHideHpBar(isHide);
    GameObject& figure = _animationModul->GetGameObject();
    const bool returns = !isHide && !figure.IsActiveSelf();
    figure.SetActive(!isHide);
    SetHideHpBar(isHide);
    // A figure forgets its state while it is hidden.
    if (returns) SetAnimation(_state, true);
}

void Entity::SetHideShadow(bool isHide) {
    if (_goShadow) _goShadow->SetActive(!isHide);
}

void Entity::SetHideHpBar(bool isHide) { GetHpBarTransform().SetActive(!isHide); }

void Entity::RefreshHpBar() { _hpBar->RefreshHpBar(); }

Vector3 Entity::GetPosition() const { return WithZ(Flat(GetGameObject().WorldPosition())); }

void Entity::SetPosition(Vector3 position) {
    GetGameObject().SetWorldPosition(position);
    GetGameObject().LastStep = {};
}

Vector3 Entity::GetCenterPos() const {
    const HitColl* hitColl = _hitColl.Get();
    return (hitColl ? hitColl->GetGameObject() : GetGameObject()).WorldPosition();
}

Vector3 Entity::GetCircleCollPos() const {
    const Collider* circle = _circleColl.Get();
    if (!circle) return GetCenterPos();
    return GetGameObject().WorldPosition() + Vector3{circle->OffsetX, circle->OffsetY, 0};
}

float Entity::GetCircleCollSize() const {
    return _circleColl ? _circleColl->Radius : RadiusWithoutBody;
}

AnimationModul* Entity::GetAnimationModul() const { return _animationModul.Get(); }

Collider* Entity::GetCircleColl() const { return _circleColl.Get(); }

GameObject& Entity::GetHpBarTransform() const { return _hpBar->GetGameObject(); }

GameObject& Entity::GetAnimationTransform() const {
    return _animationModul ? _animationModul->GetGameObject() : GetGameObject();
}

GameObject& Entity::GetDamageTextTransform() const {
    return _tsDamageTxtPos ? *_tsDamageTxtPos : GetGameObject();
}

bool Entity::IsContainsEntity(const Entity* other) const {
    return _atkColl && _atkColl->IsContainsEntity(other);
}

Entity* Entity::GetTargetAtkColl() { return _atkColl ? _atkColl->GetNearTarget(this) : nullptr; }

void Entity::InitPvpSkill12(const CostumeLevelSpecData* level) {
    _pvpSkill12 = level;
    if (_animationModul) _animationModul->RefreshAttackSpeed();
}

void Entity::InitSkill46(const SkillStatData* skill) {
    _skill46 = skill;
    if (_animationModul) _animationModul->RefreshAttackSpeed();
}

}  // namespace game
