#include "modes/guild/DelayAttack.h"

#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "engine/figure/Effect.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "modes/guild/BossGuildEntity.h"

namespace game {

COMPONENT(DelayAttack);

namespace {

constexpr int BurningIdx = 10009;
constexpr float SecondsOfTheFall = 0.1F;  // from the flash to the blow

DelayAttack* Place(std::string_view name, Vector3 place) {
    GameObject* object = Utils::CreateFx(name, nullptr, place);
    return object ? object->GetComponent<DelayAttack>() : nullptr;
}

}  // namespace

void DelayAttack::Strike(std::string_view name, const BossGuildEntity& attacker, Vector3 place) {
    if (DelayAttack* attack = Place(name, place)) attack->Init(attacker, 0, attack->_removeDelay);
}

void DelayAttack::Burn(std::string_view name, const BossGuildEntity& attacker, Vector3 place,
                       float interval, float seconds) {
    if (DelayAttack* attack = Place(name, place)) attack->Init(attacker, interval, seconds);
}

void DelayAttack::Init(const BossGuildEntity& attacker, float interval, float seconds) {
    _entity = &attacker;
    _life = attacker.GetLife();
    _duration = interval;
    _seconds = seconds;
    _age = 0;
    _hasStruck = _isArmed = false;
    _collAtk->GetGameObject().SetActive(false);
    _goFx->Play("warn");
}

void DelayAttack::OnFixedUpdate() {
    if (!_entity || _entity->IsDeath() || _entity->GetLife() != _life) {
        return GetGameObject().GetComponent<Pooled>()->Return();
    }
    if (gameState.IsAllEntityStop) return;
    _age += static_cast<float>(Time::FixedDelta);
    if (_age >= _delay && !std::exchange(_hasStruck, true)) {
        _goFx->Play("play");
        if (!_sound.empty()) Sound::Play(_sound);
    }
    if (_age >= _delay + (_duration > 0 ? 0 : SecondsOfTheFall) && !std::exchange(_isArmed, true))
        Arm();
    if (_age >= _delay + _seconds) GetGameObject().GetComponent<Pooled>()->Return();
}

void DelayAttack::Arm() {
    const bool burns = _duration > 0;
    _collAtk->Attack(_entity.Get(),
                     _entity->GetPatternHit(burns ? BurningIdx : HitInfo::NormalAttackIdx),
                     {.Repeats = burns, .Interval = burns ? _duration : -1, .IsKept = true});
}

}  // namespace game
