// An actor's hp, its healing and its death.

#include "battle/AnimationModul.h"
#include "battle/AtkColl.h"
#include "battle/Entity.h"
#include "battle/KxEntity.h"
#include "core/KxEventHandler.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "engine/base/Numbers.h"
#include "engine/figure/Figure.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/GameState.h"
#include "playerdata/KeyValueUserData.h"
#include "tables/guide/GuideTables.h"

namespace game {
namespace {

constexpr double FadeOutDelay = 0.15;
constexpr double FadeOutSeconds = 0.95;

bool ShowsEffects() { return KxUserData::GetKeyValue("ShowFx", 1).valueInt == 1; }

}  // namespace

void Entity::StoreHp(const BigInt& hp) {
    _hp = hp;
    _isOutOfHp = _hp <= 0;
}

void Entity::SetHp(const BigInt& hp) {
    StoreHp(hp);
    RefreshHpBar();
}

float Entity::GetHpRate() const {
    const BigInt most = GetMaxHp();
    return most > 0 ? static_cast<float>((GetHp() * 100 / most).ToInt()) / 100 : 0;
}

void Entity::Heal(const BigInt& amount, bool showsEffect) {
    if (amount < 0 || IsDeath()) return;
    // One at a time, or he who heals with every kill is never seen.
    GameObject* carrier = _stance ? _stance.Get() : &GetGameObject();
    if (showsEffect && !carrier->Find("FX_Heal")) Utils::CreateFx("FX_Heal", carrier, true);
    SetHp(std::min(_hp + amount, GetMaxHp()));
}

void Entity::HealPer(double percent, bool showsEffect) {
    Heal(ScaledByPercent(GetMaxHp(), percent), showsEffect);
}

void Entity::ForceDeath() {
    if (!IsDeath()) Death(true);
}

void Entity::Death(bool isForce) {
    _hasDied = true;
    StoreHp(0);
    SetHideHpBar(true);
    SetHideShadow(true);
    RemoveFreeze();
    ForceMoveEnd(false);
    _updateLock = true;
    if (KxEntity::ins) KxEntity::ins->PopEntity(this);
    if (!IsHeroLike() && _unitType != eUnitType::Pet) ShowDeath(isForce);
    if (_hitColl) _hitColl->GetGameObject().SetActive(false);
    ClearPath();
    RemoveBuffNesting();
    RemoveMarks();

    if (_unitType == eUnitType::Hero) {
        SetAnimation(eState::Death, true);
        if (gameState.StageType == eStageType::Stage)
            gameState.ShowSpeech(eSpeechType::hero_die, -1);
        KxEventHandler::CallHeroDeath(this);
    }
    if (isForce) return;
    CallBackDeath(this);
    Entity* hero = KxEntity::GetHero();
    if (_unitType == eUnitType::Boss && hero)
        hero->StartRoutine(Utils::NewEarthQuake(0.4F, 0, 0.35F));
}

// Either way ends in `DeathEnd`.
void Entity::ShowDeath(bool isForce) {
    if (_rigidbody) _rigidbody->Sleep();
    const bool hasClip = _animationModul && !_animationModul->_deathName.empty();
    if (!isForce && _teamType == eTeamType::Enemy && hasClip &&
        (_unitType == eUnitType::Boss || ShowsEffects())) {
        Sound::Play("bossDeath");
        // Forced, since a body whose clip does not play while the field stands still would stay.
        SetAnimation(eState::Death, true);
        return;
    }
    SetAnimation(eState::Idle, true);
    Tween::Kill(FadeId, this);
    SetOpacity(1);
    const auto fade = [this](double share) { SetOpacity(static_cast<float>(share)); };
    Tween::Start(this)
        .Wait(FadeOutDelay)
        .Animate(1, 0, FadeOutSeconds, fade)
        .Call([this] { DeathEnd(); })
        .Id(FadeId);
}

void Entity::DeathEnd() {
    if (KxEntity::ins) KxEntity::ins->PopEntity(this);
    SetAnimation(eState::Idle, true);
    if (_unitType == eUnitType::Hero || _unitType == eUnitType::Pet) return;
    GameObject& object = GetGameObject();
    if (!KxMonsterPool::instance || !KxMonsterPool::instance->PushToPool(object.Name, object)) {
        object.SetActive(false);
    }
}

}  // namespace game
