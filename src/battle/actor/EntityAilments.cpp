// What is done to an actor beside damage: buffs, marks, frost and pushes.

#include <cmath>
#include <utility>

#include "battle/AnimationModul.h"
#include "battle/Entity.h"
#include "battle/KxBuff.h"
#include "battle/hits/HeroPerks.h"
#include "battle/hits/Percent.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "engine/physics/Body.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "stats/Stat.h"

namespace game {
namespace {

constexpr TweenId FreezeId = "Freeze";
constexpr double DemonBlastInterval = 0.49;

void ReturnMark(Ref<GameObject>& mark) {
    GameObject* effect = std::exchange(mark, {}).Get();
    if (effect) effect->GetComponent<Pooled>()->Return();
}

}  // namespace

const BuffNesting* Entity::FindBuff(std::string_view id) const {
    const auto buff = std::ranges::find(_nestingBuffs, id, &BuffNesting::_id);
    return buff == _nestingBuffs.end() ? nullptr : &*buff;
}

void Entity::RemoveBuffNesting() { KxBuff::EndAll(*this); }

void Entity::SetProtected(bool isProtected) {
    _isKnockBackProtect = _isStunProtect = _isBlindProtect = isProtected;
    _isDotProtect = _isWeakProtect = isProtected;
}

bool Entity::IsStun() const { return GetStats().stun > 0; }

bool Entity::IsCCState() const {
    const Stat& stats = GetStats();
    return stats.slow > 0 || stats.dot > 0 || stats.stun > 0 || stats.blind > 0 ||
           stats.weakening > 0;
}

// True when the mark was missing until now.
bool Entity::ShowMark(Ref<GameObject>& mark, std::string_view effect, bool isShown) {
    if (!isShown) ReturnMark(mark);
    if (!isShown || mark) return false;
    mark = Utils::CreateFx(effect, &GetDamageTextTransform(), true);
    return true;
}

void Entity::CheckStun() {
    if (ShowMark(_goStun, "FX_Stun", GetStats().stun != 0) && !IsDeath()) {
        SetAnimation(eState::Idle, true);
    }
}

void Entity::CheckBlind() { ShowMark(_goBlind, "FX_Blind", GetStats().blind != 0); }

void Entity::CheckWeakening() { ShowMark(_goWeakening, "FX_Weakening", GetStats().weakening != 0); }

void Entity::RemoveMarks() {
    RemoveDemon();
    for (Ref<GameObject>* mark : {&_goStun, &_goBlind, &_goWeakening}) ReturnMark(*mark);
}

struct Entity::DemonMark {
    HitInfo Hit;
    Ref<Entity> Bearer;  // none once the mark has come off
    Vector3 Place{};     // where it came off
    Vector3 ShownPlace{};
};

void Entity::RemoveDemon() {
    ReturnMark(_goDemon);
    if (const auto mark = std::exchange(_demon, nullptr)) {
        mark->Place = GetCenterPos();
        mark->ShownPlace = mark->Place + GetShownShift();
        mark->Bearer = {};
    }
}

// A mark outlasts its bearer and bursts where that fell, so its timers belong to the pool.
void Entity::SetDemon(float duration, const HitInfo& hit) {
    if (_demon) {
        _demon->Hit = hit;
        return;
    }
    if (hit._heroEntity.IsNone() || !KxObjectPool::instance) return;
    ShowMark(_goDemon, "FX_Demon", true);
    _demon = Recycled::MakeShared<DemonMark>(DemonMark{hit, this});
    Tween::After(duration, KxObjectPool::instance.Get(),
                 [mark = _demon, mode = gameState.StageType] {
                     if (mark->Bearer) mark->Bearer->RemoveDemon();
                     if (mark->Bearer.IsNone() && IsMode(mode)) DemonAttack(mark);
                 });
}

void Entity::DemonAttack(const std::shared_ptr<DemonMark>& mark) {
    if (gameState.IsAllEntityStop) return;
    const auto blast = [mark, mode = gameState.StageType] {
        if (IsMode(mode) && !gameState.IsAllEntityStop)
            HeroPerks::BurstDemon(mark->Hit, mark->Place, mark->ShownPlace);
    };
    for (int i = 0; i < mark->Hit._etcValue * 2 + 1; ++i) {
        Tween::After(i * DemonBlastInterval, KxObjectPool::instance.Get(), blast);
    }
}

void Entity::SetFreeze(bool isFreeze, float duration) {
    if (!_animationModul) return;
    if (!isFreeze) return RemoveFreeze();
    if (!_goFreezeFx) {
        if (IsDeath()) return;
        _goFreezeFx = Utils::CreateFx("FX_Freeze", &GetAnimationTransform(), true);
    }
    Tween::Kill(FreezeId, this);
    Tween::After(duration, this, [this] { RemoveFreeze(); }).Id(FreezeId);
    _isFreeze = true;
}

void Entity::RemoveFreeze() {
    _isFreeze = false;
    ReturnMark(_goFreezeFx);
}

void Entity::ForceMove(Vector3 end, float seconds, Function<void()> onArrival) {
    if (_unitType == eUnitType::Boss) return;
    if (const auto pending = std::exchange(CallBackForceMoveEnd, nullptr)) pending();
    CallBackForceMoveEnd = std::move(onArrival);
    _forceMovePos = end;
    _forceMoveEndTime = seconds;
    _forceMoveDuration = 0;
}

// At an even pace that reaches the end one step before the time is over.
void Entity::UpdateForceMove() {
    if (!IsForceMoving()) return;
    constexpr auto Step = static_cast<float>(Time::FixedDelta);
    constexpr float Rounding = 1e-5F;  // five steps of 0.02 fall short of 0.1 by less
    _forceMoveDuration += Step;
    const float timeLeft = _forceMoveEndTime - _forceMoveDuration;
    if (timeLeft < Rounding) return ForceMoveEnd(true);
    const Vector3 place = GetPosition();
    const Vector3 next = place + (_forceMovePos - place) * std::min(Step / timeLeft, 1.0F);
    if (!_rigidbody || std::isnan(next.X + next.Y) || !IsWalkableTile(next)) return;
    _rigidbody->MovePosition(Flat(next));
}

void Entity::ForceMoveEnd(bool callsBack) {
    _forceMovePos = {};
    _forceMoveEndTime = _forceMoveDuration = 0;
    if (!callsBack) return;
    if (const auto arrived = std::exchange(CallBackForceMoveEnd, nullptr)) arrived();
}

}  // namespace game
